#pragma once

#include "engine/math/Vector2.h"

namespace Orvanne::Kestrune {

/// The points with a·x + b·y + c = 0.
struct Line2D
{
    float a = 0.0f;
    float b = 0.0f;
    float c = 0.0f;

    constexpr Line2D(Vector2 p, Vector2 q) : a(p.y - q.y), b(q.x - p.x), c(p.x * q.y - q.x * p.y) {}

    /// Above 0 on the left of the way from `p` to `q`.
    float SignedDistance(Vector2 point) const { return (a * point.x + b * point.y + c) / Vector2{a, b}.Length(); }
    float Distance(Vector2 point) const { return std::fabs(SignedDistance(point)); }
};

} // namespace Orvanne::Kestrune
