#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

#include <span>

namespace Orvanne::Kestrune {

class Vector3Utils
{
public:
    /// In degrees, and negative when the way from one direction to the other goes left; 0 when one of them is none.
    static float AngleY(Vector3 from, Vector3 to);
    static bool IsNaNOrInfinity(Vector3 v) { return !std::isfinite(v.x) || !std::isfinite(v.y) || !std::isfinite(v.z); }
    /// A point on the left or lower edge belongs to the polygon, one on the others does not.
    static bool IsInsidePolygon(std::span<const Vector2> points, Vector2 p);
};

} // namespace Orvanne::Kestrune
