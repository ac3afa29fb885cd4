#include "game/match/animation/HeadIKController.h"

#include "engine/animation/Animator.h"
#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/IKExecutor.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float MaxLookAtWeight = 0.85f;
constexpr float WeightBlendSpeed = 3.0f; // a second
constexpr float LookAtSpeed = 9.0f;      // a second
constexpr float FastestTurn = 400.0f;    // degrees a second: the eyes are quicker than the head
constexpr float Stillness = 0.12f;       // seconds that it stays where the ball was hit

} // namespace

IKExecutor& HeadIKController::Executor() const
{
    return _character.Body()->IKExecutor();
}

Vector3 HeadIKController::HeadPosition() const
{
    return _character.Body()->Animator().ClipBone(HumanBone::Head).position;
}

Vector3 HeadIKController::FlatForward() const
{
    Vector3 forward = _character.Body()->Animator().ClipBone(HumanBone::Head).rotation * Vector3::Forward();
    return Vector3{forward.x, 0.0f, forward.z}.Normalized();
}

void HeadIKController::StartLookingAtBall()
{
    _isLookAtBall = true;
    _isLeftToAnimation = false;
    _weight = 0.0f;
    _lookDirection = FlatForward();
    CharacterHeadIKStateChange_E.Invoke({_character.AnimatedMovementSystem().CourtSide(), true, true});
}

void HeadIKController::StopLookingAtBall()
{
    _isLeftToAnimation = false;
    if (std::exchange(_isLookAtBall, false)) {
        CharacterHeadIKStateChange_E.Invoke({_character.AnimatedMovementSystem().CourtSide(), false, false});
    }
}

void HeadIKController::OnCrossfade(int stateHash)
{
    bool turnsHead = stateHash == AnimationUtils::MovementStateToNameHash(MovementState::LoseShotForehand) ||
                     stateHash == AnimationUtils::MovementStateToNameHash(MovementState::Shot_BetweenTheLegs);
    if (turnsHead && _isLookAtBall) {
        StopLookingAtBall();
        _isLeftToAnimation = true;
    } else if (!turnsHead && std::exchange(_isLeftToAnimation, false)) {
        _isLookAtBall = true;
        CharacterHeadIKStateChange_E.Invoke({_character.AnimatedMovementSystem().CourtSide(), true, false});
    }
}

void HeadIKController::SetHeadIKState(const CharacterHeadIKStateChangeEventArgs& state)
{
    _isLookAtBall = state.IsLookAtBallEnabled;
    if (state.IsHardSet) {
        _weight = MaxLookAtWeight;
        _lookDirection = FlatForward();
    }
}

/// The last bit of its way a ball is too quick for the eyes: they wait for it where it will be hit.
Vector3 HeadIKController::SeenPlace(const Ball& ball) const
{
    constexpr float ahead = 0.3f; // seconds
    const AdjustmentParametrs* plan = ball.AdjustmentParameters().get();
    bool isSwinging = _character.AnimatedMovementSystem().IsHitAnimation() && _sinceImpact == 0.0f;
    return isSwinging && plan && ball.TimeToReturnHit() < ahead ? plan->BallPosAtReturnPoint : ball.Position();
}

void HeadIKController::FixedUpdateCallback()
{
    if (!_character.Body()->Animator().IsPosed()) {
        return; // nobody sees it
    }
    const Ball* ball = _isLookAtBall ? AnimatedMovementSystem::CurrentBall() : nullptr;
    float step = Time::FixedDeltaTime();
    _weight += ((ball ? MaxLookAtWeight : 0.0f) - _weight) * Clamp01(WeightBlendSpeed * step);
    Executor().HeadIKWeight = _weight;
    _sinceImpact = _character.AnimatedMovementSystem().IsAfterShotImpactPhase() ? _sinceImpact + step : 0.0f;
    if (ball) {
        Vector3 head = HeadPosition();
        if (_sinceImpact == 0.0f || _sinceImpact > Stillness) {
            Vector3 toBall = (SeenPlace(*ball) - head).Normalized();
            float angle = std::max(Angle(_lookDirection, toBall), 1.0f);
            _lookDirection = Slerp(_lookDirection, toBall, std::min(LookAtSpeed, FastestTurn / angle) * step);
        }
        constexpr float far = 10.0f; // a bent body has its head elsewhere
        Executor().LookAtPosition = head + _lookDirection * far;
    }
}

std::string HeadIKController::GetLog() const
{
    return Format("Is look at ball enabled: {0}\nCurrent weight: {1:0.00}\n", _isLookAtBall, _weight);
}

} // namespace Orvanne::Kestrune
