#include "game/core/Vector3Utils.h"

namespace Orvanne::Kestrune {

float Vector3Utils::AngleY(Vector3 from, Vector3 to)
{
    float angle = Angle(from, to);
    return from.z * to.x - from.x * to.z < 0.0f ? -angle : angle;
}

bool Vector3Utils::IsInsidePolygon(std::span<const Vector2> points, Vector2 p)
{
    bool isInside = false;
    for (size_t i = 0, j = points.size() - 1; i < points.size(); j = i++) {
        Vector2 a = points[i];
        Vector2 b = points[j];
        if ((p.y >= a.y) != (p.y >= b.y) && p.x < a.x + (p.y - a.y) * (b.x - a.x) / (b.y - a.y)) {
            isInside = !isInside;
        }
    }
    return isInside;
}

} // namespace Orvanne::Kestrune
