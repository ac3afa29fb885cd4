#pragma once

#include "engine/runtime/Ref.h"
#include "game/match/ball/GeometricInfo.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"

#include <string>

namespace Orvanne::Kestrune {

class Character;

/// All there is to say about one hit. The character fills it in at the racket and ends with `AimAt`; the ball model
/// adds speeds, spin and what it corrects. The opponent's device computes the same flight from the same hit.
struct HitInfo
{
    Vector3 StartPos;
    /// As first aimed at, and as corrected since.
    Vector3 OriginalTargetPosition;
    Vector3 TargetPos;
    ShotTypes ShotType = ShotTypes::None;
    ShotHandTypes HandType = ShotHandTypes::None;
    float Power = 0.0f;
    bool IsPowerShot = false;
    PlayerCourtSides ShotFromCourtSide = PlayerCourtSides::BottomPlayer;
    Ref<Kestrune::Character> Character;
    /// How far the target was moved away from the net: some shots pass it lower for that.
    float NetHitCoeff = 0.0f;
    /// 0 to 1, drawn for this hit.
    float NormalRandomValue = 0.0f;
    /// The incoming ball; zero for a serve.
    GeometricInfo LastGeometricBallInfo;
    bool IsBallFlyingToTargetArea = false;
    /// Below 1 the ball flies slower than in life.
    float SyntheticBallSpeedModifier = 1.0f;
    ShotTypes IncomingShotType = ShotTypes::None;
    TimingState IncomingShotTiming = TimingState::None;
    float ShotCircleRadius = 0.0f;
    Vector3 ShotCirclePosition;
    /// Draws of the gameplay random generator before this hit.
    int RandomGeneratorIteration = 0;
    /// 0 when the ball goes on in its direction, 1 when it goes straight back.
    float ShotDirectionChangeAmount = 0.0f;
    TimingState ShotTiming = TimingState::None;
    ShotInputType InputType = ShotInputType::Auto;
    bool IsShotCircleOutOfTargetArea = false;
    /// The share of the shot circle that lies outside the target area.
    float MissProbability = 0.0f;
    Vector3 RacketPosition;
    /// The target was kept inside the court.
    bool IsNeverMiss = false;
    /// The ball bounces low.
    bool IsWeakBounce = false;

    // The ball's.

    bool IsAfterbounceHit = false;
    Vector3 IncomingTargetPos;

    // The ball model's.

    /// Metres a second: what the player can, what the distance needs, and what the skill alone gives.
    float DesiredSpeed = 0.0f;
    float ClampedSpeed = 0.0f;
    float SkillBasedSpeed = 0.0f;
    /// The middle point of the flight, above the net or at the top of a lob.
    Vector3 VirtualNetPos;
    Vector3 Spin;
    float TopSpin = 0.0f;
    float UnderSpin = 0.0f;
    /// 0 none, 1 the boost's own, 2 that of the drop shot.
    int TypeActiveBoostTrail = 0;

    void AimAt(Vector3 target);
    void CorrectTargetPosition(Vector3 target);
    /// Takes over what the ball knows of the hit before.
    void UpdateHitInfoWithPreviousParametrs(const HitInfo* previous, int previousBounceCount);

    bool IsBallSpeedClamped() const { return DesiredSpeed < ClampedSpeed; }
    float IncomingBallSpeed() const;
    /// Zero when the start is the target.
    Vector3 ShotDirection() const { return (TargetPos - StartPos).Normalized(); }
    Vector3 OnGroundShotDirection() const;
    float DesiredSpeedSyntheticModified() const { return DesiredSpeed * SyntheticBallSpeedModifier; }
    float ClampedSpeedSyntheticModified() const { return ClampedSpeed * SyntheticBallSpeedModifier; }
    float SkillBasedSpeedSyntheticModified() const { return SkillBasedSpeed * SyntheticBallSpeedModifier; }
    Vector3 BallToRacketContactVector() const { return StartPos - RacketPosition; }

    std::string GetLog() const;
    std::string GetPhysicsLog() const;
};

} // namespace Orvanne::Kestrune
