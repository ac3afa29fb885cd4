#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Shapes.h"

namespace Orvanne {

/// A place, a projection, or both in one; columns follow each other. `a * b` does `b` first.
struct Matrix4
{
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static constexpr Matrix4 Identity() { return {}; }
    static Matrix4 Place(Vector3 position, Quaternion rotation, Vector3 scale = Vector3::One());
    /// Looking along +z; `fieldOfView` is the vertical one, in degrees.
    static Matrix4 Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane);

    Matrix4 operator*(const Matrix4& o) const;
    bool operator==(const Matrix4&) const = default;

    constexpr Vector3 Column(int i) const { return {m[i * 4], m[i * 4 + 1], m[i * 4 + 2]}; }
    constexpr Vector3 TransformPoint(Vector3 p) const
    {
        return Column(0) * p.x + Column(1) * p.y + Column(2) * p.z + Column(3);
    }
    constexpr Vector3 TransformDirection(Vector3 d) const
    {
        return Column(0) * d.x + Column(1) * d.y + Column(2) * d.z;
    }
    /// The box around the turned box.
    Bounds TransformBounds(const Bounds& box) const;
    /// With the division that a projection needs.
    constexpr Vector3 Project(Vector3 p) const { return TransformPoint(p) / W(p); }
    /// What `Project` divides by: the distance in front of a perspective camera.
    constexpr float W(Vector3 p) const { return m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15]; }

    /// The identity when there is none.
    Matrix4 Inverse() const;
};

} // namespace Orvanne
