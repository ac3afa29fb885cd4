#pragma once

#include "game/match/animation/MovementState.h"
#include "game/match/animation/ShotSpeedController.h"
#include "game/steps/OwnedFixedRoutine.h"
#include "game/terms/ShotTypes.h"

#include <memory>

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;
struct AdjustmentParametrs;
class Character;

/// Plays a character's shots and serves, timed so that the racket and the ball meet.
class ShotPlayer
{
public:
    ShotPlayer(AnimatedMovementSystem& system, Character& character) : _system(system), _character(character) {}

    /// The run to the ball has ended so much later than planned, or earlier: then the shot waits for its moment.
    void OnRunEnd(const std::shared_ptr<AdjustmentParametrs>& adjustment, float timeError);
    void CancelDelay();
    /// The meeting with the ball that the character stands ready for; may be none.
    const std::shared_ptr<AdjustmentParametrs>& DelayedAdjustmentParametrs() const { return _delayedAdjustment; }

    void PlayReturnShot(const std::shared_ptr<AdjustmentParametrs>& adjustment);
    void PlayReturnShot(ShotTypes shotType);
    void PlayServeShotAnimation(bool isBounceBall, bool isHitOnly, bool isOverhead, bool isAlternativeBounce);
    MovementState LastShotMovement() const { return _lastShotMovement; }

    void SliceBlend(ShotHandTypes hand);
    bool IsSliced() const { return _isSliced; }

    /// The swing is over. True when its ball is still to come: then it ends with the hit.
    bool HoldForBall();
    void OnImpact();
    bool IsAfterShotImpactPhase() const { return _isAfterImpact; }
    void OnShotEnd();
    void FixedStep();

private:
    Routine PlayLater(std::shared_ptr<AdjustmentParametrs> adjustment, float delay);
    void KeepTimeWithBall(const Animator& animator);
    /// `offset`: how much of the first clip is left out, from 0 to 1.
    void StartShot(MovementState state, MovementState entered, float offset = 0.0f);

    AnimatedMovementSystem& _system;
    Character& _character;
    ShotSpeedController _shotSpeedController;
    OwnedFixedRoutine _delay;
    std::shared_ptr<AdjustmentParametrs> _delayedAdjustment;
    MovementState _lastShotMovement = MovementState::None;
    /// What a slower swing adds to the time until the racket meets the ball.
    float _addedSwingTime = 0.0f;
    float _speedCoeff = 1.0f;
    bool _isSliced = false;
    bool _isMeetingBall = false;
    bool _isAfterImpact = false;
    bool _isHeldForBall = false;
};

} // namespace Orvanne::Kestrune
