/*
 * Tests how long the crowd goes on clapping and what ends it. The fixture puts a crowd into a test
 * match and notes each state it tells, and game time passes only through frames that the tests
 * run. One test calls the crowd directly; the other sends it events of the judge.
 */
#include "game/scene/crowd/CrowdController.h"

#include "game/match/rules/ServeStatisticsData.h"
#include "game/match/rules/testing/JudgeTestMatch.h"
#include "game/scene/sound/SoundController.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct Crowd : testing::Test
{
    JudgeTestMatch match;
    CrowdController& crowd = SceneObject::Create("Crowd").Add<CrowdController>();
    std::vector<CrowdStates> told;
    Subscription changes =
        CrowdController::StateChanged.Add([this](const CrowdEventFrame& event) { told.push_back(event.State); });

    // Rounds down to whole frames of 1/30 s: 0.9 s is 27 of them.
    void Wait(float seconds) { match.World.Frames(static_cast<int>(seconds * 30.0f), 1.0 / 30.0); }
};

TEST_F(Crowd, ClapsAsLongAsItWasAsked)
{
    crowd.PlayIdleAnimation(false);
    EXPECT_TRUE(told.empty()) << "it was calm already";

    // Half a second is lengthened to the full second of the fade, so it still claps at 0.9 s and
    // is calm at 1.2 s.
    crowd.PlayApplauseAnimation(ApplauseLevel::Medium, 0.5f, false);
    Wait(0.9f);
    EXPECT_EQ(crowd.State(), CrowdStates::Applause) << "nobody stops within a second";
    Wait(0.3f);
    EXPECT_EQ(crowd.State(), CrowdStates::Idle);
    EXPECT_EQ(told, (std::vector{CrowdStates::Applause, CrowdStates::Idle}));

    // A duration below 0 sets no end.
    crowd.PlayApplauseAnimation(ApplauseLevel::Special, -1.0f, false);
    Wait(20.0f);
    EXPECT_EQ(crowd.State(), CrowdStates::Applause);
}

TEST_F(Crowd, HushesForTheNextServe)
{
    // The crowd does not listen to goals itself; its applause comes by way of the sound.
    SceneObject::Create("Sound").Add<SoundController>();
    match.Start();
    GoalEventArgs goal{.MatchInfo = match.Referee.CurrentOrPreviousMatch(),
                       .GoalOfPlayer = PlayerCourtSides::BottomPlayer};
    goal.GoalReason = GoalReasonTypes::SecondBounceOnCourt;
    goal.ServeStatistics = std::make_shared<ServeStatisticsData>();
    goal.ServeStatistics->IsGoalHappend = true;
    goal.ServeStatistics->GoalOfSide = PlayerCourtSides::BottomPlayer;
    goal.ServeStatistics->HighlightRaiting = 140;
    Judge::GoalScored.Invoke(goal);
    EXPECT_EQ(crowd.State(), CrowdStates::Applause) << "who is heard is seen";
    Judge::MatchEnded.Invoke({});
    Wait(2.0f);
    EXPECT_EQ(crowd.State(), CrowdStates::Applause) << "the last point is worth it too";
    Judge::NewServeStarted.Invoke({});
    // No frame is needed: the state changes at once, and only the mood takes time.
    EXPECT_EQ(crowd.State(), CrowdStates::Idle);
}

} // namespace
} // namespace Orvanne::Kestrune
