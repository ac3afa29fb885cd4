#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

#include <algorithm>
#include <span>

namespace Orvanne {

struct Ray
{
    Vector3 origin;
    Vector3 direction;

    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

/// The points p with Dot(normal, p) + distance = 0.
struct Plane
{
    Vector3 normal = Vector3::Up();
    float distance = 0.0f;

    static constexpr Plane Through(Vector3 point, Vector3 normal) { return {normal, -Dot(normal, point)}; }

    /// How far along the ray the plane lies; false when it lies behind or the ray runs beside it.
    bool Raycast(Ray ray, float& enter) const
    {
        float speed = Dot(ray.direction, normal);
        enter = Approximately(speed, 0.0f) ? 0.0f : -(Dot(ray.origin, normal) + distance) / speed;
        return enter > 0.0f;
    }
};

/// A box along the axes.
struct Bounds
{
    Vector3 center;
    /// Half its size.
    Vector3 extents;

    static constexpr Bounds Between(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
    /// Nothing at the origin for no points.
    static constexpr Bounds Around(std::span<const Vector3> points)
    {
        if (points.empty()) {
            return {};
        }
        Vector3 min = points[0];
        Vector3 max = points[0];
        for (Vector3 p : points) {
            min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
            max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
        }
        return Between(min, max);
    }

    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    /// Its faces belong to it.
    constexpr bool Contains(Vector3 p) const
    {
        Vector3 min = Min();
        Vector3 max = Max();
        return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y && p.z >= min.z && p.z <= max.z;
    }
};

struct Rect
{
    float x = 0.0f;
    float y = 0.0f;
    float width = 0.0f;
    float height = 0.0f;

    constexpr float XMin() const { return x; }
    constexpr float YMin() const { return y; }
    constexpr float XMax() const { return x + width; }
    constexpr float YMax() const { return y + height; }
    constexpr bool operator==(const Rect&) const = default;
    constexpr Vector2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax(); }
};

/// Red, green, blue and alpha, each from 0 to 1.
struct Color
{
    float r = 0.0f;
    float g = 0.0f;
    float b = 0.0f;
    float a = 1.0f;

    static constexpr Color White() { return {1.0f, 1.0f, 1.0f, 1.0f}; }
    static constexpr Color Black() { return {}; }
    static constexpr Color Clear() { return {0.0f, 0.0f, 0.0f, 0.0f}; }

    constexpr bool operator==(const Color&) const = default;
    /// Lighter or darker, and as opaque as before.
    constexpr Color operator*(float s) const { return {r * s, g * s, b * s, a}; }
};

constexpr Color Lerp(Color from, Color to, float t)
{
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

} // namespace Orvanne
