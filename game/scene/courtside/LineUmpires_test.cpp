/*
 * Checks that line umpires get ready for a serve and that the right one signals a ball that is
 * out. The fixture loads the officials, starts a test match and gathers two things from the
 * judge's events: the calls, and the last sign at each position. The tests then send bounces in by
 * hand and compare what was gathered.
 */
#include "game/match/rules/testing/JudgeTestMatch.h"
#include "game/scene/courtside/CourtsideFigure.h"
#include "game/scene/courtside/LineUmpireController.h"
#include "game/scene/courtside/LineUmpireHandler.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

struct LineUmpires : testing::Test
{
    JudgeTestMatch match;
    std::vector<UmpireArgs> calls;
    // Both subscriptions come after the containers they fill, so they are destroyed before them.
    Subscription called = Judge::LineUmpireNotification.Add([this](const UmpireArgs& call) { calls.push_back(call); });
    std::map<UmpirePositions, UmpireStates> signs;
    Subscription shown = Judge::LineUmpireStateChangeForRecord.Add(
        [this](const LineUmpireEventFrame& frame) { signs[frame.UmpirePosition] = frame.UmpireState; });

    LineUmpires()
    {
        // The officials are loaded first, to be there when the match starts. 60 frames of 1/30 s
        // then give them two seconds.
        SceneDocument::Create("scenes/stadiums/parts/Officials.json");
        match.Start();
        match.World.Frames(60, 1.0 / 30.0);
    }
    void Bounce(Vector3 place, Vector3 outside) { Judge::BallOnGroundScoreCheck_E.Invoke({place, outside, true}); }
};

TEST_F(LineUmpires, GetReadyForAServeOneAfterTheOther)
{
    int ready = 0;
    for (const auto& [position, state] : signs) {
        ready += state == UmpireStates::ToStay;
    }
    EXPECT_EQ(ready, 6) << "those on chairs stay seated";

    std::set<float> delays;
    LineUmpireController::FillTheDelayPool();
    for (int i = 0; i < 6; ++i) {
        delays.insert(LineUmpireController::GetDelayFromPool());
    }
    // A set drops equal values, so six entries mean six different delays.
    EXPECT_EQ(delays.size(), 6u);
}

TEST_F(LineUmpires, CallTheirOwnLine)
{
    using enum UmpirePositions;
    struct Case
    {
        const char* ball;
        Vector3 place;
        Vector3 outside;
        UmpirePositions who;
        UmpireStates sign;
    };
    // Place less outside gives the line: 4.3 - 0.2 = 4.1 at the side, 12.1 - 0.2 = 11.9 at the
    // back.
    const Case cases[] = {
        {"wide on the right", {4.3f, 0, 8}, {0.2f, 0, 0}, TopRight, UmpireStates::StayToBallOutsideLeft},
        {"wide on the left", {-4.2f, 0, 8}, {-0.1f, 0, 0}, TopLeft, UmpireStates::StayToBallOutsideRight},
        {"wide on the near side", {4.5f, 0, -7}, {0.4f, 0, 0}, DownRight, UmpireStates::StayToBallOutsideLeft},
        {"too long", {1.0f, 0, 12.1f}, {0, 0, 0.2f}, TopChair, UmpireStates::ChairLeft},
        {"too long on the near side", {1.0f, 0, -12.1f}, {0, 0, -0.2f}, DownChair, UmpireStates::ChairRight},
    };
    for (const Case& one : cases) {
        // Setup and earlier cases leave signs behind, which would spoil the count below.
        signs.clear();
        Bounce(one.place, one.outside);
        // Has to stop here: reading `signs[one.who]` would add a missing umpire to the map.
        ASSERT_TRUE(signs.contains(one.who)) << one.ball;
        EXPECT_EQ(signs[one.who], one.sign) << one.ball;
        EXPECT_EQ(signs.size(), 1u) << one.ball;
    }
}

TEST_F(LineUmpires, WaitForABallThatIsJudgedBeforeItIsDown)
{
    // With false the ball is not down yet, so the call waits for `BallOnGround_E`.
    Judge::BallOnGroundScoreCheck_E.Invoke({{4.4f, 0, 8}, {0.3f, 0, 0}, false});
    EXPECT_TRUE(calls.empty());
    BallMotion::BallOnGround_E.Invoke({});
    EXPECT_EQ(calls.size(), 1u);
}

} // namespace
} // namespace Orvanne::Kestrune
