#include "engine/testing/TestWorld.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/ScriptedMatches.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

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

/// The plan of a run, the run, the swing and the ball's flight must agree, whatever ball comes.
TEST(MatchWorld, RacketsAreWhereTheBallIsHit)
{
    TestWorld world;
    ScriptedMatches matches;
    float farthest = 0.0f;
    Subscription hitting = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        Vector3 racket = Grid::JDG()->GetCharacter(args.ShotFromSide)->RacketCenter() - args.HitInfo->StartPos;
        farthest = std::max(farthest, std::hypot(racket.x, racket.z));
    });
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(1)));
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(2)));
    EXPECT_LT(farthest, 1.0f) << "a racket moves half a metre in a step";
}

} // namespace
} // namespace Orvanne::Kestrune
