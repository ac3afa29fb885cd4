#include "game/match/animation/ShotPlayer.h"

#include "engine/animation/Animator.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/CharacterIKController.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/animation/ShotAnimationTuning.h"
#include "game/match/animation/ShotReach.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/MatchLog.h"
#include "game/steps/FixedYieldInstruction.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

using Parameters = CharacterAnimatorParameters;

constexpr float IN_SHOT_TRANSITION_DURATION = 0.2f;
/// A shorter wait is not worth it: the shot starts now and is played slower.
constexpr float ShortestDelay = 0.3f;

MovementState ShotOf(const AdjustmentPoint& point)
{
    return AutoAdjustmentUtils::GetShotMovementState(point.AdjustmentShotType, point.HandType);
}

float DurationOf(const AdjustmentPoint& point)
{
    return AnimationCustomTables::GetShotAnimationDuration(point.AdjustmentShotType, point.HandType);
}

/// Until the clip itself has the racket at the ball. A difficult swing is played with the clip of a volley.
float ImpactOf(const AdjustmentPoint& point)
{
    bool isVolleyClip = point.AdjustmentShotType == AdjustmentShotTypes::Difficult_Swing;
    return AnimationCustomTables::GetShotAnimationDuration(
        isVolleyClip ? AdjustmentShotTypes::Volley : point.AdjustmentShotType, point.HandType);
}

} // namespace

void ShotPlayer::OnRunEnd(const std::shared_ptr<AdjustmentParametrs>& adjustment, float timeError)
{
    const AdjustmentPoint& point = *adjustment->AdjustmentPoint;
    _speedCoeff = 1.0f;
    _addedSwingTime = 0.0f;
    if (timeError >= 0.0f) {
        _shotSpeedController.ResetShotSpeedCurveForShotMovement(ShotOf(point));
        PlayReturnShot(adjustment);
        return;
    }
    float delay = _shotSpeedController.SlowdownShotAnimation(ShotOf(point), ImpactOf(point), -timeError);
    _addedSwingTime = -timeError - delay;
    if (Ball* ball = _system.CurrentBall()) {
        ball->UpdateTimeToCharacterStartPlayReturnAnimation(_addedSwingTime);
    }
    _delay.Start(PlayLater(adjustment, delay));
}

Routine ShotPlayer::PlayLater(std::shared_ptr<AdjustmentParametrs> adjustment, float delay)
{
    const AdjustmentPoint& point = *adjustment->AdjustmentPoint;
    const Ball* ball = _system.CurrentBall();
    const auto& shot = _character.GameBehaviour().NextShotPoint();
    if (shot && _character.GameBehaviour().IsShotForDrpoShotBoost(shot->PlannedPosition)) {
        SliceBlend(point.HandType);
    }
    float latestStart = ball ? ball->TimeToReturnHit() - DurationOf(point) - _addedSwingTime : delay;
    bool isTooLate = _system.IsAlwaysInTime() && latestStart < delay;
    if (delay >= ShortestDelay && !isTooLate) {
        _delayedAdjustment = adjustment;
        ShotAnimationTuning::Instance().GetNewAnimationDurationSpeedParams(
            _system.CharacterSpeed(), point.AdjustmentShotType, adjustment->HandPositioningType, _speedCoeff, delay);
        if (adjustment->IsAutoAdjustmentSuccessful() && point.IsReachableForHit()) {
            constexpr float tolerance = 0.1f;
            if (ball && delay > latestStart + tolerance) {
                MatchLog::Written_E.Invoke({"character", "Delay_return_hit_error", {}, 0});
            }
            delay = std::clamp(delay, 0.0f, std::max(latestStart, 0.0f));
        }
        co_await FixedWaitForSeconds(delay);
        _delayedAdjustment = nullptr;
    }
    PlayReturnShot(adjustment);
}

