#pragma once

#include "engine/math/Math.h"

namespace Orvanne {

struct Vector2
{
    float x = 0.0f;
    float y = 0.0f;

    static constexpr Vector2 Zero() { return {}; }
    static constexpr Vector2 One() { return {1.0f, 1.0f}; }

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vector2 operator/(float s) const { return {x / s, y / s}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float s) { return *this = *this * s; }

    /// Equal but for rounding.
    constexpr bool operator==(Vector2 o) const { return (*this - o).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector2 Normalized() const
    {
        float length = Length();
        return length > 1e-5f ? *this / length : Zero();
    }
};

constexpr Vector2 operator*(float s, Vector2 v)
{
    return v * s;
}
constexpr float Dot(Vector2 a, Vector2 b)
{
    return a.x * b.x + a.y * b.y;
}
constexpr float Cross(Vector2 a, Vector2 b)
{
    return a.x * b.y - a.y * b.x;
}
inline float Distance(Vector2 a, Vector2 b)
{
    return (a - b).Length();
}
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t)
{
    return a + (b - a) * Clamp01(t);
}

} // namespace Orvanne
