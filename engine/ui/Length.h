#pragma once

#include "engine/data/JsonForm.h"

namespace Orvanne {

/// A length on a screen: points, a part of the parent's length, or both together. Documents write `12`, `"50%"` or
/// `"50%-20"`.
struct Length
{
    float points = 0.0f;
    float part = 0.0f;

    constexpr Length() = default;
    constexpr Length(float points) : points(points) {}
    constexpr Length(int points) : points(static_cast<float>(points)) {}
    static constexpr Length Part(float part, float points = 0.0f)
    {
        Length length(points);
        length.part = part;
        return length;
    }

    constexpr float Of(float whole) const { return points + part * whole; }
    constexpr bool operator==(const Length&) const = default;
};

template <>
struct JsonForm<Length>
{
    static void Read(const Json& json, Length& value);
    static Json Write(const Length& value);
};

} // namespace Orvanne
