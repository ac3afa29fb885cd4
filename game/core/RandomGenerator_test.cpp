/*
 * Checks that seed and number of draws alone settle what a match draws, and that draws, choices
 * and shuffles come out even.
 */
#include "game/core/RandomGenerator.h"

#include "engine/math/Random.h"
#include "game/core/CollectionExt.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(RandomGenerator, GoesOnFromSeedAndNumberOfDrawsWhateverElseIsDrawn)
{
    RandomGenerator first(1234);
    for (int i = 0; i < 5; ++i) {
        first.GetRandomValue();
        // Draws from the shared source in between must not move the match's own sequence.
        UniformRandom::Shared().Bits();
    }
    RandomGenerator second(1234, 5);
    EXPECT_EQ(second.Iteration(), 5);
    EXPECT_EQ(first.Range(0, 1000000), second.Range(0, 1000000));
    // A negative number of draws starts the generator at 0.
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
        // Ten values share 10000 draws, 1000 each; the standard deviation is 30, so 130 leaves
        // room for more than four of them.
        EXPECT_NEAR(count, 1000, 130);
    }
}

TEST(CollectionExt, ChoosesAndShufflesEvenly)
{
    RandomGenerator generator(5);
    int chosen[3] = {};
    int last[3] = {};
    for (int i = 0; i < 3000; ++i) {
        std::vector<int> list = {0, 1, 2};
        ++chosen[CollectionExt::GetRandom(list, generator)];
        CollectionExt::Shuffle(list);
        ++last[list[2]];
        EXPECT_EQ(list[0] + list[1] + list[2], 3);
    }
    // Each choice counts as one draw; Shuffle is given no generator and adds none.
    EXPECT_EQ(generator.Iteration(), 3000);
    for (int i = 0; i < 3; ++i) {
        EXPECT_NEAR(chosen[i], 1000, 130);
        EXPECT_NEAR(last[i], 1000, 130);
    }
    std::vector<int> empty;
    EXPECT_THROW(CollectionExt::GetRandom(empty), std::invalid_argument);
}

} // namespace
} // namespace Orvanne::Kestrune
