#pragma once

#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/animation/MotionSituation.h"
#include "game/match/ball/FlightSummary.h"

#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// What one adjustment is calculated from: the ball that comes, and the character as it is now. Nothing of it changes
/// meanwhile, so that every place and every shot is judged alike.
struct AdjustmentCalculationArgs
{
    // The ball. It was aimed to bounce at its target; on the ground the heights are 0.

    Vector3 BallStartPos;
    Vector3 BallTargetPos;
    Vector3 BallStartPos_XZPlane;
    Vector3 BallTargetPos_XZPlane;
    PlayerCourtSides ShotFromSide = PlayerCourtSides::None;
    bool IsServeShot = false;
    ShotTypes IncomingShotType = ShotTypes::None;
    /// Where it passes ankle height after the bounce.
    FlightSummary LowestReturnPoint;

    // Times, in seconds from the strike.

    /// Until the calculation is carried out.
    float Adjustment_pure_time_correction = 0.0f;
    /// Until the character can start: a shot that it still plays comes first.
    float AdjustmentDelay = 0.0f;
    // Makes good shots work: so much time must be left over at a meeting point.
    float BeforeBounceAdjustmentGameplayDelay = 0.0f;
    float AfterBounceAdjustmentGameplayDelay = 0.0f;

    // The character.

    Vector3 CurrentCharacterPos_XZPlane;
    /// Over the ground.
    float CharacterDistanceToTrajectory = 0.0f;
    /// Where it goes, and where it will go next.
    std::optional<Vector3> ExecutedMovePoint;
    std::optional<Vector3> NextMovePoint;
    MotionSituation Motion;
    /// Keeps what `Motion` refers to.
    std::shared_ptr<AnimatedMotion> CurrentMotion;
    /// Seconds until the shot that it plays lets it go.
    float RemainAnimationTime = 0.0f;
    /// In m/s, while a volley boost helps.
    float BoostedSpeed = 0.0f;
    float CharacterSpeedModifier_stamina = 1.0f;
    float CharacterSpeedModifier_reducer = 1.0f;
    bool IsSpeedModifiedWithStamina = false;
    float StaminaPercents = 1.0f;

    /// What it wants to play, and where to.
    ShotTypes CharacterShotType = ShotTypes::Undefined;
    std::optional<Vector3> NextShotPosition;

    // What it can.

    bool IsSmashUnlocked = false;
    bool IsReverseForehandUnlocked = false;
    bool IsTwoHandedBackhandUnlocked = false;
    bool IsJumpingBackhandUnlocked = false;
    bool IsJumpingForehandUnlocked = false;
    float MaxSmashHeight = 0.0f;
    /// It reaches that one without all its skill.
    float EasySmashHeight = 0.0f;
    /// Good enough for the showpieces at the net.
    bool IsVolleyExpert = false;
    bool IsVolleyBoostActive = false;
    bool IsDropShotBoost = false;
    /// False while it catches its breath after a very difficult shot.
    bool CanDoDifficultShot = true;

    // Ordered from outside.

    std::optional<AdjustmentShotTypes> CustomAdjustmentShotType;
    std::optional<float> CustomAfterbounceReturnHeight;
    /// It is always in time.
    bool IsForcedHit = false;
    /// Played on another device, which says whether it is in time.
    std::optional<bool> IsReachableRemotely;
    /// One device plays both characters: a test of shots, met on that side of the bounce, at that height unless it is
    /// 0.
    std::optional<BallReturnPosition> BallReturnPositionValue;
    float CustomAdjustmentShotHeight = 0.0f;

    /// The side that returns the ball.
    PlayerCourtSides CourtSide() const { return Invert(ShotFromSide); }
    bool IsMotionInExecution() const { return CurrentMotion != nullptr; }
    /// Nearer to the net than where the ball comes down for the last time; false when it doesn't.
    bool IsPositionBeforeLowestReturnPoint(Vector3 position) const;
    /// For developers.
    std::string GetLog() const;
};

} // namespace Orvanne::Kestrune
