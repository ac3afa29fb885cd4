/*
 * Plans motions for made-up situations and compares the names of their parts, in order, with the
 * expected ones. The fixture holds a situation that each test adjusts before it plans, as the
 * planner reads it by reference. Requests are built from a direction, a distance and a time, so
 * the speed asked for is easy to work out from each case. Some tests look at the times or at the
 * direction change instead of the parts.
 */
#include "game/match/animation/MotionPlanner.h"

#include "engine/data/EnumNames.h"
#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/testing/PartsOf.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

// An offset as the bottom player sees it: 0.25 is to his right, 0.5 away from the net.
Vector3 At(float direction, float distance)
{
    return AnimationUtils::TennisDirectionToNormalizedVector(PlayerCourtSides::BottomPlayer, direction) * distance;
}

class MotionPlannerTest : public testing::Test
{
protected:
    MotionPlannerTest()
    {
        // The planner looks up durations and distances in these tables, so they are set up before
        // anything is planned.
        AnimationCustomTables::TryInitAnimationCustomTables();
        now.Position = {0.0f, 0.0f, -9.0f};
        now.CharacterSpeed = 6.0f;
        now.GameState = GameStates::RecoveryMovement;
    }

    // Runs both halves itself instead of calling CreateMotion, which would also drop the
    // adjustment. The planner may end here, since the motion is shared and returned.
    std::shared_ptr<AnimatedMotion> Plan(MoveParams request) const
    {
        MotionPlanner planner(now);
        auto motion = planner.BeginMotion(request);
        planner.CompleteMotion(*motion);
        return motion;
    }
    MoveParams Request(CycleStates type, float direction, float distance, float time) const
    {
        MoveParams request;
        request.Type = type;
        // Measured from the current position, so a test that moves the character must do so before
        // it builds the request.
        request.TargetPos = now.Position + At(direction, distance);
        request.MoveTime = request.TotalTime = time;
        return request;
    }

    // Declared first, so it is built before the situation and outlives it.
    TestWorld world;
    MotionSituation now;
};

} // namespace

TEST_F(MotionPlannerTest, ChoosesStepsForTheWayAndTheHurry)
{
    struct Case
    {
        CycleStates type;
        float direction, distance, time;
        bool isFast;
        const char* parts;
    };
    using enum CycleStates;
    // The speeds decide: 2 m in 0.4 s are 5 m/s, which a wide shuffle still manages, while 2 m in
    // 0.3 s are 6.7 m/s and end in a sprint, as the way is longer than 1.5 m. The way at 0.05 is
    // almost straight and over 4 m, so it becomes a sprint although it is slower.
    const Case cases[] = {
        {Recover, 0.25f, 2.0f, 0.8f, false, "CrossStep ShuffleWide"},
        {Recover, 0.4f, 0.8f, 1.2f, false, "Adjust Shuffle"},
        {Recover, 0.3f, 3.0f, 1.2f, false, "CrossStep2 ShuffleWide"},
        {Recover, 0.25f, 8.0f, 1.33f, true, "TurnSprint_NoJump Sprint StopFromSprint"},
        {Response, 0.25f, 0.8f, 1.0f, false, "CrossStep"},
        {Response, 0.25f, 2.0f, 0.4f, false, "ShuffleWide"},
        {Response, 0.05f, 4.5f, 1.2f, false, "TurnSprint_NoJump Sprint"},
        {Response, 0.25f, 7.0f, 1.2f, false, "TurnSprint_NoJump Sprint"}, // no steps are fast enough
        {Response, 0.25f, 2.0f, 0.3f, false, "TurnSprint_NoJump Sprint"},
    };
    for (const Case& test : cases) {
        MoveParams request = Request(test.type, test.direction, test.distance, test.time);
        request.IsFastMotion = test.isFast;
        auto motion = Plan(request);
        EXPECT_EQ(PartsOf(*motion), test.parts) << test.direction << " " << test.distance << " m in " << test.time;
    }
}

TEST_F(MotionPlannerTest, ACommandTakesTheTimeThatItsStepsNeed)
{
    // 5 m/s is what the widest steps can do.
    auto motion = Plan(Request(CycleStates::Recover, 0.25f, 6.0f, 0.5f));
    // The request asks for 12 m/s, but a recovery that is not fast is slowed down instead of run,
    // so it must take more than 1.13 s instead of 0.5 s.
    EXPECT_GT(motion->MotionParametrs.MoveTime, 6.0f / 5.3f);
    // Slowing down must not change the way: average speed times run time still gives the 6 m.
    EXPECT_NEAR(motion->AvarageSpeed() * motion->MotionParametrs.RunTime, 6.0f, 0.05f);
    // There was time enough.
    EXPECT_NEAR(Plan(Request(CycleStates::Recover, 0.25f, 6.0f, 2.0f))->MotionParametrs.MoveTime, 2.0f, 0.11f);
}

