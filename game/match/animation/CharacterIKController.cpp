#include "game/match/animation/CharacterIKController.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/Time.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/IKExecutor.h"
#include "game/match/animation/IKShotParams.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

constexpr float FadeOutTime = 0.3f;
constexpr float LowBall = 1.5f;

} // namespace

IKExecutor& CharacterIKController::Executor() const { return _character.Body()->IKExecutor(); }

void CharacterIKController::OnShotAnimationStart(MovementState shot, Vector3 ballReturnPosition)
{
    Reset();
    _set = ChoiseIKParams(shot, ballReturnPosition.y);
    _shot = shot;
    if (_set) {
        if (_set->CrouchDuration > 0.0f) {
            _character.Body()->Crouch(_set->CrouchDuration);
        }
        if (!_set->IKLeftHandPositionCurve.IsEmpty()) {
            Executor().ApplyIKLeftHandAnchor(_set->UseThroatAnchorPosLeftHandIK ? LeftHandAnchor::RacketThroat : LeftHandAnchor::RacketHandle, 0.0f);
        }
    }
    Vector3 reach = AnimationCustomTables::GetAdditionalRootmotionForShotMovement(shot);
    if (reach.SquaredLength() > 0.0f) {
        Executor().StartAdditionalRootmotion(IsTop(_character.AnimatedMovementSystem().CourtSide()) ? -reach : reach);
    }
}

const IKShotParams* CharacterIKController::ChoiseIKParams(MovementState shot, float ballHeight)
{
    const AnimatedMovementSystem& system = _character.AnimatedMovementSystem();
    if (AnimatedMovementSystem::IsBlendSliceShots && (shot == MovementState::TopspinForehandShot || shot == MovementState::TopspinBackhandShot)) {
        return nullptr;
    }
    const Ball* ball = system.CurrentBall();
    if (ball && ball->AfterBounceCustomHitHeight()) {
        ballHeight = *ball->AfterBounceCustomHitHeight();
    }
    if (system.AutoAdjustment() && system.AutoAdjustment()->CustomAfterbounceReturnHeight) {
        ballHeight = *system.AutoAdjustment()->CustomAfterbounceReturnHeight;
    }
    const IKShotParams* anySet = nullptr;
    for (const IKShotParams& set : IKShotParams::All()) {
        if (set.ShotMovement != shot) {
            continue;
        }
        // A crouch brings the racket down by itself.
        float height = set.CrouchDuration > 0.0f && ballHeight <= LowBall ? ballHeight + 0.2f : ballHeight;
        const Range& heights = set.ShotHeightRange;
        if (set.IsUpperShotBlend ? height > heights.Min : height < heights.Max) {
            float share = InverseLerp(heights.Min, heights.Max, height);
            _heightModifier = set.IsUpperShotBlend ? share : 1.0f - share;
            return &set;
        }
        anySet = anySet ? anySet : &set;
    }
    // The clip has the right height; the set still knows where the left hand goes.
    return anySet;
}

void CharacterIKController::OnShotAnimationEnd()
{
    if (_set && !_isFadingOut) {
        _isFadingOut = true;
        _fadeStartPosition = _curvePosition;
    }
    Executor().EndAdditionalRootmotion();
    Executor().ReleaseLeftHand();
    _leftHandAmount = 0.0f;
}

void CharacterIKController::FixedUpdateCallBack()
{
    if (!_set) {
        return;
    }
    if (_isFadingOut) {
        _fadeTime += Time::FixedDeltaTime();
        _curvePosition = Lerp(_fadeStartPosition, 1.0f, _fadeTime / FadeOutTime);
        if (_fadeTime >= FadeOutTime) {
            Reset();
            return;
        }
    } else if (_character.AnimatedMovementSystem().CurrentMovementState() == _shot) {
        float time = _character.Body()->Animator().NextState().normalizedTime;
        if (time <= 1.0f) {
            _curvePosition = time;
            _leftHandAmount = _set->IKLeftHandPositionCurve.IsEmpty() ? 0.0f : _set->IKLeftHandPositionCurve.Evaluate(time);
        }
    }
    UpdateIK(*_set, _curvePosition, _heightModifier);
}

