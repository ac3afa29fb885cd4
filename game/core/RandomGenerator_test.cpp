#include "game/core/RandomGenerator.h"

#include "engine/math/Random.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(RandomGenerator, GoesOnFromSeedAndNumberOfDrawsWhateverElseIsDrawn)
{
    RandomGenerator first(1234);
    for (int i = 0; i < 5; ++i) {
        first.GetRandomValue();
        UniformRandom::Shared().Bits();
    }
    RandomGenerator second(1234, 5);
    EXPECT_EQ(second.Iteration(), 5);
    EXPECT_EQ(first.Range(0, 1000000), second.Range(0, 1000000));
    EXPECT_EQ(RandomGenerator(7, -3).Iteration(), 0);
}

TEST(RandomGenerator, DrawsEvenly)
{
    RandomGenerator generator(99);
    int counts[10] = {};
    for (int i = 0; i < 10000; ++i) {
        ++counts[generator.Range(0, 10)];
    }
    for (int count : counts) {
        EXPECT_NEAR(count, 1000, 130);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
