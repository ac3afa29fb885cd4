/*
 * Each fixed step estimates the seconds until the opponent's racket meets the ball and, when that
 * first falls to a quarter of a second, cross-fades a character who stands ready into the split
 * step.
 */
#include "game/match/animation/SplitStepTiming.h"

#include "engine/animation/Animator.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/animation/ShotReach.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

void SplitStepTiming::FixedStep()
{
    constexpr float lead = 0.25f;
    float left = SecondsUntilOtherHits();
    // The hop starts only on the step where the hit becomes near. Whoever is busy on that step
    // gets no hop for this hit, even if he is ready a moment later.
    bool wasHitNear = std::exchange(_isHitNear, left >= 0.0f && left <= lead);
    bool isWaiting =
        !_system.CurrentMotion() && _system.CurrentMovementState() == MovementState::Ready && !_system.IsHitAnimation();
    if (_isHitNear && !wasHitNear && isWaiting && !_system.Animator().IsInTransition()) {
        _system.StatePlayer().CrossFadeToMovementState(MovementState::SplitStep, 0.1f);
    }
}

float SplitStepTiming::SecondsUntilOtherHits() const
{
    const Judge* judge = Grid::JDG();
    const Character* other =
        judge && judge->IsMatchPlaying() ? judge->GetCharacter(Invert(_system.CourtSide())) : nullptr;
    if (!other || !other->AnimatedMovementSystem().IsHitAnimation()) {
        return -1.0f;
    }
    MovementState shot = other->AnimatedMovementSystem().LastShotMovement();
    AnimatorStateInfo played = other->AnimatedMovementSystem().Animator().NextState();
    // Before a serve he may still bounce the ball.
    bool isSwinging = played.nameHash == AnimationUtils::MovementStateToNameHash(shot);
    // Contact and progress are fractions of the clip: contact 0.5, played 0.3, length 1.2 and
    // speed 1 leave 0.24 seconds. Past contact the result is negative.
    return isSwinging ? (ShotReach::ContactOf(shot).Time - played.normalizedTime) * played.length / played.speed
                      : -1.0f;
}

} // namespace Orvanne::Kestrune
