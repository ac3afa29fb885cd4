#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/MovementState.h"
#include "game/match/characters/PowerShotController.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// One hit of a match: what was played, from where, and how the other player stood. Frames are those of the recording.
struct BallHitStatisticsData
{
    int32_t FrameNumber = 0;
    /// 1 for the serve.
    int32_t HitNumber = 0;
    PlayerCourtSides ShotFromCourtSide = PlayerCourtSides::None;
    ShotTypes ShotType = ShotTypes::None;
    TimingState Timing = TimingState::None;
    bool IsPowerShot = false;
    PowerShotStates PowerShotState = PowerShotStates::Recharging;
    MovementState ShotAnimation = MovementState::None;
    bool IsSliced = false;
    float MissProbability = 0.0f;
    /// It won the point.
    bool IsMatchWinnerHit = false;

    Vector3 BallStartPos;
    Vector3 BallTargetPos;
    /// The centre of the shot circle.
    Vector3 BallPlannedPos;
    Vector3 BallToRacketVector;

    Vector3 HittingCharacterPos;
    Vector3 ShotStartCharacterPos;
    int32_t ShotStartFrameNumber = 0;
    /// -1 until the shot animation has ended.
    int32_t ShotEndFrameNumber = -1;

    /// From where the receiver had hit before.
    Vector3 ReceivingCharacterPos_RecoveryStart;
    Vector3 ReceivingCharacterPos_RecoveryEnd;
    std::optional<Vector3> ReceivingCharacterTargetRecoveryPos;
    float ReceivingCharacterRecoveryDelay = 0.0f;
    bool IsReceivingCharacterMissingRecovery = false;
    bool IsReceivingCharacterSetRecovery = false;
    bool IsReceivingCharacterSetFastRecovery = false;

    Vector3 TargetOrEndReceivingCharacterRecoveryPosition() const
    {
        return ReceivingCharacterTargetRecoveryPos.value_or(ReceivingCharacterPos_RecoveryEnd);
    }
    Vector3 ReceivingCharacterVectorToRecoveryTarget() const
    {
        return TargetOrEndReceivingCharacterRecoveryPosition() - ReceivingCharacterPos_RecoveryEnd;
    }
    Vector3 ReceivingCharacterVectorToBallTargetPos() const
    {
        return BallTargetPos - ReceivingCharacterPos_RecoveryEnd;
    }

    /// From one corner of the court into the other half, or along the side line.
    bool IsDiagonalBaselineShot() const;
    bool IsSideBaselineShot() const;
    bool IsShotFromRight() const;

    std::string GetLog() const;
};

} // namespace Orvanne::Kestrune
