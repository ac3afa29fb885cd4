/*
 * Plays scripted five-seed matches and counts the suggestions that come through the assistant's
 * static event. One test looks at the hit points it names, the other at the runs it advises after
 * recovery reports. Both play a quiet match before a talkative one and let their counters run on.
 */
#include "game/ai/AssistantAI.h"

#include "engine/testing/TestWorld.h"
#include "game/match/animation/CharacterMotion.h"
#include "game/match/testing/ScriptedMatches.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// Who stands there and does nothing is told to hit, and where; in other matches nobody whispers.
TEST(AssistantAI, SpeaksToWhoMissesEverythingInTraining)
{
    TestWorld world;
    ScriptedMatches matches;
    int shots = 0;
    int outside = 0;
    Subscription suggestions = AssistantAI::AssistantSuggection_E.Add([&](const AssistantSuggestionEventArgs& args) {
        const TennisAction& action = args.SuggestedAction.Action;
        if (action.IsNonServeHitPoint()) {
            ++shots;
            // A hit point is inside when it lies 1.0 to 4.2 to either side of the middle and its z
            // isn't negative: x = -3 with z = 5 passes, x = 0.5 is counted.
            outside +=
                std::fabs(action.Position.x) < 1.0f || std::fabs(action.Position.x) > 4.2f || action.Position.z < 0.0f;
        }
    });
    // League comes first: the check at the top of the second pass is what proves that nothing was
    // said in it.
    for (MatchTypes type : {MatchTypes::League, MatchTypes::Training}) {
        EXPECT_EQ(shots, 0);
        auto match = ScriptedMatches::CreateMatch(5);
        match->Type = type;
        match->TrainingType = TrainingType::Basic;
        matches.Play(match);
    }
    EXPECT_GT(shots, 3);
    EXPECT_EQ(outside, 0) << "it has learned from somebody who misses too";
}

struct OldHand final : IMatchSession
{
    Experience PlayerExperience() const override { return {.TrainingMatchesPlayed = 50}; }
    bool IsSimulation() const override { return true; }
};

TEST(AssistantAI, TellsAnOldHandWhereToRunOnceHeHasMissedHisWayBack)
{
    TestWorld world;
    ScriptedMatches matches;
    IMatchSession::SetCurrent(std::make_shared<OldHand>());
    int moves = 0;
    Subscription suggestions = AssistantAI::AssistantSuggection_E.Add([&](const AssistantSuggestionEventArgs& args) {
        moves += args.SuggestedAction.Action.ActionType == ActionsType::SetMovePoint;
    });
    for (bool isMissed : {false, true}) {
        // Lives for one pass, so the second match doesn't hear the reports of the first as well.
        Subscription serves = Judge::NewServeStarted.Add([&](const NewServeEventArgs&) {
            CharacterMotion::RecoveryStatus_E.Invoke({PlayerCourtSides::BottomPlayer, isMissed, !isMissed, false});
        });
        auto match = ScriptedMatches::CreateMatch(5);
        match->Type = MatchTypes::Training;
        match->TrainingType = TrainingType::Basic;
        matches.Play(match);
        EXPECT_EQ(moves > 0, isMissed);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
