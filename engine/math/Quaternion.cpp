/*
 * Makes rotations from angles, axes and directions, reads them back as angles, and blends between
 * them. Callers deal in degrees; radians stay inside. Input without a direction, such as a zero
 * axis, gives the identity. A quaternion and its negative are the same turn, so comparing and
 * blending first settle the sign to take the shorter way.
 */
#include "engine/math/Quaternion.h"

namespace Orvanne {

namespace {

// Brings the result into 0 up to but not including 360: -90 becomes 270. A tiny negative angle can
// round to exactly 360 when added, which the last line turns into 0.
float PositiveDegrees(float radians)
{
    float degrees = radians * RadiansToDegrees;
    if (degrees < 0.0f) {
        degrees += 360.0f;
    }
    return degrees >= 360.0f ? 0.0f : degrees;
}

float SinePitch(Quaternion q)
{
    return 2.0f * (q.x * q.w - q.y * q.z);
}

/// Straight up or down. Yaw and roll are one turn then: it counts as yaw.
bool IsVertical(float sinePitch)
{
    // True within about 0.08 degrees of straight up or down.
    return std::fabs(sinePitch) > 0.999999f;
}

} // namespace

Quaternion Quaternion::AngleAxis(float angle, Vector3 axis)
{
    Vector3 unit = axis.Normalized();
    if (unit.SquaredLength() == 0.0f) {
        return Identity();
    }
    float half = angle * DegreesToRadians * 0.5f;
    float sine = std::sin(half);
    return {unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half)};
}

// Roll about z acts first, then pitch about x, then yaw about y; EulerAngles undoes this same
// order.
Quaternion Quaternion::Euler(float x, float y, float z)
{
    return AngleAxis(y, Vector3::Up()) * AngleAxis(x, Vector3::Right()) * AngleAxis(z, Vector3::Forward());
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up)
{
    Vector3 f = forward.Normalized();
    if (f.SquaredLength() == 0.0f) {
        return Identity();
    }
    Vector3 r = Cross(up, f).Normalized();
    // `up` runs along `forward` or is zero, so there is no sideways axis; the shortest turn from
    // +z serves instead.
    if (r.SquaredLength() == 0.0f) {
        return FromToRotation(Vector3::Forward(), f);
    }
    // Needs no normalizing, as f and r are unit vectors at right angles.
    Vector3 u = Cross(f, r);
    // From the rotation matrix with the columns r, u, f, starting with its largest component.
    float trace = r.x + u.y + f.z;
    if (trace > 0.0f) {
        float s = std::sqrt(trace + 1.0f) * 2.0f;
        return {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, 0.25f * s};
    }
    // The largest diagonal entry picks the component to start from, which keeps `s` well away from
    // zero. For a half turn about y the diagonal is -1, 1, -1, so s = 4 and y = 1.
    if (r.x > u.y && r.x > f.z) {
        float s = std::sqrt(1.0f + r.x - u.y - f.z) * 2.0f;
        return {0.25f * s, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    }
    if (u.y > f.z) {
        float s = std::sqrt(1.0f + u.y - r.x - f.z) * 2.0f;
        return {(u.x + r.y) / s, 0.25f * s, (f.y + u.z) / s, (f.x - r.z) / s};
    }
    float s = std::sqrt(1.0f + f.z - r.x - u.y) * 2.0f;
    return {(f.x + r.z) / s, (f.y + u.z) / s, 0.25f * s, (r.y - u.x) / s};
}

Quaternion Quaternion::FromToRotation(Vector3 from, Vector3 to)
{
    Vector3 a = from.Normalized();
    Vector3 b = to.Normalized();
    if (a.SquaredLength() == 0.0f || b.SquaredLength() == 0.0f) {
        return Identity();
    }
    float cosine = Dot(a, b);
    // Opposite directions have no usable cross product, so any axis at right angles to `a` will
    // do. Up steps in when `a` itself lies along Right.
    if (cosine < -0.999999f) {
        Vector3 axis = Cross(Vector3::Right(), a);
        return AngleAxis(180.0f, axis.SquaredLength() > 1e-6f ? axis : Vector3::Up());
    }
    Vector3 axis = Cross(a, b);
    // Adding 1 to the cosine halves the angle once normalized: at 90 degrees the axis and w are
    // both 1 long and become 0.707, the sine and cosine of 45.
    return Quaternion{axis.x, axis.y, axis.z, 1.0f + cosine}.Normalized();
}

Vector3 Quaternion::EulerAngles() const
{
    float sinePitch = SinePitch(*this);
    if (IsVertical(sinePitch)) {
        return {PositiveDegrees(std::copysign(Pi / 2.0f, sinePitch)), Yaw(), 0.0f};
    }
    return {PositiveDegrees(std::asin(sinePitch)), Yaw(),
            PositiveDegrees(std::atan2(2.0f * (x * y + z * w), 1.0f - 2.0f * (x * x + z * z)))};
}

float Quaternion::Yaw() const
{
    if (IsVertical(SinePitch(*this))) {
        return PositiveDegrees(std::atan2(-2.0f * (x * z - y * w), 1.0f - 2.0f * (y * y + z * z)));
    }
    return PositiveDegrees(std::atan2(2.0f * (x * z + y * w), 1.0f - 2.0f * (x * x + y * y)));
}

Quaternion Quaternion::Normalized() const
{
    float length = std::sqrt(Dot(*this, *this));
    // Too short to have a direction worth keeping.
    return length > 1e-5f ? Quaternion{x / length, y / length, z / length, w / length} : Identity();
}

float Angle(Quaternion a, Quaternion b)
{
    // The absolute value treats q and -q as the same turn, so the angle is at most 180.
    float cosine = std::fabs(Dot(a, b));
    // Angles below about 0.16 degrees count as 0, which RotateTowards relies on to arrive.
    return cosine > 0.999999f ? 0.0f : 2.0f * std::acos(std::fmin(cosine, 1.0f)) * RadiansToDegrees;
}

Quaternion NormalizedLerp(Quaternion a, Quaternion b, float t)
{
    float side = Dot(a, b) < 0.0f ? -1.0f : 1.0f;
    return Quaternion{LerpUnclamped(a.x, b.x * side, t), LerpUnclamped(a.y, b.y * side, t),
                      LerpUnclamped(a.z, b.z * side, t), LerpUnclamped(a.w, b.w * side, t)}
        .Normalized();
}

Quaternion SlerpUnclamped(Quaternion a, Quaternion b, float t)
{
    float cosine = Dot(a, b);
    float side = cosine < 0.0f ? -1.0f : 1.0f;
    cosine *= side;
    // Nearly equal turns would divide by a sine close to zero; a straight blend hardly differs
    // there.
    if (cosine > 0.9995f) {
        return NormalizedLerp(a, b, t);
    }
    float angle = std::acos(cosine);
    float sine = std::sin(angle);
    float fromA = std::sin((1.0f - t) * angle) / sine;
    // The sign goes into the weight of b, matching the cosine made positive above.
    float fromB = std::sin(t * angle) / sine * side;
    return {a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB, a.w * fromA + b.w * fromB};
}

Quaternion Slerp(Quaternion a, Quaternion b, float t)
{
    return SlerpUnclamped(a, b, Clamp01(t));
}

Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees)
{
    float angle = Angle(from, to);
    // With 90 degrees to go and 30 allowed, t is 1/3. The limit of 1 stops it from overshooting,
    // and an angle of 0 returns before the division.
    return angle == 0.0f ? to : SlerpUnclamped(from, to, std::fmin(1.0f, maxDegrees / angle));
}

} // namespace Orvanne
