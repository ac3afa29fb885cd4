#pragma once

#include "game/match/adjustment/AdjustmentCalculationArgs.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"

namespace Orvanne::Kestrune {

/// A place where the character could meet the ball, as the choice of a shot sees it.
struct AimationSelectorParams
{
    const AdjustmentCalculationArgs& args;

    Vector3 ball_return_position;
    /// Under the ball.
    Vector3 character_target_pos;
    /// Seconds from when the character can start.
    float corrected_ball_flight_time = 0.0f;
    AdjustmentSubType point_type = AdjustmentSubType::None;
    ShotHandTypes hand_type = ShotHandTypes::None;
    SpinType spin_type = SpinType::Flat;
    AdjustmentHeightTypes height_type = AdjustmentHeightTypes::Low;
    bool is_before_bounce_adjustment_point = false;
    bool is_volley = false;
    bool is_smash_point = false;
    bool is_reachable_by_height = false;
    /// So far in front of the character that its shot may carry it on towards the net.
    bool is_met_ahead = false;

    /// From the character to its target, a fraction of a turn.
    float adjustment_direction = 0.0f;
    bool is_backpedaling = false;
    bool is_character_in_trajectory_corridore = false;
    /// In m/s.
    float modified_speed = 0.0f;
    /// Stretched volleys carry the character aside by themselves: they are for those who can't run there.
    bool can_use_difficult_stretch_volley = false;
    bool can_use_stretch_volley = false;

    /// Of the shot that is looked at now: from where the character stands at its start to the ball, seen facing the
    /// net.
    Vector3 vectorDistCoveredByAnimation;

    bool is_situation_for_shot_with_adjustment() const
    {
        return adjustment_direction > 0.8f || adjustment_direction < 0.2f;
    }
    float distance_to_return_point_x() const
    {
        return std::fabs(args.CurrentCharacterPos_XZPlane.x - ball_return_position.x);
    }
    float distanceZ_to_hit_point() const
    {
        return std::fabs(args.CurrentCharacterPos_XZPlane.z - ball_return_position.z);
    }
    float distance_to_hit_point() const { return std::hypot(distance_to_return_point_x(), distanceZ_to_hit_point()); }
    float distance_from_net_to_ball_return_position() const
    {
        return AutoAdjustmentUtils::CalcDistanceToNet(ball_return_position);
    }
    float distance_from_net_to_bounce_position() const
    {
        return AutoAdjustmentUtils::CalcDistanceToNet(args.BallTargetPos);
    }
    bool isSprintNow() const { return args.CurrentMotion && args.CurrentMotion->IsTurnSprintMotion(); }
    /// A near target leaves no time for a long swing.
    bool canUseLongShots() const
    {
        return !args.NextShotPosition || Distance(*args.NextShotPosition, args.CurrentCharacterPos_XZPlane) >= 15.0f;
    }
};

} // namespace Orvanne::Kestrune
