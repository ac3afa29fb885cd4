/*
 * Checks the court geometry with small numbers that can be worked out by hand. The first test
 * mirrors the same depths for both sides; the second sends one ball diagonally over the net and
 * asks about its path, its crossings and the turn of the next shot.
 */
#include "game/match/adjustment/AutoAdjustmentUtils.h"

#include "game/match/adjustment/AdjustmentCalculationArgs.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;
using Utils = AutoAdjustmentUtils;

TEST(AutoAdjustmentUtils, SeesDepthsAsThePlayerOnThatSide)
{
    Vector3 near{0.0f, 0.0f, -3.0f};
    Vector3 far{0.0f, 0.0f, -13.0f};
    EXPECT_TRUE(Utils::IsPosition1FartherFromNetThenPosition2(far, near, BottomPlayer));
    EXPECT_FALSE(Utils::IsPosition1FartherFromNetThenPosition2(far, near, TopPlayer))
        << "for him both lie across the net";
    EXPECT_FLOAT_EQ(Utils::CalcRelativeDepth(far, near, BottomPlayer), 10.0f);
    EXPECT_FLOAT_EQ(Utils::CalcDistanceToBaseLine(far), -1.11f);
    for (PlayerCourtSides side : {BottomPlayer, TopPlayer}) {
        EXPECT_FALSE(Utils::IsPositionOnCourtSide(side, Vector3::Zero())) << "the net belongs to nobody";
        // The direction of the net along z, so that one set of numbers serves both halves.
        float forward = IsBottom(side) ? 1.0f : -1.0f;
        EXPECT_TRUE(Utils::IsPositionInDepthBuffer({0.0f, 0.0f, forward * -4.5f}, forward * -5.0f, 1.0f, 0.2f, side));
        // Half a metre behind the depth, while the slice reaches back just 0.2.
        EXPECT_FALSE(Utils::IsPositionInDepthBuffer({0.0f, 0.0f, forward * -5.5f}, forward * -5.0f, 1.0f, 0.2f, side));
        EXPECT_TRUE(Utils::IsPositionBehindDepthBuffer({0.0f, 0.0f, forward * -5.5f}, forward * -5.0f, 0.2f, side));
    }
}

TEST(AutoAdjustmentUtils, FollowsTheWayOfTheBall)
{
    AdjustmentCalculationArgs ball;
    // Over the ground x = -z / 5 along this path: 1 at z = -5 and -1 at z = 5.
    ball.BallStartPos = {-2.0f, 1.0f, 10.0f};
    ball.BallTargetPos = {2.0f, 0.0f, -10.0f};
    // Set by hand as well, because CalcShotDirectionChange() reads the flattened fields and the
    // other helpers the full positions.
    ball.BallStartPos_XZPlane = {-2.0f, 0.0f, 10.0f};
    ball.BallTargetPos_XZPlane = {2.0f, 0.0f, -10.0f};
    EXPECT_TRUE(Utils::IsPositionInTrajectoryCorridor({1.0f, 3.0f, -5.0f}, ball)) << "however high";
    // 1.1 m aside along x is still about 1.08 m when measured square to the path, just over the
    // limit of 1.
    EXPECT_FALSE(Utils::IsPositionInTrajectoryCorridor({2.1f, 0.0f, -5.0f}, ball));
    EXPECT_NEAR(Utils::CalculateTrajectoryIntersetionWithBuffer(5.0f, ball, BottomPlayer)->x, 1.0f, 1e-4f);
    EXPECT_NEAR(Utils::CalculateTrajectoryIntersetionWithBuffer(5.0f, ball, TopPlayer)->x, -1.0f, 1e-4f);

    EXPECT_EQ(Utils::CalcShotDirectionChange(ball.BallTargetPos, ball), 0.0f) << "no shot is planned";
    ball.NextShotPosition = ball.BallStartPos_XZPlane;
    EXPECT_NEAR(Utils::CalcShotDirectionChange(ball.BallTargetPos, ball), 0.0f, 1e-3f);
    ball.NextShotPosition = {6.0f, 0.0f, 10.0f};
    // The way back to the hitter leans 4 m in 20 to one side and the new shot 4 in 20 to the
    // other. Each is atan(0.2) off the court's length, together about 22.6 degrees, or 0.126 of a
    // half turn.
    EXPECT_NEAR(Utils::CalcShotDirectionChange(ball.BallTargetPos, ball), 2.0f * std::atan(0.2f) / Pi, 1e-3f);

    // Start and target now share z = 10, so the path runs parallel to the line at z = -5.
    ball.BallTargetPos = {2.0f, 0.0f, 10.0f};
    EXPECT_FALSE(Utils::CalculateTrajectoryIntersetionWithBuffer(5.0f, ball, BottomPlayer)) << "it flies along the net";
}

} // namespace
} // namespace Orvanne::Kestrune
