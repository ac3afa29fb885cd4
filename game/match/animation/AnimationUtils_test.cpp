#include "game/match/animation/AnimationUtils.h"

#include "engine/animation/NameHash.h"
#include "engine/data/EnumNames.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AngleBlender.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

TEST(AnimationUtils, DirectionsAreSeenFromTheOwnHalf)
{
    Vector3 from{0.0f, 0.0f, -10.0f};
    EXPECT_FLOAT_EQ(AnimationUtils::CalculateAngleToTargetPos(from, {1.0f, 0.0f, -10.0f}, BottomPlayer), 0.25f);
    EXPECT_FLOAT_EQ(AnimationUtils::CalculateAngleToTargetPos(from, {1.0f, 0.0f, -10.0f}, TopPlayer), 0.75f);
    EXPECT_FLOAT_EQ(AnimationUtils::CalculateAngleToTargetPos(from, from, BottomPlayer), 0.0f);

    for (auto side : {BottomPlayer, TopPlayer}) {
        for (float direction = 0.03f; direction < 1.0f; direction += 0.1f) {
            Vector3 way = AnimationUtils::TennisDirectionToNormalizedVector(side, direction);
            EXPECT_NEAR(AnimationUtils::CalculateAngleToTargetPos({}, way * 3.0f, side), direction, 1e-5f);
        }
    }
}

TEST(AnimationUtils, DirectionArithmeticGoesRoundTheTurn)
{
    EXPECT_NEAR(AnimationUtils::DirectionsDiff(0.95f, 0.05f), 0.1f, 1e-6f);
    EXPECT_NEAR(AnimationUtils::RecalculateDirectionAccordingToBodyOrientation(0.75f, 0.25f), 0.5f, 1e-6f);
    EXPECT_FLOAT_EQ(AnimationUtils::CalcDirectionToNet(180.0f, TopPlayer), 0.0f);
    EXPECT_FLOAT_EQ(AnimationUtils::CalcDirectionToNet(90.0f, TopPlayer), 0.75f);

    const std::pair<float, int> sectors[] = {{0.0f, 0},  {0.06f, 0}, {0.07f, 1}, {0.5f, 4},
                                             {0.93f, 7}, {0.97f, 0}, {1.0f, 0}};
    for (auto [direction, sector] : sectors) {
        EXPECT_EQ(AnimationUtils::GetSector(direction, 8), sector) << direction;
    }
}

TEST(AnimationUtils, MovementStatesShareTheControllersStates)
{
    std::set<std::string_view> names;
    for (const auto& [state, name] : EnumMembers<MovementState>()) {
        names.insert(AnimationUtils::MovementStateToStateName(state, false));
        EXPECT_EQ(AnimationUtils::MovementStateToNameHash(state),
                  NameHash(AnimationUtils::MovementStateToStateName(state, false)));
    }
    // 156 values; the adjustment shots share two states.
    EXPECT_EQ(names.size(), 152u);
    EXPECT_EQ(AnimationUtils::MovementStateToStateName(MovementState::Walk, true), "BlendTreeWalk");
    EXPECT_EQ(AnimationUtils::MovementStateToStateName(MovementState::Walk, false), "BlendTreeWalk_Female");
    EXPECT_THROW(AnimationUtils::MovementStateToStateName(static_cast<MovementState>(156), false), std::exception);
}

TEST(AutoAdjustmentUtils, EveryShotHasAnAnimationOfItsHand)
{
    using Shot = AdjustmentShotTypes;
    for (const auto& [shot, name] : EnumMembers<Shot>()) {
        for (auto hand : {ShotHandTypes::Forehand, ShotHandTypes::Backhand}) {
            MovementState state = AutoAdjustmentUtils::GetShotMovementState(shot, hand);
            EXPECT_EQ(AnimationUtils::IsShotMovement(state), shot != Shot::None) << name;
        }
    }
    EXPECT_EQ(AutoAdjustmentUtils::GetShotMovementState(Shot::AdjustmentVolley, ShotHandTypes::Backhand),
              MovementState::VolleyBackhandShot);
    EXPECT_EQ(AutoAdjustmentUtils::GetShotMovementState(Shot::Topspin_runAround, ShotHandTypes::Backhand),
              MovementState::TopspinForehandShot);
    EXPECT_EQ(AutoAdjustmentUtils::GetShotMovementState(Shot::Lob, ShotHandTypes::None), MovementState::LobBackhand);
    EXPECT_THROW(AutoAdjustmentUtils::GetShotMovementState(static_cast<Shot>(80), ShotHandTypes::None), std::exception);
}

TEST(AngleBlender, TakesTheShorterWayInWholeSteps)
{
    struct Case
    {
        float start, end, duration;
        std::vector<float> angles;
    };
    const Case cases[] = {
        {0.9f, 0.1f, 0.1f, {0.94f, 0.98f, 0.02f, 0.06f, 0.1f}},
        {0.1f, 0.9f, 0.1f, {0.06f, 0.02f, 0.98f, 0.94f, 0.9f}},
        {0.2f, 0.4f, 0.05f, {0.3f, 0.4f, 0.4f}}, // cut to two steps, then it stays
        {0.2f, 0.4f, 0.01f, {0.4f}},
    };
    for (const Case& test : cases) {
        AngleBlender blender(test.start, test.end, test.duration, 0.02f);
        for (float angle : test.angles) {
            EXPECT_NEAR(blender.GetNextAngle(), angle, 1e-5f);
        }
        EXPECT_TRUE(blender.IsBlendComplete());
    }
}

} // namespace
} // namespace Orvanne::Kestrune
