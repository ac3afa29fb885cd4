#include "engine/math/Random.h"

#include "engine/runtime/ProcessState.h"

#include <utility>

namespace Orvanne {

void UniformRandom::SetSeed(int32_t seed)
{
    _seed = seed;
    // Spreads near seeds far apart: 1, 2 and 3 must not give like sequences.
    uint32_t mixed = static_cast<uint32_t>(seed);
    for (uint32_t& word : _state) {
        mixed += 0x9e3779b9u;
        uint32_t z = mixed;
        z = (z ^ (z >> 16)) * 0x85ebca6bu;
        z = (z ^ (z >> 13)) * 0xc2b2ae35u;
        word = z ^ (z >> 16);
    }
}

uint32_t UniformRandom::Bits()
{
    uint32_t t = _state[0] ^ (_state[0] << 11);
    _state[0] = _state[1];
    _state[1] = _state[2];
    _state[2] = _state[3];
    _state[3] = _state[3] ^ (_state[3] >> 19) ^ t ^ (t >> 8);
    return _state[3];
}

int UniformRandom::Range(int min, int max)
{
    if (min == max) {
        return min;
    }
    if (max < min) {
        std::swap(min, max);
        ++min;
        ++max;
    }
    uint64_t span = static_cast<uint64_t>(static_cast<int64_t>(max) - min);
    return static_cast<int>(min + static_cast<int64_t>((Bits() * span) >> 32));
}

Vector2 UniformRandom::InsideUnitCircle()
{
    float angle = Range(0.0f, 2.0f * Pi);
    float radius = std::sqrt(Value());
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

UniformRandom& UniformRandom::Shared()
{
    static ProcessState<UniformRandom> shared;
    return *shared;
}

} // namespace Orvanne
