/*
 * Runs Init, Reset and Init again in a test world and counts the events that each raises.
 */
#include "game/core/Grid.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Grid, FindsControllersAnewAndTellsOfIt)
{
    TestWorld world;
    int inits = 0;
    int resets = 0;
    // Adding the flag counts an event only if IsInitialized was already true when it was raised.
    Subscription init = Grid::GridInitialize_E.Add([&] { inits += Grid::IsInitialized(); });
    Subscription reset = Grid::Reset_e.Add([&] { ++resets; });
    EXPECT_FALSE(Grid::IsInitialized());
    Grid::Init();
    EXPECT_FALSE(Grid::SND()) << "a pointer may be missing";
    Grid::Reset();
    Grid::Init();
    EXPECT_EQ(inits, 2);
    EXPECT_EQ(resets, 1);
}

} // namespace
} // namespace Orvanne::Kestrune
