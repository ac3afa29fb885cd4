#pragma once

#include <array>
#include <cstdint>

namespace Orvanne::Learning {

/// The same everywhere from the same seed.
class Chance
{
public:
    void Seed(uint32_t seed)
    {
        _state = (seed + 1) * 0x9E3779B97F4A7C15ull;
        Value(); // near seeds begin alike
        Value();
    }
    /// From 0 to below 1.
    float Value()
    {
        _state ^= _state >> 12;
        _state ^= _state << 25;
        _state ^= _state >> 27;
        return static_cast<float>(_state * 0x2545F4914F6CDD1Dull >> 40) / static_cast<float>(1 << 24);
    }
    float Range(float from, float to) { return from + (to - from) * Value(); }
    bool IsLikely(float chance) { return Value() < chance; }

private:
    uint64_t _state = 0x2545F4914F6CDD1Dull;
};

/// e to the power of `-x`, from a table: the same in every build, unlike the system's own.
inline float Fade(float x)
{
    constexpr int steps = 16;
    constexpr int last = 16 * steps;
    static const std::array<float, last + 2> table = [] {
        constexpr double oneStep = 0.93941306281347578611; // e^(-1/16)
        std::array<float, last + 2> values;
        double value = 1.0;
        for (float& entry : values) {
            entry = static_cast<float>(value);
            value *= oneStep;
        }
        return values;
    }();
    float at = x * steps;
    if (!(at < last)) {
        return 0.0f;
    }
    int index = static_cast<int>(at);
    float rest = at - static_cast<float>(index);
    return table[index] * (1.0f - rest) + table[index + 1] * rest;
}

} // namespace Orvanne::Learning
