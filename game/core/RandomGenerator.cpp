/*
 * Produces repeatable random values from a seed and a count of draws. Each draw takes one number
 * from a subtractive generator, seeds the shared uniform generator with it and lets that one shape
 * the result. Whatever the kind of draw, the source moves one step, so seed and iteration are
 * enough to restore a position.
 */
#include "game/core/RandomGenerator.h"

#include "engine/math/Random.h"
#include "engine/runtime/Time.h"

#include <cstdlib>

namespace Orvanne::Kestrune {

namespace {

constexpr int32_t Modulus = 2147483647;

int32_t Difference(int32_t a, int32_t b)
{
    // Widened to 64 bits so that the subtraction can't overflow; a negative result wraps, as 3 - 5
    // gives 2147483645.
    int64_t difference = static_cast<int64_t>(a) - b;
    return static_cast<int32_t>(difference < 0 ? difference + Modulus : difference);
}

int32_t ClockSeed()
{
    // Two generators made in the same millisecond must differ.
    static uint32_t count = 0;
    return SubtractiveRandom(static_cast<int32_t>(static_cast<uint32_t>(Time::UtcMilliseconds()) + 7919 * count++))
        .Next();
}

} // namespace

SubtractiveRandom::SubtractiveRandom(int32_t seed)
{
    // The smallest int has no positive counterpart, so taking its absolute value would overflow.
    int32_t magnitude = seed == INT32_MIN ? Modulus : std::abs(seed);
    int32_t last = Difference(161803398, magnitude % Modulus);
    int32_t current = 1;
    _numbers[54] = last;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so the steps fill slots 0 to 53 once each, starting 20, 41,
        // 7. Slot 54 was set above.
        _numbers[21 * i % 55 - 1] = current;
        int32_t next = Difference(last, current);
        last = current;
        current = next;
    }
    for (int round = 0; round < 4; ++round) {
        for (int i = 0; i < 55; ++i) {
            // Mixing works in place: from i = 24 on, the other operand has already been changed in
            // this round, so the order matters.
            _numbers[i] = Difference(_numbers[i], _numbers[(i + 31) % 55]);
        }
    }
}

int32_t SubtractiveRandom::Next()
{
    // The result replaces the slot it came from and feeds later draws.
    int32_t value = _numbers[_next] = Difference(_numbers[_next], _numbers[_behind]);
    _next = (_next + 1) % 55;
    _behind = (_behind + 1) % 55;
    return value;
}

RandomGenerator::RandomGenerator() : RandomGenerator(ClockSeed()) {}

RandomGenerator::RandomGenerator(int32_t seed, int iteration) : _source(seed), _seed(seed)
{
    SkipTo(iteration);
}

void RandomGenerator::SkipTo(int iteration)
{
    // The source can't step backwards, so an earlier position is reached by starting again from
    // the seed.
    if (iteration < _iteration) {
        *this = RandomGenerator(_seed);
    }
    for (; _iteration < iteration; ++_iteration) {
        _source.Next();
    }
}

void RandomGenerator::Reseed()
{
    // Counted together with the draw below, or SkipTo would land on the wrong number.
    ++_iteration;
    UniformRandom::Shared().SetSeed(_source.Next());
}

float RandomGenerator::GetRandomValue()
{
    Reseed();
    return UniformRandom::Shared().Value();
}

Vector2 RandomGenerator::GetRandomValueInsideUnitCircle()
{
    Reseed();
    return UniformRandom::Shared().InsideUnitCircle();
}

int RandomGenerator::Range(int min, int max)
{
    Reseed();
    return UniformRandom::Shared().Range(min, max);
}

float RandomGenerator::Range(float min, float max)
{
    Reseed();
    return UniformRandom::Shared().Range(min, max);
}

} // namespace Orvanne::Kestrune
