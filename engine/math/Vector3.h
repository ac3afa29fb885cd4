#pragma once

#include "engine/math/Math.h"

namespace Orvanne {

/// A point or direction in metres: x to the right, y up, z along the court. Left-handed.
struct Vector3
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;

    static constexpr Vector3 Zero() { return {}; }
    static constexpr Vector3 One() { return {1.0f, 1.0f, 1.0f}; }
    static constexpr Vector3 Right() { return {1.0f, 0.0f, 0.0f}; }
    static constexpr Vector3 Up() { return {0.0f, 1.0f, 0.0f}; }
    static constexpr Vector3 Forward() { return {0.0f, 0.0f, 1.0f}; }

    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr Vector3 operator/(float s) const { return {x / s, y / s, z / s}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float s) { return *this = *this * s; }

    /// Equal but for rounding.
    constexpr bool operator==(Vector3 o) const { return (*this - o).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }

    /// Zero when the vector is too short to have a direction.
    Vector3 Normalized() const
    {
        float length = Length();
        return length > 1e-5f ? *this / length : Zero();
    }
};

constexpr Vector3 operator*(float s, Vector3 v)
{
    return v * s;
}
constexpr float Dot(Vector3 a, Vector3 b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vector3 Cross(Vector3 a, Vector3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr Vector3 Scale(Vector3 a, Vector3 b)
{
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}
inline float Distance(Vector3 a, Vector3 b)
{
    return (a - b).Length();
}
constexpr Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t)
{
    return a + (b - a) * t;
}
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t)
{
    return LerpUnclamped(a, b, Clamp01(t));
}

/// Along the great circle; lengths are interpolated too.
Vector3 Slerp(Vector3 a, Vector3 b, float t);
Vector3 SlerpUnclamped(Vector3 a, Vector3 b, float t);
Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDistance);

/// In degrees, 0 to 180; 0 when a vector is too short to have a direction.
float Angle(Vector3 a, Vector3 b);
Vector3 ProjectOnPlane(Vector3 v, Vector3 normal);

} // namespace Orvanne
