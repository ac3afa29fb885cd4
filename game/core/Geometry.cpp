/*
 * Projects points onto lines and segments, with a guard against dividing by a vanishing length,
 * and shifts rectangles into borders.
 */
#include "game/core/Geometry.h"

#include <algorithm>

namespace Orvanne::Kestrune {

Vector3 Geometry::getPerpendicular(Vector3 A, Vector3 B, Vector3 P)
{
    float length = (B - A).Length();
    return length > 1e-5f ? A + (B - A) / length * (Dot(P - A, B - A) / length) : A;
}

Vector2 Geometry::project2segment(Vector2 P, Vector2 A, Vector2 B)
{
    constexpr float Epsilon = 1e-6f;
    float length = (B - A).Length();
    Vector2 foot = length > 1e-5f ? A + (B - A) / length * (Dot(P - A, B - A) / length) : A;
    // Seen from a foot between the ends, A and B lie in opposite directions and the product is
    // negative, as in -4 * 6 = -24. The margin admits a foot on an end.
    if (Dot(A - foot, B - foot) < Epsilon) {
        return foot;
    }
    return (P - A).SquaredLength() < (P - B).SquaredLength() ? A : B;
}

Rect Geometry::KeepRectInBorders(Rect rect, Rect borders)
{
    // The upper limit is applied last, so it wins when the rectangle doesn't fit.
    rect.x = std::min(std::max(rect.x, borders.x), borders.XMax() - rect.width);
    rect.y = std::min(std::max(rect.y, borders.y), borders.YMax() - rect.height);
    return rect;
}

} // namespace Orvanne::Kestrune
