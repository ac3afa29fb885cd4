#include "game/ai/ScriptedPlayer.h"

#include "engine/testing/TestWorld.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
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

TEST(ScriptedPlayer, GoesEasyOnBeginnersOnly)
{
    struct Session final : IMatchSession
    {
        bool IsSimulation() const override { return true; }
        Experience PlayerExperience() const override { return {Matches, Matches, 0, 50}; }
        int Matches = 0;
    };
    TestWorld world;
    ScriptedMatches matches;
    auto session = std::make_shared<Session>();
    IMatchSession::SetCurrent(session);
    const auto& uses = Grid::JDG()->GameplayDifficultytunningController().UsesInMatch();
    auto play = [&](int experience) {
        session->Matches = experience;
        int given = 0;
        for (int seed = 1; seed <= 4; ++seed) {
            auto match = ScriptedMatches::CreateMatch(seed, 3);
            match->Type = MatchTypes::League;
            EXPECT_TRUE(matches.Play(match));
            for (int count : uses.Reductions) {
                given += count;
            }
            given += uses.WeakRecoveries;
        }
        return given;
    };
    EXPECT_GT(play(0), 20);
    EXPECT_EQ(play(100), 0);
}

TEST(ScriptedPlayer, KeepsTheBallInPlayInItsFirstMatchUntilItLeadsByTwo)
{
    TestWorld world;
    ScriptedMatches matches;
    PlayerCourtSides hitter = PlayerCourtSides::None;
    Subscription hits =
        CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) { hitter = args.ShotFromSide; });
    bool isLeading = false;
    int outs[2] = {};
    for (bool isFirst : {false, true}) {
        Subscription goals = Judge::GoalScored.Add([&](const GoalEventArgs& args) {
            outs[isFirst] += IsBottom(hitter) && !isLeading && args.GoalReason == GoalReasonTypes::BounceOutOfCourt;
            isLeading = args.Score.IsCharacterLeadingWithPoints(PlayerCourtSides::BottomPlayer, 2);
        });
        for (int seed = 1; seed <= 10; ++seed) {
            auto match = ScriptedMatches::CreateMatch(seed, 3);
            match->IsFirstTutorialMatch = isFirst;
            isLeading = false;
            EXPECT_TRUE(matches.Play(match));
        }
    }
    EXPECT_GT(outs[0], 10);
    EXPECT_EQ(outs[1], 0);
}

} // namespace
} // namespace Orvanne::Kestrune