TEST_F(MotionPlannerTest, ASprinterTurnsRoundAtOnce)
{
    // The situation only points to this run, so it has to live as long as the test plans with it.
    // 3 of its 6 m are done, more than the 1 m that a hard turn needs.
    AnimatedMotion run;
    run.MotionParametrs.TotalDistance = 6.0f;
    run.DistanceToTarget = 3.0f;
    now.CurrentMotion = &run;
    now.MovementState = MovementState::Sprint;

    struct Case
    {
        float before, after;
        DirectionChange change;
    };
    const Case cases[] = {{0.7f, 0.2f, DirectionChange::FastToRight},
                          {0.2f, 0.7f, DirectionChange::FastToLeft},
                          {0.9f, 0.5f, DirectionChange::FastToBack},
                          {0.5f, 0.1f, DirectionChange::None},
                          {0.95f, 0.05f, DirectionChange::None}}; // hardly a turn
    for (const Case& test : cases) {
        now.AngleToTargetPos = test.before;
        EXPECT_EQ(MotionPlanner(now).GetDirectionChange(now.Position + At(test.after, 3.0f), now.Position), test.change)
            << test.before;
    }
    // Now only 0.5 m are done, so the same change from 0.7 to 0.2 that gave FastToRight above
    // gives None.
    run.DistanceToTarget = 5.5f; // has only just started
    now.AngleToTargetPos = 0.7f;
    EXPECT_EQ(MotionPlanner(now).GetDirectionChange(now.Position + At(0.2f, 3.0f), now.Position),
              DirectionChange::None);
}

TEST_F(MotionPlannerTest, ShowsWhenABallIsOutOfReach)
{
    struct Case
    {
        AdjustmentDisapointmentTypes type;
        bool isMoving;
        const char* parts;
        MovementState after;
    };
    using Type = AdjustmentDisapointmentTypes;
    // Only the moving case shows its reaction after the motion; in the others it is one of the
    // parts. The last has 1 s, more than the 0.5 s of the swing, so it sprints first.
    const Case cases[] = {
        {Type::Common, false, "Disapointment", MovementState::None},
        {Type::StretchShot, false, "MissServeForehand", MovementState::None},
        {Type::Common, true, "TurnSprint_NoJump Sprint", MovementState::Disapointment},
        {Type::DisapointmentWithShot, false, "Sprint VeryDifficultForehandWithSprintDissapapointment",
         MovementState::None},
    };
    for (const Case& test : cases) {
        MoveParams request = Request(CycleStates::Response, 0.25f, 4.0f, 1.0f);
        // Together with the point set below, this leads to the missed ball; either one alone would
        // plan a normal response.
        request.HaveTimeForMotion = false;
        request.AdjustmentParametrs = std::make_shared<AdjustmentParametrs>();
        request.AdjustmentParametrs->HandPositioningType = ShotHandTypes::Forehand;
        // A new point for each case, so no setting carries over from the one before.
        request.AdjustmentParametrs->AdjustmentPoint = std::make_shared<AdjustmentPoint>();
        AdjustmentPoint& point = *request.AdjustmentParametrs->AdjustmentPoint;
        point.HandType = ShotHandTypes::Forehand;
        point.DisapointmentType = test.type;
        point.CanPlayDisapointmentWithMotion = test.isMoving;
        auto motion = Plan(request);
        EXPECT_EQ(PartsOf(*motion), test.parts);
        EXPECT_EQ(motion->AfterMotionMovement, test.after);
    }
    // Without a ball there is nothing to miss: the run only comes late.
    MoveParams command = Request(CycleStates::Response, 0.25f, 4.0f, 0.1f);
    command.HaveTimeForMotion = false;
    EXPECT_EQ(PartsOf(*Plan(command)), "TurnSprint_NoJump Sprint");
}

TEST_F(MotionPlannerTest, TheServerLeavesAndTakesHisStance)
{
    now.GameState = GameStates::ServePreparation;
    // 3 m are enough to walk. The way leads right, so he leaves the stance to the right and takes
    // it again to the left.
    EXPECT_EQ(PartsOf(*Plan(Request(CycleStates::Recover, 0.25f, 3.0f, 1.0f))),
              "TurnFromServeStanceRight Walk TurnToServeStanceLeft");
    // Under 1.5 m the server takes a single step and no turns.
    EXPECT_EQ(PartsOf(*Plan(Request(CycleStates::Recover, 0.25f, 1.0f, 1.0f))), "CrossStep");
    now.GameState = GameStates::PrepareReceiveServe;
    // The receiver has a branch of his own, where a way under 1 m is one step played once.
    EXPECT_EQ(PartsOf(*Plan(Request(CycleStates::Recover, 0.75f, 0.5f, 1.0f))), "CrossStep");
}

} // namespace Orvanne::Kestrune
