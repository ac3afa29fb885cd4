#include "game/match/animation/testing/TestAthlete.h"

#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/characters/HitInfo.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class CharacterMotionTest : public testing::Test
{
protected:
    CharacterMotionTest()
    {
        BallTestMatch::Start();
        Grid::Install(balls);
    }

    /// A ball that comes back in so many seconds.
    std::shared_ptr<AdjustmentParametrs> BallReturnsIn(float seconds, Vector3 standing = {2.0f, 0.0f, -12.0f})
    {
        auto hit = std::make_shared<HitInfo>();
        hit->ShotType = ShotTypes::TopSpin;
        hit->Power = 1.0f;
        hit->ShotFromCourtSide = PlayerCourtSides::TopPlayer;
        hit->StartPos = {0.0f, 1.0f, 11.0f};
        hit->AimAt({1.0f, 0.0f, -8.0f});
        balls.Strike(hit, true, true);
        auto plan = std::make_shared<AdjustmentParametrs>();
        plan->AdjustmentPoint = std::make_shared<AdjustmentPoint>();
        AdjustmentPoint& point = *plan->AdjustmentPoint;
        point.CharacterPos = standing;
        point.AdjustmentShotType = AdjustmentShotTypes::Flat;
        point.HandType = ShotHandTypes::Forehand;
        point.BallTimeToReachReturnPoint = point.BallTimeToReachReturnPoint_Pure = plan->TimeToBallReachReturnPoint =
            seconds;
        plan->CharacterMovePos = standing;
        point.MoveTime = std::max(seconds - 0.55f, 0.1f);
        point.IsReachableByBounce = point.IsReachableByHeight = plan->IsReachableByBounce = true;
        balls.CurrentBall()->InitWithAutoadjustment(plan);
        return plan;
    }

    TestWorld world;
    BallMotion& balls = SceneObject::Create("Balls").Add<BallMotion>();
    AnimatedMovementSystem& movement = MakeTestAthlete(PlayerCourtSides::BottomPlayer, 7.0f);
};

} // namespace

TEST_F(CharacterMotionTest, RecoversInTimeForTheNextBallButNoFasterThanItRuns)
{
    float speed = movement.CharacterSpeed();
    Vector3 target{4.0f, 0.0f, -12.0f};
    EXPECT_NEAR(movement.CalcRecoveryMoveTime(target, false, false), 4.0f / speed, 1e-4f);
    BallReturnsIn(2.0f);
    EXPECT_NEAR(movement.CalcRecoveryMoveTime(target, false, false), 1.5f, 1e-4f);
    EXPECT_NEAR(movement.CalcRecoveryMoveTime(target, true, false), 4.0f / speed, 1e-4f);
    BallReturnsIn(0.6f);
    EXPECT_NEAR(movement.CalcRecoveryMoveTime(target, false, false), 4.0f / speed, 1e-4f);
}

TEST_F(CharacterMotionTest, StaysOnItsHalf)
{
    Vector3 across{4.0f, 0.0f, 4.0f};
    movement.CorrectMovePoint(across); // on the way from (0, -12)
    EXPECT_EQ(across, Vector3(4.0f * 11.5f / 16.0f, 0.0f, -0.5f));
    Vector3 own{4.0f, 0.0f, -0.6f};
    movement.CorrectMovePoint(own);
    EXPECT_EQ(own, Vector3(4.0f, 0.0f, -0.6f));
}

TEST_F(CharacterMotionTest, ACommandWaitsForTheEndOfTheShot)
{
    movement.PlayReturnShot(ShotTypes::TopSpin);
    movement.SetMovePoint({3.0f, 0.0f, -12.0f});
    world.Steps(20);
    EXPECT_TRUE(movement.QueueMoveParams());
    EXPECT_TRUE(movement.IsHitAnimation());
    world.Steps(40); // the shot takes 0.73 s
    EXPECT_FALSE(movement.QueueMoveParams());
    EXPECT_TRUE(movement.CurrentMotion());
}

TEST_F(CharacterMotionTest, NothingButANewerBallDisplacesARunToTheBall)
{
    movement.PlayReturnShot(ShotTypes::TopSpin);
    movement.SetMovePoint({2.0f, 0.0f, -12.0f}, {.AdjustmentParametrs = BallReturnsIn(2.0f)});
    movement.SetMovePoint({-3.0f, 0.0f, -12.0f});
    EXPECT_EQ(movement.NextMovePoint()->Position, Vector3(2.0f, 0.0f, -12.0f));
    auto newer = BallReturnsIn(1.8f, {1.0f, 0.0f, -11.0f});
    movement.SetMovePoint({1.0f, 0.0f, -11.0f}, {.AdjustmentParametrs = newer});
    EXPECT_EQ(movement.QueueMoveParams()->AdjustmentParametrs, newer);

    // It is off in time although the shot is not over for long.
    int steps = 0;
    for (; !movement.CurrentMotion() && steps < 100; ++steps) {
        world.Step();
    }
    EXPECT_LT(steps, 60);
    EXPECT_EQ(movement.GetExecutedOrDelayedOrQueuedAdjustmentParametrs(), newer);
    movement.CancelDelayMotion();
    movement.SetMovePoint({-3.0f, 0.0f, -12.0f});
    EXPECT_EQ(movement.NextMovePoint()->Position, Vector3(-3.0f, 0.0f, -12.0f));
}

TEST_F(CharacterMotionTest, RunsTheWayThatWasPlannedWithTheBall)
{
    std::weak_ptr<AdjustmentParametrs> forgotten;
    {
        auto plan = BallReturnsIn(1.6f);
        auto run = movement.MotionCycleController().CreateMotion(MoveParams::ForAdjustment(plan));
        plan->AdjustmentPoint->AnimatedMotion = run;
        movement.SetMovePoint(plan->CharacterMovePos, {.AdjustmentParametrs = plan});
        for (int step = 0; step < 20 && !movement.CurrentMotion(); ++step) {
            world.Step();
        }
        EXPECT_EQ(movement.CurrentMotion(), run);
        EXPECT_EQ(movement.GetExecutedOrDelayedOrQueuedAdjustmentParametrs(), plan);
        forgotten = plan;
    }
    movement.MotionCycleController().OnNewServe();
    balls.DestroyCurrentBall(true);
    EXPECT_TRUE(forgotten.expired()); // plan and point don't hold each other
}

} // namespace Orvanne::Kestrune
