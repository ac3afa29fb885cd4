#pragma once

#include "engine/math/Shapes.h"

namespace Orvanne::Kestrune {

/// Geometry on the court plane, where x and z are the two components, and in space.
class Geometry
{
public:
    static constexpr Vector2 toVector2(Vector3 p) { return {p.x, p.z}; }
    static constexpr Vector3 toVector3(Vector2 p, float y) { return {p.x, y, p.y}; }

    /// The foot of the perpendicular from P to the endless line through A and B; A when the two are one point.
    static Vector3 getPerpendicular(Vector3 A, Vector3 B, Vector3 P);
    /// The same on the plane, where it lies between A and B; otherwise the end that is nearer to P.
    static Vector2 project2segment(Vector2 P, Vector2 A, Vector2 B);

    /// `pivot`: where in the rectangle the position lies, (0, 0) to (1, 1).
    static constexpr Rect CreateRect(Vector2 position, Vector2 size, Vector2 pivot)
    {
        return {position.x - size.x * pivot.x, position.y - size.y * pivot.y, size.x, size.y};
    }
    /// Moved inside; one that is larger than the borders ends at their right and upper edge.
    static Rect KeepRectInBorders(Rect rect, Rect borders);
};

} // namespace Orvanne::Kestrune
