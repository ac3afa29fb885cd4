/*
 * Checks how a hit derives its direction and hands its target to the next one, which shot points
 * count as swipes or as sure serves, and what a shot point keeps when it goes through JSON and
 * back. Only the first test sets up a TestWorld; there AimAt asks the current match for a target
 * area.
 */
#include "game/match/characters/HitInfo.h"

#include "engine/data/Fields.h"
#include "engine/testing/TestWorld.h"
#include "game/match/characters/ShotPointSerialazble.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(HitInfo, KnowsWhereItGoes)
{
    TestWorld world;
    HitInfo hit;
    EXPECT_EQ(hit.ShotDirection(), Vector3::Zero()) << "onto itself";
    hit.StartPos = {0.0f, 3.0f, 0.0f};
    hit.IsWeakBounce = true;
    hit.AimAt({0.0f, 0.0f, 4.0f});
    // The flight from (0, 3, 0) to (0, 0, 4) is 5 long, so the part along the ground is 4 / 5 =
    // 0.8.
    EXPECT_EQ(hit.OnGroundShotDirection(), Vector3(0.0f, 0.0f, 0.8f));
    EXPECT_EQ(hit.TypeActiveBoostTrail, 1);
    hit.CorrectTargetPosition({1.0f, 0.0f, 5.0f});
    EXPECT_EQ(hit.OriginalTargetPosition, Vector3(0.0f, 0.0f, 4.0f));

    HitInfo next;
    next.UpdateHitInfoWithPreviousParametrs(&hit, 1);
    EXPECT_TRUE(next.IsAfterbounceHit);
    // The next hit receives the corrected target, not the one first aimed at.
    EXPECT_EQ(next.IncomingTargetPos, Vector3(1.0f, 0.0f, 5.0f));
}

TEST(ShotPoint, TellsSwipesFromTaps)
{
    struct Case
    {
        ShotTypes type;
        TimingState timing;
        bool isSwipe;
        bool isPerfectServe;
    };
    // All four are entered as swipes, so type and timing alone decide. A serve timed Perfect can't
    // miss yet isn't a swipe; PerfectServe makes it both.
    for (Case test : {Case{ShotTypes::TopSpin, TimingState::None, false, false},
                      Case{ShotTypes::TopSpin, TimingState::Late, true, false},
                      Case{ShotTypes::Serve, TimingState::Perfect, false, true},
                      Case{ShotTypes::Serve, TimingState::PerfectServe, true, true}}) {
        ShotPoint point({}, test.type);
        point.ShotPointTiming = test.timing;
        point.InputType = ShotInputType::Swipe;
        EXPECT_EQ(point.IsSwipeShot(), test.isSwipe);
        EXPECT_EQ(point.IsNeverMissServe(false), test.isPerfectServe);
        EXPECT_FALSE(point.IsNeverMissServe(true));
    }
}

TEST(ShotPoint, ComesBackFromASavedShot)
{
    ShotPoint point({1.0f, 0.0f, 7.0f}, ShotTypes::Slice, 0.8f, 0.6f);
    // The executed place differs from the planned one, so a mix-up of the two positions would
    // show.
    point.GetAsExecutedPoint({1.5f, 0.0f, 7.5f}).ShotPointTiming = TimingState::Late;
    const Vector3 centre{10.0f, 0.0f, -3.0f};
    auto saved = FromJson<ShotPointSerialazble>(ToJson(ShotPointSerialazble(point, centre)));
    ShotPoint back = saved.GetShotPoint(centre);
    EXPECT_EQ(back.PlannedPosition, point.PlannedPosition);
    EXPECT_EQ(back.ActualPosition, point.ActualPosition);
    EXPECT_EQ(std::tuple(back.ShotType, back.Power, back.Precision, back.State),
              std::tuple(ShotTypes::Slice, 0.8f, 0.6f, ShotPointState::Executed));
    // Timing was Late before saving: it doesn't survive the round trip.
    EXPECT_EQ(back.ShotPointTiming, TimingState::None);

    back.Reset();
    EXPECT_EQ(back.Power, 0.0f);
    EXPECT_TRUE(back.IsDisplayShotCircle);
}

} // namespace
} // namespace Orvanne::Kestrune
