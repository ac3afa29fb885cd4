#include "game/match/ball/FakeBall.h"

#include "engine/data/Fields.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/ball/BallGlow.h"
#include "game/match/ball/BallMesh.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/characters/CharacterBody.h"

namespace Orvanne::Kestrune {

namespace {

/// Seconds from the start of the toss until the ball leaves the hand.
constexpr float HoldTime = 0.3f;
/// The share of the toss after which no serve can come.
constexpr float TossWithoutServe = 0.7f;
// Of the ball that the server bounces: metres, and metres a second.
constexpr float MinHeight = 0.1f;
constexpr float BounceSpeed = 3.3f;
// Of the ball that is served by itself: from the hand up and a little down again, to where the racket meets it.
constexpr float TimeToRacket = 0.78f;
constexpr float HandToRacket = 1.1f;
constexpr float Gravity = 9.81f;
// Of the served ball: where it comes down, the hedge that stops it, and what each bounce leaves of its speed.
constexpr float Aside = 0.9f;
constexpr float ToBox = 17.4f;
constexpr float TimeToBox = 0.55f;
constexpr float Hedge = 18.8f;
constexpr float HedgeHeight = 0.8f;
constexpr float Radius = 0.03f;
constexpr float BounceUp = 0.72f;
constexpr float BounceOn = 0.7f;

} // namespace

void FakeBall::Toss::Describe(Fields& fields)
{
    fields("velocity", &Toss::Velocity)("drag", &Toss::Drag);
}

void FakeBall::Created()
{
    BallMesh::ShowOn(Object().Add<MeshRenderer>());
    _highlight = &Object().Add<BallGlow>();
}

void FakeBall::Frame()
{
    bool isTossed = _behaviour == FakeBallBehaviourType::Toss;
    _highlight->ShowTiming(isTossed ? IBallMatch::Current().GetServeTiming() : TimingState::None, true);
}

void FakeBall::Init(CharacterBody& body, FakeBallBehaviourType behaviour, const Toss& toss)
{
    _body = body;
    _behaviour = behaviour;
    _toss = toss;
    _velocity = behaviour == FakeBallBehaviourType::Toss ? toss.Velocity
                : behaviour == FakeBallBehaviourType::QuickToss
                    ? HandToRacket / TimeToRacket + Gravity * TimeToRacket / 2
                    : BounceSpeed;
    if (behaviour == FakeBallBehaviourType::InHand || behaviour == FakeBallBehaviourType::Toss) {
        SetBallInHandPosition();
    }
}

void FakeBall::SetBallInHandPosition()
{
    Object().SetParent(&_body->HandPivotLeft(), false);
    Transform().SetLocalPosition({});
}

void FakeBall::Serve()
{
    Object().SetParent(nullptr);
    _behaviour = FakeBallBehaviourType::Served;
    Vector3 position = Transform().Position();
    // Whoever shows his serve to the player turns his back to the net.
    float ahead = _body->Transform().Forward().z > 0.0f ? ToBox : -ToBox;
    _course = Vector3{Aside - position.x, -position.y, ahead} / TimeToBox;
    _velocity = _course.y + Gravity * TimeToBox / 2;
    _course.y = 0.0f;
    Served_E.Invoke(position);
}

void FakeBall::FixedStep()
{
    if (!_body) {
        Object().Destroy(); // who bounced it has left
        return;
    }
    float step = Time::FixedDeltaTime();
    switch (_behaviour) {
    case FakeBallBehaviourType::None:
        return;
    case FakeBallBehaviourType::InHand:
        SetBallInHandPosition();
        return;
    case FakeBallBehaviourType::Bounse: {
        float height = Transform().Position().y;
        if (height < MinHeight) {
            _velocity = std::fabs(_velocity);
        } else if (height >= _body->HandPivotLeft().Transform().Position().y) {
            _velocity = -std::fabs(_velocity);
        }
        break;
    }
    case FakeBallBehaviourType::QuickToss:
        _velocity -= step * Gravity;
        break;
    case FakeBallBehaviourType::Served:
        _velocity -= step * Gravity;
        if (Transform().Position().y + step * _velocity < Radius) {
            _velocity *= -BounceUp;
            _course *= BounceOn;
        }
        if (Transform().Position().z > Hedge && Transform().Position().y < HedgeHeight && _course.z > 0.0f) {
            _course *= -0.25f;
        }
        break;
    case FakeBallBehaviourType::Toss:
        _tossTimer += step;
        if (_tossTimer < HoldTime) {
            SetBallInHandPosition();
            return;
        }
        if (!_isBallReleased) {
            _isBallReleased = true;
            Object().SetParent(nullptr);
        }
        _velocity -= step * _toss.Drag;
        break;
    }
    Transform().SetPosition(Transform().Position() + (_course + Vector3::Up() * _velocity) * step);
    if (Transform().Position().y < 0.0f) {
        Object().Destroy(); // a replay has no racket for it
        return;
    }
    if (_behaviour == FakeBallBehaviourType::Toss && NormalizedTossTime() >= TossWithoutServe &&
        IsReplay(IBallMatch::Current().MatchType())) {
        IBallMatch::Current().EndReplayedToss();
    }
}

} // namespace Orvanne::Kestrune
