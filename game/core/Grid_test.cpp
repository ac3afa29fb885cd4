#include "game/core/Grid.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Grid, TellsItsListenersOfEveryInitAndReset)
{
    TestWorld world;
    int inits = 0;
    int resets = 0;
    Subscription init = Grid::GridInitialize_E.Add([&] { inits += Grid::IsInitialized(); });
    Subscription reset = Grid::Reset_e.Add([&] { ++resets; });
    Grid::Init();
    Grid::Reset();
    Grid::Init();
    EXPECT_EQ(inits, 2);
    EXPECT_EQ(resets, 1);
    EXPECT_TRUE(Grid::IsInitialized());
}

} // namespace
} // namespace Orvanne::Kestrune
