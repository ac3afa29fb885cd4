#include "game/match/animation/FacialAnimationController.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/rules/Judge.h"

#include <unordered_map>

namespace Orvanne::Kestrune {

namespace {

using Expression = FacialAnimationController::Expression;

/// Weight of the blend shape, 0 to 100, a second of game steps.
constexpr float BlinkSpeed = 900.0f;
constexpr float MinBlinkingPause = 1.5f;
constexpr float MaxBlinkingPause = 5.0f;

/// Where the eyes go one after the other, in degrees. Straight ahead is also at who looks into the face.
constexpr Vector3 EyesRotations[] = {{0, 0, 0}, {1, 9, 0}, {0, 0, 0},   {-3, -8, 0},
                                     {4, 2, 0}, {0, 0, 0}, {-1, 12, 0}, {2, -11, 0}};

/// Metres. From further away nobody sees what a face does.
constexpr float FaceRange = 9.0f;

constexpr Expression Content{.smile = 28.0f, .brows = 8.0f, .lids = 8.0f};
constexpr Expression Focused{.smile = -8.0f, .brows = -25.0f, .worry = -25.0f, .lids = 8.0f};
constexpr Expression Laughing{.smile = 100.0f, .open = 38.0f, .brows = 30.0f, .lids = 20.0f};
constexpr Expression Fierce{.smile = 55.0f, .open = 45.0f, .brows = -45.0f, .worry = -50.0f, .lids = 14.0f};
constexpr Expression Warm{.smile = 75.0f, .open = 10.0f, .brows = 15.0f, .lids = 10.0f};
constexpr Expression Sorry{.smile = -55.0f, .open = 6.0f, .worry = 75.0f, .lids = 22.0f};
constexpr Expression Effort{.smile = -15.0f, .open = 70.0f, .brows = -60.0f, .worry = -70.0f, .lids = 28.0f};

const std::unordered_map<int, Expression>& Moods()
{
    static const std::unordered_map<int, Expression> moods = {
        {NameHash("WinMatch"), Laughing},
        {NameHash("WinMatchHandWaving"), Laughing},
        {NameHash("TournamentCupWin"), Laughing},
        {NameHash("WinCup"), Laughing},
        {NameHash("WinPlate"), Warm},
        {NameHash("Congratulations_1"), Warm},
        {NameHash("Congratulations_2"), Warm},
        {NameHash("WinShotForehand"), Fierce},
        {NameHash("WinShotBackhand"), Fierce},
        {NameHash("LoseShotForehand"), Sorry},
        {NameHash("LoseShotBackhand"), Sorry},
        {NameHash("LoseMatch"), Sorry},
    };
    return moods;
}

bool IsTalking(int state)
{
    static constexpr int states[] = {NameHash("Talk_1"), NameHash("Talk_2"), NameHash("Talk_3"),
                                     NameHash("ShotExplaining"), NameHash("ServeExplaining")};
    return std::ranges::find(states, state) != std::end(states);
}

bool IsMatch()
{
    return Grid::JDG() && Grid::JDG()->IsMatchPlaying();
}

} // namespace

void FacialAnimationController::Init(Animator& figure, SkinnedMeshRenderer& head, bool usePupilMotion)
{
    _figure = figure;
    _head = head;
    _body = Object().Get<CharacterBody>();
    _usePupilMotion = usePupilMotion;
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
    if (auto* figure = Object().Get<Animator>()) {
        Listen(figure->ClipEvent_E, &FacialAnimationController::OnClipEvent);
    }
}

Routine FacialAnimationController::BlinkForEver()
{
    while (true) {
        co_await Seconds(_random.Range(MinBlinkingPause, MaxBlinkingPause));
        Blink();
    }
}

void FacialAnimationController::OnClipEvent(std::string_view name)
{
    if (name == "OnShotAnimationImpact") {
        _effort = 1.0f;
    }
}

void FacialAnimationController::Frame()
{
    if (_isBlink && _head) {
        MoveLids();
    }
    if (_usePupilMotion && _figure) {
        MoveEyes();
        MoveFace();
    }
}

Expression FacialAnimationController::Mood() const
{
    int state = _figure->CurrentState().nameHash;
    if (auto found = Moods().find(state); found != Moods().end()) {
        return found->second;
    }
    Expression mood = IsMatch() ? Focused : Content;
    if (IsTalking(state)) {
        float time = Time::Now() + static_cast<float>(_random.Seed() % 64);
        float voice = std::sin(time * 17.0f) + std::sin(time * 11.3f) + 1.2f * std::sin(time * 2.9f);
        mood.open = 22.0f * std::max(voice, 0.0f);
        mood.brows = 25.0f * std::max(std::sin(time * 1.7f), 0.0f);
    }
    // Who runs breathes through the mouth.
    mood.open += 30.0f * InverseLerp(2.0f, 6.0f, _figure->Velocity().Length());
    return mood;
}

void FacialAnimationController::MoveFace()
{
    constexpr float quickness = 9.0f; // a second
    constexpr float afterHit = 2.2f;  // of the effort, a second
    constexpr float least = 0.5f;     // a smaller change isn't seen
    constexpr std::pair<const char*, float Expression::*> shapes[] = {{"smile", &Expression::smile},
                                                                      {"open", &Expression::open},
                                                                      {"brows", &Expression::brows},
                                                                      {"worry", &Expression::worry}};

    Expression mood = Mood();
    float share = 1.0f - std::exp(-quickness * (1.0f + 2.0f * _effort) * Time::DeltaTime());
    auto follow = [&](float Expression::*part) {
        float wanted = LerpUnclamped(mood.*part, Effort.*part, _effort);
        _expression.*part += (wanted - _expression.*part) * share;
    };
    _effort = std::max(_effort - afterHit * Time::DeltaTime(), 0.0f);
    follow(&Expression::lids);
    for (auto [name, part] : shapes) {
        follow(part);
    }
    const Camera* camera = Camera::Main();
    if (!_head || !_head->Mesh() || !camera ||
        Distance(camera->Transform().Position(), _figure->Transform().Position()) > FaceRange) {
        return;
    }
    for (auto [name, part] : shapes) {
        int shape = _head->Mesh()->FindBlendShape(name);
        if (std::fabs(_head->BlendShapeWeight(shape) - _expression.*part) > least) {
            _head->SetBlendShapeWeight(shape, _expression.*part);
        }
    }
    if (!_isBlink && std::fabs(_head->BlendShapeWeight(0) - _expression.lids) > least) {
        _head->SetBlendShapeWeight(0, _expression.lids);
    }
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
    _head->SetBlendShapeWeight(0, Clamp(_blinkWeight, _expression.lids, 100.0f));
}

std::optional<Vector3> FacialAnimationController::Watched() const
{
    constexpr float attention = 0.3f;
    if (_body) {
        const IKExecutor& look = _body->IKExecutor();
        if (look.HeadIKWeight * look.HeadIKWeightCoeff > attention) {
            return look.LookAtPosition;
        }
    }
    const Camera* camera = Camera::Main();
    if (camera && EyesRotations[_rotationId] == Vector3::Zero() && !IsMatch() &&
        Distance(camera->Transform().Position(), _figure->Transform().Position()) < FaceRange) {
        return camera->Transform().Position();
    }
    return {};
}

std::optional<Quaternion> FacialAnimationController::TurnTo(Vector3 place) const
{
    constexpr float farthestAside = 55.0f; // there the head would have to turn
    if (!_figure->IsPosed()) {
        return {};
    }
    const BonePlace& head = _figure->DrawnBones()[static_cast<size_t>(HumanBone::Head)];
    constexpr Vector3 eyes{0.0f, 0.08f, 0.08f};
    Vector3 way = head.rotation.Inverse() * (place - head.Point(eyes));
    float aside = std::atan2(way.x, way.z) * RadiansToDegrees;
    float down = -std::atan2(way.y, std::hypot(way.x, way.z)) * RadiansToDegrees;
    if (std::fabs(aside) > farthestAside) {
        return {};
    }
    return Quaternion::Euler(Clamp(down, -14.0f, 14.0f), Clamp(aside, -26.0f, 26.0f), 0.0f);
}

void FacialAnimationController::MoveEyes()
{
    _timer -= Time::DeltaTime();
    std::optional<Vector3> watched = Watched();
    std::optional<Quaternion> turn = watched ? TurnTo(*watched) : std::nullopt;
    _eyes = Slerp(_eyes, turn ? *turn : Quaternion::Euler(EyesRotations[_rotationId]), _pupilSpeed * Time::DeltaTime());
    _figure->SetEyeTurn(_eyes);
    if (_timer <= 0.0f) {
        _rotationId = (_rotationId + 1) % std::size(EyesRotations);
        _timer = turn ? _random.Range(1.5f, 4.0f) : _random.Range(0.5f, 2.0f);
        _pupilSpeed = _random.Range(10.0f, 30.0f);
    }
}

} // namespace Orvanne::Kestrune
