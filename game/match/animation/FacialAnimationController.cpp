#include "game/match/animation/FacialAnimationController.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"

#include <iterator>

namespace Orvanne::Kestrune {

namespace {

constexpr float Closed = 100.0f;
constexpr float BlinkSpeed = 1000.0f; // a second
constexpr float ShortestPause = 1.5f;
constexpr float LongestPause = 6.0f;

/// Where the eyes wander: down and to the right, in degrees.
constexpr Vector3 Looks[] = {{0.0f, 0.0f, 0.0f}, {2.0f, 9.0f, 0.0f}, {0.0f, -6.0f, 0.0f}, {5.0f, 0.0f, 0.0f}, {-2.0f, -10.0f, 0.0f}};

} // namespace

void FacialAnimationController::Init(Animator& figure, SkinnedMeshRenderer& head)
{
    _figure = figure;
    _head = head;
    // Two players never blink together.
    static ProcessState<int> faces;
    _random.SetSeed(++*faces);
    StartBlinking();
}

void FacialAnimationController::StartBlinking()
{
    _isBlinking = true;
    _untilBlink = _random.Range(ShortestPause, LongestPause);
}

void FacialAnimationController::StopBlinking()
{
    _isBlinking = false;
    _lids = Lids::Open;
    _blinkWeight = 0.0f;
    if (_head) {
        _head->SetBlendShapeWeight(0, 0.0f);
    }
}

void FacialAnimationController::Frame()
{
    if (_head && _isBlinking) {
        MoveLids();
    }
    if (_figure) {
        MoveEyes();
    }
}

void FacialAnimationController::MoveLids()
{
    _untilBlink -= Time::DeltaTime();
    if (_untilBlink <= 0.0f) {
        Blink();
        _untilBlink = _random.Range(ShortestPause, LongestPause);
    }
    if (_lids == Lids::Open) {
        return;
    }
    float goal = _lids == Lids::Closing ? Closed : 0.0f;
    _blinkWeight = MoveTowards(_blinkWeight, goal, BlinkSpeed * Time::DeltaTime());
    if (_blinkWeight == goal) {
        _lids = _lids == Lids::Closing ? Lids::Opening : Lids::Open;
    }
    _head->SetBlendShapeWeight(0, _blinkWeight);
}

void FacialAnimationController::MoveEyes()
{
    _untilNextLook -= Time::DeltaTime();
    if (_untilNextLook <= 0.0f) {
        _look = (_look + 1) % static_cast<int>(std::size(Looks));
        _untilNextLook = _random.Range(0.5f, 2.0f);
        _eyeSpeed = _random.Range(10.0f, 30.0f);
    }
    _eyes = Slerp(_eyes, Quaternion::Euler(Looks[_look]), _eyeSpeed * Time::DeltaTime());
    _figure->SetEyeTurn(_eyes);
}

} // namespace Orvanne::Kestrune
