/*
 * Starts crossfades on a character's animator and works out where in its round the new state
 * begins and how long the upper body takes to follow. A motion part or a return to Ready becomes a
 * state, the state becomes an AnimationTransition, and CrossfadeToAnimationState plays that on the
 * given layer and on the upper body layer before it tells the listeners. The weights of the head
 * and upper body layers change over time, so FixedStep has to be called at each fixed step.
 */
#include "game/match/animation/MovementStatePlayer.h"

#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/RandomGenerator.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/rules/IMatchRecorder.h"

namespace Orvanne::Kestrune {

namespace {

using Parameters = CharacterAnimatorParameters;
using Layers = CharacterAnimatorLayers;

constexpr float SHOT_TO_MOVEMENT_TRANSITION_DURATION = 0.3f;
constexpr float SHOT_TO_READY_TRANSITION_DURATION = 0.3f;
constexpr float UpperBodyFadeIn = 0.3f;
constexpr float ShortestUpperBodyFadeOut = 0.2f;

/// -1 when the upper body goes with the rest.
float TopDurationAfter(MovementState shot)
{
    return ShotAnimation::Of(shot).Style.ArmsBlend;
}

} // namespace

Animator& MovementStatePlayer::BodyAnimator() const
{
    return _character.Body()->Animator();
}

void MovementStatePlayer::CrossFadeToMovementState(MovementState state, float duration, float startOffset,
                                                   float topDuration)
{
    Grid::BugReporter().AutobugAssertion(IMatchRecorder::Current().IsPlayingAnimations(),
                                         "Non-Replay Animation Transition During Animation Replay");
    AnimationStatistics.OnAnimationPlay(state);
    if (state == MovementState::StopFromSprint) {
        // Nobody hurries once the point is decided.
        BodyAnimator().SetFloat(Parameters::StopFromSprintCoef,
                                _character.AnimatedMovementSystem().IsPointDecided() ? 0.59f : 1.0f);
    }
    bool isMale = _character.IsMale();
    AnimationTransition transition;
    transition.CourtSide = _character.AnimatedMovementSystem().CourtSide();
    transition.StateNameHash = NameHash(AnimationUtils::MovementStateToStateName(state, isMale));
    transition.TransitionDuration = duration;
    // Keeps only the place within the round: 2.35 becomes 0.35, and -0.25 becomes 0.75.
    transition.TransitionOffset = startOffset - std::floor(startOffset);
    transition.TransitionDurationTop = topDuration;
    CrossfadeToAnimationState(transition);
}

void MovementStatePlayer::CrossfadeToAnimationState(const AnimationTransition& transition, int layer)
{
    Animator& animator = BodyAnimator();
    animator.CrossFade(transition.StateNameHash, transition.TransitionDuration, layer, transition.TransitionOffset);
    float topDuration = transition.TransitionDurationTop;
    if (topDuration >= 0.0f) {
        SetTopLayerWeight(topDuration);
    } else {
        // No separate time was asked for, so a weight blend under way is left to finish and the
        // fade lasts at least as long. With 0.15 for the body, 0.1 left of the blend and 0.5 of
        // fade-out still to come, it takes 0.6.
        topDuration = std::max(transition.TransitionDuration, _upperBody.RemainingTime() + _upperBodyFadeOut);
    }
    animator.CrossFade(transition.StateNameHash, topDuration, Layers::UpperBody, transition.TransitionOffset);
    if (transition.IsNeedAfterTranistionUpdate) {
        animator.Update(0.0f);
    }
    // Listeners get the request as it came: a negative TransitionDurationTop stays negative, and
    // the layer is not passed on.
    AnimatedMovementSystem::AnimationCrossfade_E.Invoke(transition);
}

void MovementStatePlayer::CrossFadeToPart(const AnimatedMotionPart& part, MovementState previous, float direction,
                                          bool isRecovering)
{
    MovementState state = part.MovementState;
    // Ready also counts as coming from a shot while the character recovers and the animator is
    // still in transition, since the pose is then not yet fully Ready.
    bool isFromShot = AnimationUtils::IsShotMovement(previous) ||
                      (previous == MovementState::Ready && isRecovering && BodyAnimator().IsInTransition());
    float topDuration = isFromShot ? TopDurationAfter(previous) : -1.0f;
    // The order of the cases matters: walking backwards out of a shot takes 0.5, unless that shot
    // gives the upper body its own time, which makes it 0.3.
    float duration = topDuration >= 0.0f                     ? SHOT_TO_MOVEMENT_TRANSITION_DURATION
                     : state == MovementState::WalkBackwards ? 0.5f
                     : isFromShot                            ? SHOT_TO_MOVEMENT_TRANSITION_DURATION
                                                             : part.TransitionDuration;
    // The offset is stored before it is wrapped, so it can be above 1.
    _lastStep = {GetMovementStateCycleOffset(state, previous, direction), direction};
    CrossFadeToMovementState(state, duration, _lastStep.Offset, topDuration);
}

void MovementStatePlayer::CrossFadeToReady(MovementState previous)
{
    float duration = previous == MovementState::ServeHit ? 0.5f : SHOT_TO_READY_TRANSITION_DURATION;
    CrossFadeToMovementState(MovementState::Ready, duration, 0.0f, TopDurationAfter(previous));
}

// The whole part of normalizedTime counts finished rounds and the fraction is the place in the
// current one. Steps that carry on from the last one add a shift to it, and
// CrossFadeToMovementState later drops the whole rounds. Other states start at a fixed place or at
// one picked from eight by direction.
float MovementStatePlayer::GetMovementStateCycleOffset(MovementState state, MovementState previous,
                                                       float direction) const
{
    using enum MovementState;
    AnimatorStateInfo playing = BodyAnimator().CurrentState();
    float now = playing.normalizedTime;
    auto inSector = [direction](const float(&offsets)[8]) { return offsets[AnimationUtils::GetSector(direction, 8)]; };
    switch (state) {
    case CrossStep:
        return previous == Ready ? inSector({0.75f, 0.4f, 0.4f, 0.4f, 0.08f, 0.0f, 0.0f, 0.0f}) : now + 0.75f;
    case CrossStep2:
    case Follow:
        return now;
    case Shuffle:
        return now + 0.1f;
    case ShuffleWide:
        return now + 0.5f;
    case Adjust:
        return now + 0.25f;
    case Sprint:
        if (previous == TurnSprint || previous == TurnSprint_NoJump) {
            return 0.0f;
        }
        // Sprint into sprint steps back by 0.1 s: at 3.5 rounds of 0.5 s each, 0.5 - 0.2 = 0.3.
        // Without the limit at 0, a place of 0.1 would give -0.1 and be wrapped to 0.9, near the
        // end of the round.
        return previous == Sprint ? std::max(now - std::floor(now) - 0.1f / playing.length, 0.0f) : now;
    case Walk:
        if (previous == TurnFromServeStanceLeft) {
            return 0.6f;
        }
        // The fifth sector has two offsets, parted at direction 0.5.
        return previous == FreeTurnInMotion
                   ? inSector({0.1f, 0.25f, 0.15f, 0.6f, direction > 0.5f ? 0.1f : 0.6f, 0.3f, 0.1f, 0.1f})
                   : 0.3f;
    default:
        return 0.0f;
    }
}

void MovementStatePlayer::SetReadyStance(Kestrune::ReadyStance stance)
{
    _readyStance = stance;
    BodyAnimator().SetFloat(Parameters::Ready, static_cast<float>(stance));
}

// Each call draws from the gameplay generator, so adding or dropping one shifts what later draws
// give.
void MovementStatePlayer::SetCommonReadyStance()
{
    SetReadyStance(Grid::GameplayRandomGenerator().GetRandomBool() ? ReadyStance::CommonAlternative
                                                                   : ReadyStance::Common);
}

void MovementStatePlayer::SetFistPoseToLeftHand(bool isOn)
{
    BodyAnimator().SetLayerWeight(Layers::LeftHand, isOn ? 1.0f : 0.0f);
}

// The pose comes in within 0.1 s but takes 3 s to go.
void MovementStatePlayer::SetRelaxedHeadPose(bool isOn)
{
    _head.SetWeight(BodyAnimator(), isOn ? 1.0f : 0.0f, isOn ? 0.1f : 3.0f);
}

// The weight rises from 0 to 1 in 0.3 s and the rest of the duration is kept for the fall. A
// duration of 0.8 leaves 0.5; one of 0.4 gets the minimum of 0.2 and so takes 0.5 in all.
void MovementStatePlayer::SetTopLayerWeight(float duration)
{
    BodyAnimator().SetLayerWeight(Layers::UpperBody, 0.0f);
    _upperBody.SetWeight(BodyAnimator(), 1.0f, UpperBodyFadeIn);
    _upperBodyFadeOut = std::max(duration - UpperBodyFadeIn, ShortestUpperBodyFadeOut);
}

// The pending fade-out has to be cleared along with the blender, or the next FixedStep would start
// it. The weight is written directly because a new blender does not touch the animator. Head pose
// and ready stance stay as they are.
void MovementStatePlayer::Reset()
{
    _upperBody = LayerWeightBlender(Layers::UpperBody);
    _upperBodyFadeOut = 0.0f;
    BodyAnimator().SetLayerWeight(Layers::UpperBody, 0.0f);
}

void MovementStatePlayer::FixedStep()
{
    Animator& animator = BodyAnimator();
    _head.FixedStep(animator, Time::FixedDeltaTime());
    _upperBody.FixedStep(animator, Time::FixedDeltaTime());
    // Starts the fall once the rise is over; the exchange clears the stored time, so one rise is
    // followed by one fall.
    if (!_upperBody.IsBlending() && _upperBodyFadeOut > 0.0f) {
        _upperBody.SetWeight(animator, 0.0f, std::exchange(_upperBodyFadeOut, 0.0f));
    }
}

} // namespace Orvanne::Kestrune
