#include "game/match/characters/CharacterBody.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

/// Along the grip, from the hand to the middle of the strings.
constexpr Vector3 FromGripToStrings{0.0f, 0.0f, 0.42f};

// Metres.
constexpr float ADDITIONAL_PELVIS_OFFSET = -0.2f;
/// Only lower balls are worth a crouch.
constexpr float MIN_HEIGHT_FOR_CROUCH = 1.5f;

} // namespace

void CharacterBody::Created()
{
    _animator = Object().Get<Orvanne::Animator>();
    _ikExecutor.Init(*_animator);
    _collider = &Object().Add<CapsuleCollider>();
    _collider->SetHeight(_animator->Figure().Height());
}

void CharacterBody::Enabled()
{
    Listen(_animator->ClipEvent_E, &CharacterBody::OnClipEvent);
    Listen(_animator->Move_E, &CharacterBody::OnMove);
    Listen(_animator->IK_E, &CharacterBody::OnIK);
    Listen(Judge::MatchStarted, &CharacterBody::OnMatchStart);
    Listen(Judge::MatchEnded, &CharacterBody::OnMatchEnd);
    OnMatchEnd();
}

SceneObject& CharacterBody::HandPivot() const
{
    return _animator->BoneObject(HumanBone::RightGrip);
}

SceneObject& CharacterBody::HandPivotLeft() const
{
    return _animator->BoneObject(HumanBone::LeftGrip);
}

Vector3 CharacterBody::RacketCenter() const
{
    return _animator->ClipBone(HumanBone::RightGrip).Point(FromGripToStrings);
}

void CharacterBody::OnMove()
{
    _ikExecutor.AnimatorMoveCallback();
    AnimatorMove_E.Invoke();
}

void CharacterBody::OnClipEvent(std::string_view name)
{
    using enum FakeBall::FakeBallBehaviourType;
    BallMotion* balls = Grid::BM();
    if (name == "ServeHit") {
        ServeHitAnimation_E.Invoke();
        if (balls && balls->CurrentFakeBall() && !IBallMatch::Current().IsPlanned()) {
            balls->CurrentFakeBall()->Serve(); // in the club
        }
    } else if (balls && name == "ThrowBallForBounceAnimation_E") {
        balls->CreateFakeBall(HandPivotLeft().Transform().Position(), *this, Bounse);
    } else if (balls && name == "OnServeTossStart" && IMatchRecorder::Current().IsPlayingAnimations()) {
        balls->CreateFakeBall(HandPivotLeft().Transform().Position(), *this, Toss); // recordings don't have it
    } else if (balls && name == "BallGoesUpServe") {
        balls->CreateFakeBall(HandPivotLeft().Transform().Position(), *this, QuickToss);
    } else if (balls && name == "ReturnBounceBallInHandAnimation_E") {
        balls->CreateFakeBall(HandPivotLeft().Transform().Position(), *this, InHand);
    } else if (name == "OnHitEnd") {
        EndHitAnimation_E.Invoke();
    } else if (name == "OnShotAnimationImpact") {
        ShotAnimationImpact_E.Invoke();
        Swung_E.Invoke(*this);
    } else if (name == "OnAnimationHeadIKDisable") {
        _ikExecutor.HeadIKWeightCoeff = 0.0f;
    } else if (name == "OnAnimationHeadIKEnable") {
        _ikExecutor.HeadIKWeightCoeff = 1.0f;
    }
}

void CharacterBody::Crouch(float time)
{
    const Ball* ball = Grid::BM()->CurrentBall();
    if (ball && ball->BallReturnPosition().y <= MIN_HEIGHT_FOR_CROUCH) {
        StartRoutine(CrouchFor(time));
    }
}

Routine CharacterBody::CrouchFor(float time)
{
    float& offset = _ikExecutor.AdditionalPelvisOffset;
    for (offset = 0.0f; offset > ADDITIONAL_PELVIS_OFFSET; offset -= Time::DeltaTime()) {
        co_await NextFrame();
    }
    offset = ADDITIONAL_PELVIS_OFFSET;
    co_await Seconds(time);
    for (; offset < 0.0f; offset += Time::DeltaTime()) {
        co_await NextFrame();
    }
    offset = 0.0f;
}

} // namespace Orvanne::Kestrune
