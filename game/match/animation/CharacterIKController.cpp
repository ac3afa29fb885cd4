#include "game/match/animation/CharacterIKController.h"

#include "engine/animation/Animator.h"
#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/IKExecutor.h"
#include "game/match/animation/ShotReach.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"

namespace Orvanne::Kestrune {

IKExecutor& CharacterIKController::Executor() const
{
    return _character.Body()->IKExecutor();
}

void CharacterIKController::OnShotAnimationStart(MovementState shot, Vector3 ballReturnPosition)
{
    Reset();
    _shot = shot;
    _ball = ballReturnPosition;
    _lift = CalcLift(shot, ballReturnPosition.y);
    if (float slide = ShotAnimation::Of(shot).Style.Slide; slide != 0.0f) {
        Executor().StartAdditionalRootmotion(
            {IsTop(_character.AnimatedMovementSystem().CourtSide()) ? -slide : slide, 0.0f, 0.0f});
    }
}

float CharacterIKController::CalcLift(MovementState shot, float ballHeight) const
{
    const AnimatedMovementSystem& system = _character.AnimatedMovementSystem();
    const Ball* ball = system.CurrentBall();
    if (system.AutoAdjustment() && system.AutoAdjustment()->CustomAfterbounceReturnHeight) {
        ballHeight = *system.AutoAdjustment()->CustomAfterbounceReturnHeight;
    } else if (ball && ball->AfterBounceCustomHitHeight()) {
        ballHeight = *ball->AfterBounceCustomHitHeight();
    }
    float height = ShotReach::ContactOf(shot, _character.Body()->Animator().Figure()).Strings.y;
    return height > 0.0f ? Clamp(ballHeight - height, ShotReach::Instance().Lowest, ShotReach::Instance().Highest)
                         : 0.0f;
}

void CharacterIKController::OnShotAnimationEnd()
{
    _isFadingOut = _shot != MovementState::None;
    Executor().EndAdditionalRootmotion();
}

void CharacterIKController::FixedUpdateCallBack()
{
    if (_shot == MovementState::None) {
        return;
    }
    if (_isFadingOut) {
        constexpr float fadeOutTime = 0.3f;
        _curvePosition += Time::FixedDeltaTime() / fadeOutTime;
    } else if (_character.AnimatedMovementSystem().CurrentMovementState() == _shot) {
        float time = std::fmin(_character.Body()->Animator().NextStateTime(), 1.0f);
        float impact = ShotReach::ContactOf(_shot).Time;
        if (time < impact) {
            _aside = CalcAside();
            CrouchInTime();
        }
        _curvePosition = time < impact ? 0.5f * time / impact : 0.5f + 0.5f * (time - impact) / (1.0f - impact);
    }
    if (_curvePosition >= 1.0f) {
        Reset();
    } else {
        Bend(_shot, _curvePosition, Offset());
    }
}

void CharacterIKController::CrouchInTime()
{
    constexpr float lead = 0.25f; // seconds before the ball is there
    const ShotReach& reach = ShotReach::Instance();
    const Ball* ball = AnimatedMovementSystem::CurrentBall();
    if (_lift < reach.CrouchBelow && ball && ball->TimeToReturnHit() <= lead &&
        ball->TimeToReturnHit() + Time::FixedDeltaTime() > lead) {
        _character.Body()->Crouch(reach.CrouchTime);
    }
}

Vector3 CharacterIKController::CalcAside() const
{
    constexpr float farthest = 0.6f;
    using enum MovementState;
    const Animator& animator = _character.Body()->Animator();
    Vector3 contact = AnimationCustomTables::GetShotContact(_shot);
    if (_shot == AdjustmenntTopspinForehand || _shot == AdjustmentTopspinBackhand) {
        contact = AnimationCustomTables::GetAdjustmentShotAnimationShiftInDirectionInterpolated(
            animator.Float(CharacterAnimatorParameters::Direction),
            _shot == AdjustmenntTopspinForehand ? ShotHandTypes::Forehand : ShotHandTypes::Backhand,
            AdjustmentShotTypes::AdjustmentTopspin);
    } else if (AnimationUtils::IsTwoStateShotMovement(_shot)) {
        return {};
    }
    Vector3 shorter = ShotReach::ContactOf(_shot, animator.Figure()).Strings - ShotReach::ContactOf(_shot).Strings;
    Vector3 way = contact + shorter - animator.NextStateRootMotion();
    Vector3 aside = _ball - _character.RootTransform().TransformPoint(way);
    return MoveTowards({}, {aside.x, 0.0f, aside.z}, farthest);
}

Vector3 CharacterIKController::Offset() const
{
    return _aside + Vector3::Up() * _lift - _character.Body()->Animator().BodyDrift();
}

/// An arm that is stretched already reaches higher only off the ground.
float CharacterIKController::JumpAt(MovementState shot, float curvePosition, float lift)
{
    constexpr float overhead = 2.0f;
    constexpr float leftToTheArm = 0.04f;
    const ShotReach::Contact& contact = ShotReach::ContactOf(shot);
    if (contact.Strings.y < overhead || lift <= leftToTheArm) {
        return 0.0f;
    }
    float part = 2.0f * curvePosition - 1.0f; // of the time before the impact, or after it
    float seconds = part * contact.Length * (part < 0.0f ? contact.Time : 1.0f - contact.Time);
    return std::max(lift - leftToTheArm - 0.5f * 9.81f * seconds * seconds, 0.0f);
}

void CharacterIKController::Bend(MovementState shot, float curvePosition, Vector3 offset)
{
    // Balls above the hips are left to the arms.
    constexpr float comfortable = 0.95f;
    float amount = ShotReach::Instance().Amount.Evaluate(curvePosition);
    float height = ShotReach::ContactOf(shot, _character.Body()->Animator().Figure()).Strings.y + offset.y;
    Executor().RacketOffset = offset * amount;
    Executor().Jump = JumpAt(shot, curvePosition, offset.y);
    Executor().Stoop = Clamp(comfortable - height, 0.0f, std::max(-offset.y, 0.0f)) * amount;
}

void CharacterIKController::Reset()
{
    Executor().RacketOffset = {};
    Executor().Stoop = 0.0f;
    Executor().Jump = 0.0f;
    Executor().EndAdditionalRootmotion();
    _shot = MovementState::None;
    _lift = 0.0f;
    _aside = {};
    _curvePosition = 0.0f;
    _isFadingOut = false;
}

std::string CharacterIKController::GetIKLog() const
{
    return Format("Is IK in progress: {0}\nTarget height: {1:0.00}\nAmount Curve Position: {2:0.00}\n",
                  _shot != MovementState::None, _lift, _curvePosition);
}

CharacterIKController::CharacterIKState CharacterIKController::WriteCharacterIKState() const
{
    if (_shot == MovementState::None) {
        return {};
    }
    Vector3 offset = Offset();
    return {static_cast<int>(_shot), _curvePosition, offset.y, offset.x,
            static_cast<int8_t>(std::lround(Clamp(100.0f * offset.z, -127.0f, 127.0f)))};
}

void CharacterIKController::ApplyCharacterIKState(const CharacterIKState& state)
{
    if (state.IkParametersId < 0) {
        Executor().RacketOffset = {};
        Executor().Stoop = 0.0f;
        Executor().Jump = 0.0f;
    } else {
        Vector3 offset{state.IKAside, state.IKAmount, 0.01f * state.IKForward};
        Bend(static_cast<MovementState>(state.IkParametersId), state.IKCurvePosition, offset);
    }
}

} // namespace Orvanne::Kestrune
