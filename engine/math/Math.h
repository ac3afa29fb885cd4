#pragma once

#include <cmath>
#include <limits>

namespace Orvanne {

inline constexpr float Pi = 3.1415927f;
inline constexpr float DegreesToRadians = Pi / 180.0f;
inline constexpr float RadiansToDegrees = 57.29578f;

constexpr float Clamp(float value, float min, float max)
{
    return value < min ? min : value > max ? max : value;
}
constexpr int Clamp(int value, int min, int max)
{
    return value < min ? min : value > max ? max : value;
}
constexpr float Clamp01(float value)
{
    return Clamp(value, 0.0f, 1.0f);
}
constexpr float Lerp(float a, float b, float t)
{
    return a + (b - a) * Clamp01(t);
}
constexpr float LerpUnclamped(float a, float b, float t)
{
    return a + (b - a) * t;
}
constexpr float Sign(float value)
{
    return value < 0.0f ? -1.0f : 1.0f;
}

/// Where `value` lies between `a` and `b`, from 0 to 1.
constexpr float InverseLerp(float a, float b, float value)
{
    return a == b ? 0.0f : Clamp01((value - a) / (b - a));
}

constexpr float MoveTowards(float current, float target, float maxDelta)
{
    float way = target - current;
    return (way < 0 ? -way : way) <= maxDelta ? target : current + Sign(way) * maxDelta;
}

/// Equal but for rounding: relative for large numbers, a few of the smallest floats near zero.
inline bool Approximately(float a, float b)
{
    constexpr float smallest = 8.0f * std::numeric_limits<float>::denorm_min();
    return std::fabs(b - a) < std::fmax(1e-6f * std::fmax(std::fabs(a), std::fabs(b)), smallest);
}

/// Halves go to the even neighbour, as everywhere a number is converted.
inline float Round(float value)
{
    return std::nearbyintf(value);
}
inline double Round(double value)
{
    return std::nearbyint(value);
}

} // namespace Orvanne