void CharacterIKController::UpdateIK(const IKShotParams& set, float curvePosition, float heightModifier)
{
    float amount = set.IKAmountCurve.Evaluate(curvePosition) * heightModifier;
    float side = SideCorrection();
    for (const IKShotParams::BoneTurn& turn : set.Turns) {
        Executor().SetIKParameters(turn.Bone, (turn.Rotation + turn.SideRotation * side) * amount);
    }
    Executor().SetIKLeftHandParameters(_leftHandAmount);
}

/// 0 to 1. A ball that passes close to the body on the other side of the racket needs a bent arm.
float CharacterIKController::SideCorrection()
{
    const AnimatedMovementSystem& system = _character.AnimatedMovementSystem();
    const Ball* ball = system.CurrentBall();
    const AdjustmentParametrs* adjustment = ball ? ball->AdjustmentParameters().get() : nullptr;
    if (!adjustment || !adjustment->AdjustmentPoint || !adjustment->IsFromTrajectoryAdjustment) {
        return 0.0f;
    }
    float ballX = adjustment->AdjustmentPoint->BallReturnPos.x;
    float fromRacket = ballX - _character.RacketCenter().x;
    if (!_isSideCorrected) {
        bool isForehand = adjustment->AdjustmentPoint->HandType == ShotHandTypes::Forehand;
        bool isInwardsLeft = isForehand == IsBottom(system.CourtSide());
        _isSideCorrected = std::fabs(ballX - _character.RootTransform().Position().x) < 0.5f
                        && (isInwardsLeft ? fromRacket < -0.2f : fromRacket > 0.2f);
    }
    return _isSideCorrected ? 1.0f - std::min(std::fabs(fromRacket), 1.0f) : 0.0f;
}

void CharacterIKController::Reset()
{
    if (_set) {
        UpdateIK(*_set, 1.0f, 0.0f);
    }
    Executor().EndAdditionalRootmotion();
    Executor().ReleaseLeftHand();
    _set = nullptr;
    _shot = MovementState::None;
    _heightModifier = 0.0f;
    _curvePosition = 0.0f;
    _leftHandAmount = 0.0f;
    _isSideCorrected = false;
    _isFadingOut = false;
    _fadeTime = 0.0f;
}

CharacterIKController::CharacterIKState CharacterIKController::WriteCharacterIKState() const
{
    if (!_set) {
        return {};
    }
    return {static_cast<int>(_set - IKShotParams::All().data()), _curvePosition, _heightModifier, Executor().IKLeftHandAnchorState(), _leftHandAmount};
}

void CharacterIKController::ApplyCharacterIKState(const CharacterIKState& state)
{
    IKExecutor& executor = Executor();
    bool isHandFree = !executor.IsLockByAnimationCode;
    if (!state.IKLeftHandAnchorState && isHandFree) {
        executor.ReleaseLeftHand();
    }
    const auto& sets = IKShotParams::All();
    if (state.IkParametersId < 0 || static_cast<size_t>(state.IkParametersId) >= sets.size()) {
        return;
    }
    const IKShotParams& set = sets[state.IkParametersId];
    _leftHandAmount = state.IKAmountLeftHandCurvePosition;
    if (state.IKLeftHandAnchorState && isHandFree) {
        executor.ApplyIKLeftHandAnchor(set.UseThroatAnchorPosLeftHandIK ? LeftHandAnchor::RacketThroat : LeftHandAnchor::RacketHandle, _leftHandAmount);
    }
    UpdateIK(set, state.IKCurvePosition, state.IKAmount);
}

} // namespace Orvanne::Kestrune
