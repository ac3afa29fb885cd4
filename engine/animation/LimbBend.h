#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne {

/// Where the middle joint of an arm or leg goes when its end reaches for `goal`, bending towards `bend`. A goal out of
/// reach moves to where the limb, nearly straight, ends.
inline Vector3 BendLimb(Vector3 start, float upperLength, float lowerLength, Vector3& goal, Vector3 bend)
{
    Vector3 way = goal - start;
    float distance = way.Length();
    Vector3 along = distance > 1e-5f ? way / distance : Vector3{0.0f, -1.0f, 0.0f};
    float reach = Clamp(distance, std::fabs(upperLength - lowerLength) + 0.001f, (upperLength + lowerLength) * 0.9995f);
    goal = start + along * reach;
    float middle = (reach * reach + upperLength * upperLength - lowerLength * lowerLength) / (2.0f * reach);
    float height = std::sqrt(std::fmax(upperLength * upperLength - middle * middle, 0.0f));
    Vector3 side = ProjectOnPlane(bend, along).Normalized();
    if (side.SquaredLength() == 0.0f) {
        side = Cross(along, std::fabs(along.x) < 0.9f ? Vector3::Right() : Vector3::Up()).Normalized();
    }
    return start + along * middle + side * height;
}

} // namespace Orvanne
