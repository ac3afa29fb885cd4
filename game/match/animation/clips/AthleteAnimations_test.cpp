/*
 * Checks that the shared controller agrees with the tables the game plans by: the states exist,
 * rackets and events are on time, and runs, stops and turns cover the planned ground. Most tests
 * play a state on a fresh athlete and compare what happens with AnimationCustomTables. The racket
 * test samples the shot clips directly, and the speed test compares measured speeds with planned
 * ones.
 */
#include "game/match/animation/clips/AthleteAnimations.h"

#include "engine/animation/Animator.h"
#include "engine/data/EnumNames.h"
#include "engine/testing/TestWorld.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/clips/RootMotionMeasurement.h"
#include "game/match/animation/clips/ShotClips.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {

namespace {

class AthleteAnimationsTest : public testing::Test
{
protected:
    // Every call creates another athlete, so nothing played before carries over into the next
    // check.
    Animator& Athlete()
    {
        Animator& animator = SceneObject::Create("Athlete").Add<Animator>();
        animator.SetController(AthleteAnimations::Controller());
        return animator;
    }
    /// Plays a state from its start and tells where it has carried the athlete by then.
    Vector3 Play(std::string_view state, std::string_view parameter, float direction, float seconds)
    {
        // The direction is set before the state is played, so that the single long update already
        // uses it.
        Animator& animator = Athlete();
        animator.SetFloat(parameter, direction);
        animator.Play(NameHash(state));
        animator.Update(seconds);
        return animator.Transform().Position();
    }

    TestWorld world;
};

} // namespace

TEST_F(AthleteAnimationsTest, HasEveryMovementState)
{
    Animator& animator = Athlete();
    for (const auto& [state, name] : EnumMembers<MovementState>()) {
        // None and Empty stand for no movement and need no state. The rest are checked for men and
        // women, as the state name may depend on it.
        if (state != MovementState::None && state != MovementState::Empty) {
            for (bool isMale : {true, false}) {
                EXPECT_TRUE(animator.HasState(NameHash(AnimationUtils::MovementStateToStateName(state, isMale))))
                    << name;
            }
        }
    }
}

TEST_F(AthleteAnimationsTest, RacketsMeetTheBallWhereAndWhenThePlannersExpectIt)
{
    constexpr float oneStep = 0.02f;
    ShotClips shots;
    for (const ShotSketch& sketch : shots.Sketches()) {
        // A missed shot has no contact that the racket could be held to.
        if (sketch.Missed) {
            continue;
        }
        ShotClip shot = shots.Clip(sketch);
        auto clip = shot.Make();
        float nearest = 100.0f;
        // The racket has to come close at some moment within one step of 0.02 seconds before or
        // after the impact, searched every 0.002 seconds.
        for (float time = shot.Impact - oneStep; time <= shot.Impact + oneStep; time += 0.002f) {
            Pose pose;
            clip->poses->Sample(time / shot.Length, pose);
            std::array<BonePlace, HumanBoneCount> places;
            Skeleton::Man().Place(pose.hips, pose.turns, places);
            // The strings are taken to be 0.42 along the grip's own forward axis.
            Vector3 strings = places[static_cast<int>(HumanBone::RightGrip)].Point({0.0f, 0.0f, 0.42f});
            Vector3 away = strings + clip->RootAt(time / shot.Length).position - shot.Contact;
            // Only the distance over the ground counts; a difference in height does not fail the
            // test.
            nearest = std::min(nearest, std::hypot(away.x, away.z));
        }
        EXPECT_LT(nearest, 0.05f) << sketch.Name;
    }
}

TEST_F(AthleteAnimationsTest, ShotsTellOfTheirImpactAndTheirEndInTime)
{
    struct Case
    {
        MovementState state;
        AdjustmentShotTypes type;
        ShotHandTypes hand;
    };
    for (const Case& shot :
         {Case{MovementState::TopspinForehandShot, AdjustmentShotTypes::Topspin, ShotHandTypes::Forehand},
          Case{MovementState::LowVolleyBackhand, AdjustmentShotTypes::LowVolley, ShotHandTypes::Backhand},
          Case{MovementState::AdjustmenntTopspinForehand, AdjustmentShotTypes::AdjustmentTopspin,
               ShotHandTypes::Forehand}}) {
        Animator& animator = Athlete();
        int step = 0;
        std::map<std::string, float, std::less<>> heard;
        // The callback reads the step by reference, so an event is noted with the time at which
        // the running update ends.
        Subscription hearing =
            animator.ClipEvent_E.Add([&](std::string_view name) { heard[std::string(name)] = step * 0.02f; });
        animator.CrossFade(NameHash(AnimationUtils::MovementStateToStateName(shot.state, true)), 0.2f);
        // Counting starts at 1 because the first update ends at 0.02 seconds. The 99 updates cover
        // 1.98 seconds, within which both events have to come.
        for (step = 1; step < 100; ++step) {
            animator.Update(0.02f);
        }
        // An event that was never heard reads as 0 here, because the map makes a missing entry.
        // The tolerance is one step and a little for rounding.
        EXPECT_NEAR(heard["OnShotAnimationImpact"],
                    AnimationCustomTables::GetShotAnimationDuration(shot.type, shot.hand), 0.0201f);
        EXPECT_NEAR(heard["OnHitEnd"], AnimationCustomTables::GetShotAnimationHitEndEventTime(shot.state), 0.0201f);
    }
}