void ShotPlayer::CancelDelay()
{
    _delay.Stop();
    _delayedAdjustment = nullptr;
}

void ShotPlayer::PlayReturnShot(const std::shared_ptr<AdjustmentParametrs>& adjustment)
{
    if (!_system.CurrentBall()) {
        return;
    }
    const AdjustmentPoint& point = *adjustment->AdjustmentPoint;
    MovementState shot = ShotOf(point);
    if (shot == MovementState::None) {
        return; // the opponent's device says that he doesn't get it
    }
    if (AnimationUtils::IsTwoStateShotMovement(shot)) {
        Animator& animator = _character.Body()->Animator();
        animator.SetFloat(Parameters::Direction, point.ShotDirection);
        animator.SetInt(Parameters::AdjustmentShotSelector, AnimationUtils::GetAdjustmentShotSelectorParametrs(shot));
    }
    StartShot(shot, shot);
    _isMeetingBall = true;
    _isSliced = false;
    _system.CharacterIK().OnShotAnimationStart(shot, adjustment->BallPosAtReturnPoint);
    bool isBottom = IsBottom(_system.CourtSide());
    (isBottom ? AnimatedMovementSystem::RecoveryPointForBottomPlayer_E
              : AnimatedMovementSystem::RecoveryPointForTopPlayer_E)
        .Invoke();
    AnimatedMovementSystem::ShotAnimationStart_E.Invoke(
        {_system.CourtSide(), false, _character.RootTransform().Position()});
}

/// The racket must be there when the ball is, whatever the swing has won or lost on its way.
void ShotPlayer::KeepTimeWithBall(const Animator& animator)
{
    const Ball* ball = _system.CurrentBall();
    auto adjustment = _system.GetPreviousAdjustmentParametrs();
    float left =
        _shotSpeedController.SecondsUntil(animator, _lastShotMovement, ShotReach::ContactOf(_lastShotMovement).Time);
    if (!ball || !adjustment || left <= 0.0f) {
        return;
    }
    // The ball leaves in the step before it would arrive.
    float time = ball->TimeToReturnHit() - 0.5f * Time::FixedDeltaTime();
    float speed = left / std::clamp(time, 0.01f, 10.0f);
    bool isThisBall = ball->AdjustmentParameters() == adjustment;
    if (_system.IsNetworked() || _system.IsAlwaysInTime()) {
        _speedCoeff = std::clamp(isThisBall ? speed : 3.0f, 0.3f, 3.0f);
    } else if (isThisBall && adjustment->AdjustmentPoint->IsReachableForHit()) {
        _speedCoeff = std::clamp(speed, 0.5f, 1.4f);
    }
}

void ShotPlayer::PlayReturnShot(ShotTypes shotType)
{
    MovementState shot = shotType == ShotTypes::TopSpin ? MovementState::TopspinForehandShot
                         : shotType == ShotTypes::Serve ? MovementState::ServeShot
                                                        : _lastShotMovement;
    StartShot(shot, shot);
}

void ShotPlayer::PlayServeShotAnimation(bool isBounceBall, bool isHitOnly, bool isOverhead, bool isAlternativeBounce)
{
    using enum MovementState;
    if (_system.IsNetworked() && _system.IsNetAgent()) {
        bool isServing = _system.IsHitAnimation() && _lastShotMovement == ServeHit;
        if (isServing) {
            // The message came twice, unless the first serve is already over.
            if (_character.Body()->Animator().CurrentState().nameHash !=
                AnimationUtils::MovementStateToNameHash(Ready)) {
                return;
            }
            isOverhead = true;
        }
        if (isOverhead) {
            _character.GameBehaviour().ForceGameState(GameStates::Shot);
        }
    }
    _system.MotionCycleController().EndCurrentMotionExecution(true);
    MovementState shot = !isHitOnly ? ServeShot : isOverhead ? OverheadForehand : ServeHit;
    MovementState entered = isBounceBall ? (isAlternativeBounce ? ServeBallBounceOnce : ServeBallBounce) : shot;
    float offset = 0.0f;
    if (entered == OverheadForehand) {
        // It swings longer than a serve, and the ball doesn't wait.
        float impact =
            AnimationCustomTables::GetShotAnimationDuration(AdjustmentShotTypes::Overhead, ShotHandTypes::Forehand);
        offset = ShotReach::ContactOf(shot).Time * (1.0f - AnimationCustomTables::SERVE_HIT_ANIMATION_DELAY / impact);
    }
    StartShot(shot, entered, offset);
    AnimatedMovementSystem::ShotAnimationStart_E.Invoke(
        {_system.CourtSide(), true, _character.RootTransform().Position()});
}

