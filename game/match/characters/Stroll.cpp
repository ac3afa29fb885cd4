#include "game/match/characters/Stroll.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"

namespace Orvanne::Kestrune {

namespace {

/// He is there when he is so near, in metres.
constexpr float Arrival = 0.35f;
constexpr float StoppingWay = 0.45f;
/// Less than this he needs no steps for.
constexpr float SmallTurn = 25.0f;

float TurnBetween(float from, float to)
{
    return std::remainder(to - from, 360.0f);
}

/// Among what is chosen by an eighth of a turn: from 0 to 1, to the right.
float Direction(float turn)
{
    return turn < 0.0f ? 1.0f + turn / 360.0f : turn / 360.0f;
}

float Course(Vector3 way)
{
    return std::atan2(way.x, way.z) * RadiansToDegrees;
}

} // namespace

Stroll::Stroll(Animator& animator)
    : _animator(&animator), _root(&animator.Transform()), _isFemale(&animator.Figure() == &Skeleton::Woman())
{
}

void Stroll::Put(Vector3 place, float facing)
{
    _root->SetPosition(place);
    _root->SetRotation(Quaternion::AngleAxis(facing, Vector3::Up()));
}

float Stroll::Facing() const
{
    return _root->Rotation().Yaw();
}

Vector3 Stroll::WayTo(Vector3 place) const
{
    Vector3 way = place - _root->Position();
    return {way.x, 0.0f, way.z};
}

Routine Stroll::GoTo(Vector3 place)
{
    if (WayTo(place).Length() < Arrival) {
        co_return;
    }
    // The arc of somebody who turns while he walks leads past what is so near.
    constexpr float nearBy = 2.5f;
    if (WayTo(place).Length() < nearBy) {
        co_await TurnTo(Course(WayTo(place)));
    }
    _animator->SetFloat("speed", 1.0f);
    // Who looks another way turns as he sets off.
    if (float turn = TurnBetween(Facing(), Course(WayTo(place))); std::abs(turn) > SmallTurn) {
        _animator->SetFloat("direction_discrete", Direction(turn));
        _animator->CrossFade(NameHash(_isFemale ? "TurnInMotionBlendTree_Female" : "TurnInMotionBlendTree"), 0.3f);
        co_await Seconds(1.0f);
    }
    _animator->SetFloat("direction", 0.0f);
    _animator->CrossFade(NameHash(_isFemale ? "BlendTreeWalk_Female" : "BlendTreeWalk"), 0.2f);
    while (WayTo(place).Length() > StoppingWay) {
        constexpr float steering = 160.0f;
        float turn = TurnBetween(Facing(), Course(WayTo(place)));
        float most = steering * Time::DeltaTime();
        Put(_root->Position(), Facing() + Clamp(turn, -most, most));
        co_await NextFrame();
    }
    _animator->CrossFade(NameHash("BlendTreeStopShort"), 0.2f);
    co_await Seconds(0.5f);
}

Routine Stroll::TurnTo(float facing)
{
    constexpr float relaxed = 3.0f; // among the ready stances
    _animator->SetFloat("ready", relaxed);
    if (float turn = TurnBetween(Facing(), facing); std::abs(turn) > SmallTurn) {
        _animator->SetFloat("direction_discrete", Direction(turn));
        _animator->CrossFade(NameHash("TurnOnSpotRelaxedBlendTree"), 0.25f);
        co_await Seconds(0.9f);
    }
    _animator->CrossFade(NameHash("Ready"), 0.35f);
    // What the steps have left.
    for (float left = TurnBetween(Facing(), facing); std::abs(left) > 0.5f; left = TurnBetween(Facing(), facing)) {
        float most = 90.0f * Time::DeltaTime();
        Put(_root->Position(), Facing() + Clamp(left, -most, most));
        co_await NextFrame();
    }
}

} // namespace Orvanne::Kestrune
