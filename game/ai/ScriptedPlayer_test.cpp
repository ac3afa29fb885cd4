#include "game/ai/ScriptedPlayer.h"

#include "engine/testing/TestWorld.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/testing/ScriptedMatches.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// As in real tennis: some 30 of 100 errors, and of the serves that miss.
TEST(ScriptedPlayer, HitsSomeOfItsErrorsIntoTheNet)
{
    TestWorld world;
    ScriptedMatches matches;
    struct Errors
    {
        int all = 0;
        int inNet = 0;
    };
    Errors faults[2];
    Errors rallies[2];
    PlayerCourtSides hitter = PlayerCourtSides::None;
    bool isServe = false;
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        hitter = args.ShotFromSide;
        isServe = args.IsServeHit;
    });
    Subscription goals = Judge::GoalScored.Add([&](const GoalEventArgs& args) {
        if (args.GoalOfPlayer != hitter && !IsWinner(args.GoalReason)) {
            Errors& errors = (isServe ? faults : rallies)[IsTop(hitter)];
            ++errors.all;
            errors.inNet += args.GoalReason == GoalReasonTypes::NetShot;
        }
    });
    for (int seed = 1; seed <= 30; ++seed) {
        ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(seed)));
    }
    for (const Errors& errors : {faults[0], faults[1], rallies[0], rallies[1]}) {
        EXPECT_GT(errors.all, 40);
        EXPECT_NEAR(static_cast<double>(errors.inNet) / errors.all, 0.3, 0.15);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