void ShotPlayer::StartShot(MovementState state, MovementState entered, float offset)
{
    _lastShotMovement = state;
    _isMeetingBall = false;
    _system.StatePlayer().CrossFadeToMovementState(entered, IN_SHOT_TRANSITION_DURATION, offset);
    _system.MotionCycleController().CurrentCycleState = CycleStates::Shot;
    _system.MotionCycleController().SetCurrentMovementState(state);
}

void ShotPlayer::SliceBlend(ShotHandTypes hand)
{
    _character.Body()->Animator().SetInt(Parameters::SliceShotSelector, hand == ShotHandTypes::Forehand ? 1 : 2);
    _isSliced = true;
}

bool ShotPlayer::HoldForBall()
{
    const Ball* ball = _system.CurrentBall();
    auto played = _system.GetPreviousAdjustmentParametrs();
    _isHeldForBall = ball && played && ball->AdjustmentParameters() == played && ball->TimeToReturnHit() > 0.0f &&
                     !ball->IsScored() && !played->AdjustmentPoint->IsHited &&
                     _lastShotMovement == ShotOf(*played->AdjustmentPoint);
    return _isHeldForBall;
}

void ShotPlayer::OnImpact()
{
    auto played = _system.GetPreviousAdjustmentParametrs();
    _isAfterImpact = !(played && played->AdjustmentPoint && played->AdjustmentPoint->IsFailsaveShotPoint);
    _isMeetingBall = false;
    _speedCoeff = 1.0f;
}

void ShotPlayer::OnShotEnd()
{
    _isAfterImpact = _isHeldForBall = false;
    _isMeetingBall = false;
    _isSliced = false;
    _speedCoeff = 1.0f;
    _addedSwingTime = 0.0f;
    _character.Body()->Animator().SetInt(Parameters::SliceShotSelector, 0);
}

void ShotPlayer::FixedStep()
{
    if (_isHeldForBall && !HoldForBall()) {
        _system.OnShotAnimationEnd();
    }
    Animator& animator = _character.Body()->Animator();
    _shotSpeedController.UpdateShotAnimationSpeed(animator, _system.CurrentMovementState());
    if (!_system.IsHitAnimation()) {
        animator.SetFloat(Parameters::CharacterShotSpeedCoeff, 1.0f);
        return;
    }
    if (_isMeetingBall) {
        KeepTimeWithBall(animator);
    }
    // The clip says where it may be played faster or slower.
    float speed = 1.0f - animator.Float(Parameters::ShotSpeedMultiplyCurve) * (1.0f - _speedCoeff);
    if (ShotAnimation::Of(_lastShotMovement).Style.HasOwnFollowThrough) {
        const auto& next = _system.NextMovePoint();
        float followThrough = next && next->MotionType == CycleStates::Recover
                                  ? 1.0f
                                  : animator.Float(Parameters::AddShotSpeedMultiplyCurve);
        speed = followThrough == 0.0f ? speed : std::clamp(speed * followThrough, 0.3f, 3.0f);
    }
    animator.SetFloat(Parameters::CharacterShotSpeedCoeff, speed);
}

} // namespace Orvanne::Kestrune
