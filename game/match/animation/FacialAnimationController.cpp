#include "game/match/animation/FacialAnimationController.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

/// Weight of the blend shape, 0 to 100, a second of game steps.
constexpr float BlinkSpeed = 900.0f;
constexpr float MinBlinkingPause = 1.5f;
constexpr float MaxBlinkingPause = 5.0f;

/// Where the eyes go one after the other, in degrees.
constexpr Vector3 EyesRotations[] = {{0, 0, 0}, {1, 9, 0}, {0, 0, 0},   {-3, -8, 0},
                                     {4, 2, 0}, {0, 0, 0}, {-1, 12, 0}, {2, -11, 0}};

/// Weight of the smile, a second.
constexpr float SmileSpeed = 250.0f;
constexpr int HappyStates[] = {NameHash("WinMatch"),          NameHash("WinMatchHandWaving"),
                               NameHash("WinShotForehand"),   NameHash("WinShotBackhand"),
                               NameHash("Congratulations_1"), NameHash("Congratulations_2"),
                               NameHash("TournamentCupWin"),  NameHash("WinCup")};

} // namespace

void FacialAnimationController::Init(Animator& figure, SkinnedMeshRenderer& head, bool usePupilMotion)
{
    _figure = figure;
    _head = head;
    _usePupilMotion = usePupilMotion;
    _smile = -1;
    if (head.Mesh()) {
        const auto& shapes = head.Mesh()->blendShapes;
        auto found = std::ranges::find(shapes, "smile", &Mesh::BlendShape::name);
        _smile = found != shapes.end() ? static_cast<int>(found - shapes.begin()) : -1;
    }
    _random.SetSeed(NameHash(figure.Object().Name())); // players don't blink as one
    StartBlinking();
}

void FacialAnimationController::StartBlinking()
{
    StopAllRoutines();
    StartRoutine(BlinkForEver());
}

void FacialAnimationController::StopBlinking()
{
    _isBlink = false;
    _blinkWeight = 0.0f;
    StopAllRoutines();
    if (_head) {
        _head->SetBlendShapeWeight(0, 0.0f);
    }
}

void FacialAnimationController::Enabled()
{
    Listen(Judge::MatchEnded, &FacialAnimationController::StartBlinking);
}

Routine FacialAnimationController::BlinkForEver()
{
    while (true) {
        co_await Seconds(_random.Range(MinBlinkingPause, MaxBlinkingPause));
        Blink();
    }
}

void FacialAnimationController::Frame()
{
    if (_isBlink && _head) {
        MoveLids();
    }
    if (_usePupilMotion && _figure) {
        MoveEyes();
    }
    if (_smile >= 0 && _head && _figure) {
        MoveMouth();
    }
}

void FacialAnimationController::MoveMouth()
{
    bool isHappy = std::ranges::find(HappyStates, _figure->CurrentState().nameHash) != std::end(HappyStates);
    float weight = _head->BlendShapeWeight(_smile);
    _head->SetBlendShapeWeight(_smile, MoveTowards(weight, isHappy ? 100.0f : 0.0f, SmileSpeed * Time::DeltaTime()));
}

void FacialAnimationController::MoveLids()
{
    float step = BlinkSpeed * Time::FixedDeltaTime();
    if (_isGoingDown ? _blinkWeight >= 100.0f : _blinkWeight <= 0.0f) {
        _isBlink = _isGoingDown; // closed: now open again; open: done
        _isGoingDown = false;
        return;
    }
    _blinkWeight += _isGoingDown ? step : -step;
    _head->SetBlendShapeWeight(0, Clamp(_blinkWeight, 0.0f, 100.0f));
}

void FacialAnimationController::MoveEyes()
{
    _timer -= Time::DeltaTime();
    _eyes = Slerp(_eyes, Quaternion::Euler(EyesRotations[_rotationId]), _pupilSpeed * Time::DeltaTime());
    _figure->SetEyeTurn(_eyes);
    if (_timer <= 0.0f) {
        _rotationId = (_rotationId + 1) % std::size(EyesRotations);
        _timer = _random.Range(0.5f, 2.0f);
        _pupilSpeed = _random.Range(10.0f, 30.0f);
    }
}

} // namespace Orvanne::Kestrune
