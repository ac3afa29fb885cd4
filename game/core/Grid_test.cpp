#include "game/core/Grid.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Grid, FindsControllersAnewAndTellsOfEveryReset)
{
    TestWorld world;
    int resets = 0;
    Subscription reset = Grid::Reset_e.Add([&] { ++resets; });
    Grid::Init();
    EXPECT_FALSE(Grid::SND()) << "a pointer may be missing";
    Grid::Reset();
    EXPECT_EQ(resets, 1);
}

} // namespace
} // namespace Orvanne::Kestrune
