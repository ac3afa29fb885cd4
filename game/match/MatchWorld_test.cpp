#include "engine/testing/TestWorld.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/ScriptedMatches.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Orvanne::Kestrune {
namespace {

/// Recordings, replays and matches between two devices live on it.
TEST(MatchWorld, PlaysTheSameMatchAgain)
{
    TestWorld world;
    ScriptedMatches matches;
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(7)));
    uint64_t first = matches.Fingerprint();
    const MatchStatisticsData& statistics = *Grid::JDG()->MatchStatistics();
    auto [lost, won] = std::minmax(statistics.BottomPlayer.Points, statistics.TopPlayer.Points);
    EXPECT_TRUE(won >= 7 && won - lost >= 2 && (won == 7 || won - lost == 2)) << won << ":" << lost;

    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(8)));
    EXPECT_NE(matches.Fingerprint(), first);
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(7)));
    EXPECT_EQ(matches.Fingerprint(), first);
}

} // namespace
} // namespace Orvanne::Kestrune
