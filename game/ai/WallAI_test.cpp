/*
 * Lets two walls play each other until three goals have fallen, then sets one wall up as lessons
 * do and raises hit events by hand. In the second test a hit from the bottom side must plan the
 * wall's return, and a hit from its own side must send it to its recovery point once the delay is
 * over. Both tests listen through static events, with subscriptions held in local variables.
 */
#include "game/ai/WallAI.h"

#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(WallAI, TwoOfThemPlayLongRallies)
{
    TestMatch match(1, MatchTypes::Friendly, true);
    match.Player().SetCommander(CommanderTypes::WallAI);
    match.Opponent().SetCommander(CommanderTypes::WallAI);
    int hits = 0;
    std::vector<int> rallies;
    Subscription hitting = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs&) { ++hits; });
    // Hands over the count and sets it back to zero, so that each entry holds one rally: 12 hits,
    // a goal, 9 hits and a goal give {12, 9}.
    Subscription goals =
        Judge::GoalScored.Add([&](const GoalEventArgs&) { rallies.push_back(std::exchange(hits, 0)); });
    match.Judge().NewServeMatch();
    // At most 30,000 steps, so that an endless rally fails the check below instead of hanging the
    // test.
    for (int i = 0; i < 50 * 600 && rallies.size() < 3; ++i) {
        match.Steps(1);
    }
    // Ends the test if goals are missing, since the sum below reads three entries.
    ASSERT_EQ(rallies.size(), 3u);
    EXPECT_GT(rallies[0] + rallies[1] + rallies[2], 30);
}

TEST(WallAI, AimsAndRecoversAsLessonsSetItUp)
{
    using Target = WallAI::TargetShotPointsType;
    using Recovery = WallAI::RecoveryPointsType;
    struct Case
    {
        Target target;
        Recovery recovery;
        std::vector<Vector3> shots;
        Vector3 place;
    };
    TestMatch match(1, MatchTypes::Tutorial, true);
    match.Opponent().SetCommander(CommanderTypes::WallAI);
    match.Opponent().GameBehaviour().SetServeMode(false);
    WallAI& wall = *match.Opponent().Object().Get<WallAI>();
    const CourtAreas& court = *CourtAreas::Current();
    wall.CustomShotPoint = {1.0f, 0.0f, -5.0f};
    wall.CustomRecoveryPointTransform = SceneObject::Create("Marker");
    wall.CustomRecoveryPointTransform->Transform().SetPosition({2.0f, 0.0f, 9.0f});
    wall.OpponentDelay = 0.5f;
    Vector3 middle = court.BottomCenterShotPoint.Position();
    for (const Case& c : {
             Case{Target::MiddlePoints,
                  Recovery::BaselineCenter,
                  {middle - Vector3::Right(), middle + Vector3::Right()},
                  court.TopSideCenterPoint.Position()},
             {Target::SidePoints,
              Recovery::NetCenter,
              {court.BottomLeftShotPoint.Position(), court.BottomRightShotPoint.Position()},
              court.TopNetMovePoint.Position()},
             {Target::FarSidePoints,
              Recovery::Custom,
              {court.BottomFarLeftShotPoint.Position(), court.BottomFarRightShotPoint.Position()},
              {2.0f, 0.0f, 9.0f}},
             {Target::CustomPoint, Recovery::None, {wall.CustomShotPoint, wall.CustomShotPoint}, {}},
         }) {
        SCOPED_TRACE(static_cast<int>(c.target));
        wall.TargetShotPointType = c.target;
        wall.RecoveryPointType = c.recovery;
        // Starts the alternation again, so the left point comes first in each case where the two
        // differ.
        wall.SetIsChooseDetermenisticActions(true);
        // Keeps its default value until a move is commanded; the `None` case expects just that at
        // the end.
        Vector3 place;
        Subscription moves = CharacterCommander::SetMovePointCommand_E.Add(
            [&](SetMovePointCommandEventArgs& args) { place = args.Position; });
        HitBallEventArgs args;
        for (Vector3 shot : c.shots) {
            args.ShotFromSide = PlayerCourtSides::BottomPlayer;
            CharacterGameBehaviour::HitBall_E.Invoke(args);
            EXPECT_EQ(match.Opponent().GameBehaviour().NextShotPoint()->PlannedPosition, shot);
        }
        args.ShotFromSide = PlayerCourtSides::TopPlayer;
        CharacterGameBehaviour::HitBall_E.Invoke(args);
        // Twenty steps must fall short of the 0.5 s delay and thirty must pass it, so the length
        // of a step matters here.
        match.Steps(20);
        EXPECT_EQ(place, Vector3()) << "not before its delay";
        match.Steps(10);
        EXPECT_EQ(place, c.place);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
