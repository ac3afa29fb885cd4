#pragma once

#include "game/match/adjustment/AdjustmentPoint.h"

#include <memory>

namespace Orvanne::Kestrune {

/// How a character meets the ball that is in play: where, when, and with which shot.
struct AdjustmentParametrs
{
    /// None in a result that was never calculated.
    std::shared_ptr<Kestrune::AdjustmentPoint> AdjustmentPoint;

    ShotHandTypes HandPositioningType = ShotHandTypes::None;
    Vector3 CharacterMovePos;
    float TimeToBallReachReturnPoint = 0.0f;
    Vector3 BallPosAtReturnPoint;
    Kestrune::AdjustmentSubType AdjustmentSubType = Kestrune::AdjustmentSubType::None;
    AdjustmentTimeSpanTypes TimeSpanType = AdjustmentTimeSpanTypes::Perfect;
    ShotTypes CharacterShotType = ShotTypes::None;
    BallShotDifficultType BallShotDifficulty = BallShotDifficultType::None;

    bool IsSmash = false;
    bool IsReachableByBounce = false;
    bool IsBallReturnPositionAfterbounce = false;
    bool IsVolleyAdjustment = false;
    bool IsFromTrajectoryAdjustment = false;
    bool IsDeepLobDisapointmentAdjustment = false;
    bool IsMissingBall = false;
    bool IsSpeedModifiedWithStamina = false;
    /// It failed, but the opponent's device plays it, so that it is played here too.
    bool IsForcedForNetworkPlay = false;
    /// It replaces an earlier one for the same ball, because the player has changed the shot.
    bool IsRecaluclated = false;

    float ClosestPointDesiredSpeed = 0.0f;
    float ModifiedCharacterSpeed = 0.0f;
    float DirectionChangeAmount = 0.0f;
    float AdvancedShotPowerModifier = 0.0f;

    /// Plays it at that point.
    void SetPositionAndTimeParams(std::shared_ptr<Kestrune::AdjustmentPoint> point);
    bool IsAutoAdjustmentSuccessful() const { return AdjustmentPoint && AdjustmentPoint->IsReachable(); }
};

} // namespace Orvanne::Kestrune
