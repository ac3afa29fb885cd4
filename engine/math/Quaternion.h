#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne {

/// A rotation. Angles are in degrees; a triple of Euler angles turns about z first, then x, then y.
struct Quaternion
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 1.0f;

    static constexpr Quaternion Identity() { return {}; }
    static Quaternion Euler(float x, float y, float z);
    static Quaternion Euler(Vector3 angles) { return Euler(angles.x, angles.y, angles.z); }
    static Quaternion AngleAxis(float angle, Vector3 axis);
    /// Looks along `forward` with its head towards `up`.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::Up());
    /// The shortest turn from one direction to another.
    static Quaternion FromToRotation(Vector3 from, Vector3 to);

    /// Each angle in [0, 360).
    Vector3 EulerAngles() const;
    /// The one about the upright axis alone.
    float Yaw() const;
    Quaternion Normalized() const;
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }

    constexpr Quaternion operator*(Quaternion o) const
    {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
                w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Vector3 operator*(Vector3 v) const
    {
        Vector3 axis{x, y, z};
        Vector3 turned = Cross(axis, v) * 2.0f;
        return v + turned * w + Cross(axis, turned);
    }
};

constexpr float Dot(Quaternion a, Quaternion b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
float Angle(Quaternion a, Quaternion b);
Quaternion Slerp(Quaternion a, Quaternion b, float t);
Quaternion SlerpUnclamped(Quaternion a, Quaternion b, float t);
/// Nearly a slerp for small turns, and much cheaper.
Quaternion NormalizedLerp(Quaternion a, Quaternion b, float t);
Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees);

} // namespace Orvanne