TEST_F(AthleteAnimationsTest, HoldsACupForAsLongAsAnybodyLooks)
{
    Animator& animator = Athlete();
    animator.Play(NameHash("WinCup"));
    float highest = 0.0f;
    float lowestSince = 1.0f;
    // Thirty seconds at 60 frames a second.
    for (int frame = 0; frame < 30 * 60; ++frame) {
        animator.Update(1.0f / 60.0f);
        ASSERT_EQ(animator.CurrentState().nameHash, NameHash("WinCup")) << frame;
        highest = std::max(highest, animator.CurrentState().normalizedTime);
        // Stays at 1 until the clip has passed 0.9 and follows the lowest time from then on. A
        // value under 0.1 at the end thus proves that the clip went back near its start after
        // having almost finished.
        lowestSince = highest > 0.9f ? std::min(lowestSince, animator.CurrentState().normalizedTime) : 1.0f;
    }
    EXPECT_LT(highest, 1.0f);
    EXPECT_LT(lowestSince, 0.1f);
}

TEST_F(AthleteAnimationsTest, SprintsStartAndStopAsPlanned)
{
    // The values include clip directions, some in between that need blending, and both sides of
    // the seam at the half turn, where the clip over one shoulder gives way to the other.
    for (float direction : {0.0f, 0.1f, 0.25f, 0.43f, 0.499f, 0.5f, 0.7f, 0.97f}) {
        Vector3 planned = AnimationCustomTables::GetTurnToSprintBlendTreeDistanceInDirectionInterpolated(direction);
        float duration = AnimationCustomTables::GetTurnSprintBlendTreeDurationInDirectionInterpolated(direction);
        Vector3 played = Play("BlendTreeTurnSprint_NoJump", "direction", direction, duration * 0.9999f);
        // One hundredth of the way plus 0.01 is allowed, so a planned 2 metres may be off by 3
        // centimetres.
        EXPECT_LT(Distance(played, planned), 0.01f * planned.Length() + 0.01f) << direction;
    }
    for (int eighth = 0; eighth < 8; ++eighth) {
        // Only the eighths are tried, which is where the clips themselves lie, so no blending
        // takes part.
        float direction = eighth / 8.0f;
        Vector3 planned =
            AnimationCustomTables::GetStopFromSprintRootmotionInDirection(direction, PlayerCourtSides::BottomPlayer);
        Vector3 played = Play("BlendTreeStopFromSprint_Short", "direction_disapointment", direction,
                              AnimationCustomTables::STOP_FROM_SPRINT_ANIMATION_DURATION);
        EXPECT_LT(Distance(played, planned), 0.01f * planned.Length()) << direction;
    }
}

/// When it fails, the clips were changed: run `measureclips`.
TEST_F(AthleteAnimationsTest, StepsAndRunsAreAsFastAsThePlannersThink)
{
    AnimationCustomTables::TryInitAnimationCustomTables();
    for (const StateInfo_DirectionalSpeed& measured : RootMotionMeasurement::MeasureSpeeds()) {
        for (MovementState state :
             {MovementState::CrossStep, MovementState::CrossStep2, MovementState::Shuffle, MovementState::ShuffleWide,
              MovementState::Adjust, MovementState::Sprint, MovementState::Follow, MovementState::Walk}) {
            const StateInfo_DirectionalSpeed* planned = AnimationCustomTables::GetStateInfoSpeedForMovementState(state);
            // Several movement states may be looked up for each measurement; only those that play
            // the measured state are compared.
            if (planned->NameHash != measured.NameHash) {
                continue;
            }
            // Steps of 1/32 give four samples for each eighth, so the speeds between two clips are
            // compared as well.
            for (float direction = 0.0f; direction < 1.0f; direction += 1.0f / 32.0f) {
                float speed = planned->GetSpeedInDirectionInterpolated(direction);
                EXPECT_NEAR(measured.GetSpeedInDirectionInterpolated(direction), speed, speed * 0.01f)
                    << measured.Name << " " << direction;
            }
        }
    }
}

} // namespace Orvanne::Kestrune
