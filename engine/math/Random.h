#pragma once

#include "engine/math/Vector2.h"

#include <cstdint>

namespace Orvanne {

/// A uniform source that is cheap to seed and gives the same numbers on every machine.
class UniformRandom
{
public:
    explicit UniformRandom(int32_t seed = 0) { SetSeed(seed); }

    void SetSeed(int32_t seed);
    int32_t Seed() const { return _seed; }

    uint32_t Bits();
    /// Both ends included.
    float Value() { return static_cast<float>(Bits() >> 9) / 8388607.0f; }
    float Range(float min, float max) { return min + (max - min) * Value(); }
    /// `max` excluded.
    int Range(int min, int max);
    Vector2 InsideUnitCircle();

    /// The one source that the whole game shares. Gameplay reseeds it for each draw.
    static UniformRandom& Shared();

private:
    int32_t _seed = 0;
    uint32_t _state[4] = {};
};

} // namespace Orvanne
