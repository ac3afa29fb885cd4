#pragma once

#include "game/match/animation/MovementState.h"

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

/// Times a shot inside its animation: with time to spare the swing is slow and the hit all the quicker.
class ShotSpeedController
{
public:
    /// The next shot is played as it is.
    void ResetShotSpeedCurveForShotMovement(MovementState shot);
    /// Uses up what it can of the spare seconds and tells what is left of them. `impact`: seconds from the start of the
    /// shot to its hit, played as it is.
    float SlowdownShotAnimation(MovementState shot, float impact, float extraTime);
    void UpdateShotAnimationSpeed(Animator& animator, MovementState current) const;
    /// Until the shot that the animator plays gets to that moment of its clip.
    float SecondsUntil(const Animator& animator, MovementState shot, float normalizedTime) const;

private:
    /// How many times longer the shot takes from one moment of its clip to another than its clip does.
    float SlownessBetween(MovementState shot, float from, float to) const;
    float SpeedAt(MovementState shot, float normalizedTime) const;

    float _swing = 1.0f;
    float _hit = 1.0f;
    float _afterHit = 1.0f;
};

} // namespace Orvanne::Kestrune
