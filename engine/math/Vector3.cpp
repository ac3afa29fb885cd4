#include "engine/math/Vector3.h"

namespace Orvanne {

Vector3 SlerpUnclamped(Vector3 a, Vector3 b, float t)
{
    float lengthA = a.Length();
    float lengthB = b.Length();
    if (lengthA < 1e-5f || lengthB < 1e-5f) {
        return LerpUnclamped(a, b, t);
    }
    Vector3 from = a / lengthA;
    Vector3 to = b / lengthB;
    float cosine = Clamp(Dot(from, to), -1.0f, 1.0f);
    float length = LerpUnclamped(lengthA, lengthB, t);
    if (cosine > 0.99999f) {
        return LerpUnclamped(from, to, t).Normalized() * length;
    }
    Vector3 side = to - from * cosine;
    if (cosine < -0.99999f) {
        // Opposite directions: any way round will do, so take the one through the horizontal.
        side = Cross(from, std::fabs(from.y) < 0.99f ? Vector3::Up() : Vector3::Right());
    }
    float angle = std::acos(cosine) * t;
    return (from * std::cos(angle) + side.Normalized() * std::sin(angle)) * length;
}

Vector3 Slerp(Vector3 a, Vector3 b, float t)
{
    return SlerpUnclamped(a, b, Clamp01(t));
}

Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDistance)
{
    Vector3 way = target - current;
    float distance = way.Length();
    return distance <= maxDistance || distance == 0.0f ? target : current + way / distance * maxDistance;
}

float Angle(Vector3 a, Vector3 b)
{
    float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
    return lengths < 1e-15f ? 0.0f : std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * RadiansToDegrees;
}

Vector3 ProjectOnPlane(Vector3 v, Vector3 normal)
{
    float squared = Dot(normal, normal);
    return squared < 1e-15f ? v : v - normal * (Dot(v, normal) / squared);
}

} // namespace Orvanne
