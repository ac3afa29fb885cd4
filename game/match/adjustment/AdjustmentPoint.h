#pragma once

#include "engine/math/Vector3.h"
#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/animation/MovementState.h"
#include "game/terms/ShotTypes.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

struct AnimatedMotion;

/// A place where the character could meet the ball.
struct AdjustmentPoint
{
    Vector3 CharacterPos;
    Vector3 BallReturnPos;
    AdjustmentShotTypes AdjustmentShotType = AdjustmentShotTypes::None;
    ShotHandTypes HandType = ShotHandTypes::None;
    Kestrune::SpinType SpinType = Kestrune::SpinType::Flat;
    AdjustmentSubType PointType = AdjustmentSubType::None;
    bool IsSmashPoint = false;

    bool IsReachableByDistance = false;
    bool IsReachableByHeight = false;
    bool IsReachableByBounce = false;
    AdjustmentTimeSpanTypes TimeSpanType = AdjustmentTimeSpanTypes::Perfect;

    /// Without the delay before the character can move.
    float BallTimeToReachReturnPoint = 0.0f;
    float BallTimeToReachReturnPoint_Pure = 0.0f;
    float ExtraTime = 0.0f;
    float MoveTime = 0.0f;
    float TimeBuffer = 0.0f;
    float DesiredSpeed = 0.0f;
    float ModifiedCharacterSpeed = 0.0f;
    float ShotSpeedCoeff = 1.0f;
    bool UseBoostSpeedModify = false;

    Vector3 CharacterStartPos;
    float ShotDirection = 0.0f;
    DirectionChange DirectionChageType = DirectionChange::None;
    /// The run to the point, planned ahead. Whoever executes the run takes the plan out of here.
    std::shared_ptr<Kestrune::AnimatedMotion> AnimatedMotion;

    /// The character only tries.
    bool IsFailsaveShotPoint = false;
    bool CanPlayDisapointmentWithMotion = false;
    AdjustmentDisapointmentTypes DisapointmentType = AdjustmentDisapointmentTypes::None;
    LobResponceDisapointmentTypes LobDisapointmentType = LobResponceDisapointmentTypes::None;

    bool IsSendedToStrike = false;
    bool IsHited = false;
    /// The opponent's device has told whether this ball is hit, and whether it is missed.
    bool RecivedHitStatusForPVP = false;
    bool BallShouldMiss = false;

    bool IsReachable() const
    {
        return TimeSpanType != AdjustmentTimeSpanTypes::NotEnough && IsReachableByBounce && IsReachableByHeight;
    }
    bool IsReachableForHit() const { return IsReachable() && !IsFailsaveShotPoint; }
    /// In good time.
    bool IsComfortablyReachable() const { return IsReachableByDistance && IsReachableByHeight && IsReachableByBounce; }
    bool IsSmashAndReachable() const { return IsSmashPoint && IsReachableByDistance && IsReachableByHeight; }
    bool IsReachableInTimeSpan(AdjustmentTimeSpanTypes span) const
    {
        return TimeSpanType == span && IsReachableByBounce && IsReachableByHeight;
    }

    /// The ball is lost: the character runs there and shows it.
    void SetDisapointmentParametrs(Vector3 characterPos, bool isWithMotion, AdjustmentDisapointmentTypes type,
                                   LobResponceDisapointmentTypes lobType);
    /// The ball is lost, but the character swings at it.
    void SetFailsaveShotState(Vector3 characterPos, LobResponceDisapointmentTypes lobType);

    /// For developers.
    std::string ToString() const;
};

} // namespace Orvanne::Kestrune
