#pragma once

#include "engine/math/Random.h"

#include <array>
#include <cstdint>

namespace Orvanne::Kestrune {

/// Whole numbers from 0 up to, not including, 2147483647, by Knuth's subtractive method.
class SubtractiveRandom
{
public:
    explicit SubtractiveRandom(int32_t seed);
    int32_t Next();

private:
    std::array<int32_t, 55> _numbers;
    int _next = 0;
    int _behind = 31;
};

/// The random choices of a match. Seed and number of draws describe it completely, so that a recorded serve or a
/// repeated practice shot can go on from exactly where it stood.
///
/// Each draw reseeds the engine's shared source: what else is drawn from that one never changes a match.
class RandomGenerator
{
public:
    /// Seeded by the clock.
    RandomGenerator();
    explicit RandomGenerator(int32_t seed, int iteration = 0);

    int32_t Seed() const { return _seed; }
    int Iteration() const { return _iteration; }
    /// Goes on to where so many numbers are drawn, or begins anew when it is past that.
    void SkipTo(int iteration);

    /// 0 to 1, both included.
    float GetRandomValue();
    Vector2 GetRandomValueInsideUnitCircle();
    /// `max` excluded.
    int Range(int min, int max);
    /// Both ends included.
    float Range(float min, float max);
    bool GetRandomBool() { return Range(0, 2) == 0; }

    /// For choices that recordings don't count: it follows from where this one stands, and leaves it there. Two uses at
    /// the same moment name different ones.
    UniformRandom Branch(int use = 0) const
    {
        return UniformRandom(static_cast<int32_t>(_seed * 31u + _iteration * 1009u + use));
    }

private:
    void Reseed();

    SubtractiveRandom _source;
    int32_t _seed;
    int _iteration = 0;
};

} // namespace Orvanne::Kestrune
