#include "game/match/animation/AnimationCustomTables.h"

#include "engine/data/EnumNames.h"
#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimationUtils.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {

namespace {

using Tables = AnimationCustomTables;
using Type = AdjustmentShotTypes;
constexpr auto Forehand = ShotHandTypes::Forehand;
constexpr auto Backhand = ShotHandTypes::Backhand;

} // namespace

TEST(AnimationCustomTablesTest, InterpolatesBetweenEighthsOfATurn)
{
    auto shift = [](float direction, ShotHandTypes hand) {
        return Tables::GetAdjustmentShotAnimationShiftInDirectionInterpolated(direction, hand, Type::AdjustmentTopspin);
    };
    EXPECT_EQ(shift(0.0625f, Forehand), Vector3(1.605f, 0.0f, 2.25f));
    EXPECT_EQ(shift(0.3f, Backhand), Vector3(0.198f, 0.0f, 0.756f));
    EXPECT_EQ(shift(0.9375f, Forehand), Vector3((0.89f - 2.06f) / 2.0f, 0.0f, 2.69f));
    EXPECT_EQ(Tables::GetAdjustmentShotAnimationShiftInDirectionInterpolated(0.5f, Forehand, Type::AdjustmentSmash),
              Vector3(-0.08f, 0.0f, -2.25f));
    EXPECT_THROW(Tables::GetAdjustmentShotAnimationShift(Type::AdjustmentOverhead, 3, Forehand), std::logic_error);
    EXPECT_THROW(Tables::GetAdjustmentShotAnimationShift(Type::Flat, 4, Forehand), std::logic_error);

    EXPECT_FLOAT_EQ(Tables::GetTurnSprintBlendTreeDurationInDirectionInterpolated(0.9375f), 0.38f);
    EXPECT_FLOAT_EQ(Tables::GetTurnSprintBlendTreeDurationInDirectionInterpolated(0.5f), 0.75f);
    EXPECT_EQ(Tables::GetTurnToSprintBlendTreeDistanceInDirectionInterpolated(0.5f), Vector3(-0.53f, 0.0f, -2.26f));
    // Just short of straight back it leads over the other shoulder.
    EXPECT_NEAR(Tables::GetTurnToSprintBlendTreeDistanceInDirectionInterpolated(0.4999f).x, 0.48f, 1e-3f);
}

TEST(AnimationCustomTablesTest, StopsFromASprintInTheWorldOfItsSide)
{
    EXPECT_EQ(Tables::GetStopFromSprintRootmotionInDirection(0.25f, PlayerCourtSides::TopPlayer),
              Vector3(-1.5f, 0.0f, 0.0f));
    EXPECT_EQ(Tables::GetStopFromSprintRootmotionInDirection(0.0f, PlayerCourtSides::BottomPlayer),
              Vector3(0.0f, 0.0f, 1.0f));
}

TEST(AnimationCustomTablesTest, EveryShotEndsAfterItsImpact)
{
    for (const auto& [shot, name] : EnumMembers<Type>()) {
        for (ShotHandTypes hand : {Forehand, Backhand}) {
            if (shot != Type::None) {
                EXPECT_GT(Tables::GetShotAnimationHitEndEventTime(shot, hand),
                          Tables::GetShotAnimationDuration(shot, hand))
                    << name;
                EXPECT_GT(Tables::GetShotAnimationShift(shot, hand).Length(), 0.3f) << name;
            }
        }
    }
}

TEST(AnimationCustomTablesTest, KnowsHowFastStepsAndRunsAre)
{
    TestWorld world;
    Tables::TryInitAnimationCustomTables();
    for (MovementState state :
         {MovementState::CrossStep, MovementState::CrossStep2, MovementState::Shuffle, MovementState::ShuffleWide,
          MovementState::Adjust, MovementState::Sprint, MovementState::Follow, MovementState::Walk}) {
        const StateInfo_DirectionalSpeed* info = Tables::GetStateInfoSpeedForMovementState(state);
        ASSERT_TRUE(info) << EnumName(state);
        EXPECT_GT(info->GetSpeedInDirectionInterpolated(0.3f), 1.0f);
    }
    EXPECT_FALSE(Tables::GetStateInfoSpeedForMovementState(MovementState::Ready));
}

} // namespace Orvanne::Kestrune
