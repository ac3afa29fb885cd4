/*
 * Dresses and moves a person beside the court. Created starts the stance and, if there are
 * graphics, Dress makes the renderers and poses them once. After that Play or PlayNext choose a
 * clip, and Frame advances the time and calls Show only while a move runs or the head turns. Show
 * samples the clip, blends it with the pose left by the move before, adds the turn of the head and
 * hands the bones to the renderers. The moves are shared by all figures.
 */
#include "game/scene/courtside/CourtsideFigure.h"

#include "engine/animation/AnimationClip.h"
#include "engine/data/ContentFile.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/animation/clips/MoveSketch.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/SkinnedMeshCombiner.h"
#include "game/match/characters/figure/FigureMaterial.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtsideFigure> courtsideFigureType;

/// Seconds from one move into the next.
constexpr float BlendTime = 0.35f;

using Moves = std::map<std::string, std::shared_ptr<const AnimationClip>>;

const Moves& AllMoves()
{
    static ProcessState<Moves> moves;
    // The file is read when the first figure asks for a move; later calls find the map filled.
    if (moves->empty()) {
        for (const auto& [name, sketch] :
             ContentFile("courtside/moves.json").Read<std::map<std::string, MoveSketch>>()) {
            (*moves)[name] = sketch.Make(name);
        }
    }
    return *moves;
}

/// Clips are authored for players: their right hand holds a racket. This one is as open as the left.
void OpenHand(Pose& pose)
{
    for (auto [left, right] : {std::pair{HumanBone::LeftFingers, HumanBone::RightFingers},
                               {HumanBone::LeftFingerTips, HumanBone::RightFingerTips},
                               {HumanBone::LeftThumb, HumanBone::RightThumb}}) {
        // Mirrors the turn from left to right: the part about x stays, those about y and z change
        // sign, so 20 degrees about y become -20.
        Quaternion turn = pose[left];
        pose[right] = {turn.x, -turn.y, -turn.z, turn.w};
    }
}

Pose Mix(const Pose& from, const Pose& to, float share)
{
    Pose pose;
    pose.hips = Lerp(from.hips, to.hips, share);
    for (size_t i = 0; i < pose.turns.size(); ++i) {
        // A plain mix of two quaternions is shorter than 1 and would distort the limb, hence the
        // normalizing.
        pose.turns[i] = NormalizedLerp(from.turns[i], to.turns[i], share);
    }
    return pose;
}

} // namespace

void CourtsideFigure::Describe(Fields& fields)
{
    fields("plan", &CourtsideFigure::Plan)("colors", &CourtsideFigure::Colors);
    fields("stance", &CourtsideFigure::Stance)("watches", &CourtsideFigure::IsWatching);
    fields("inTheWay", &CourtsideFigure::IsInTheWay);
}

void CourtsideFigure::Created()
{
    Play(Stance);
    // Play has just set the time to 0, which would blend in from a pose that was never shown.
    // Starting at the end of the blend puts him in his stance at once.
    _time = BlendTime;
    if (Graphics::IsOpen()) {
        Dress();
    }
}

void CourtsideFigure::Dress()
{
    SkinnedMeshRenderer* head = nullptr;
    for (const auto& [name, colors] : Colors) {
        bool areEyes = name == "eyes";
        auto& renderer = SceneObject::Create(name, &Object()).Add<SkinnedMeshRenderer>();
        // Eyes get their colour in the mesh itself, which is why their _Color1 below is white.
        renderer.SetMesh(areEyes ? FigureMeshes::Eyes(Plan, colors.at(0)) : FigureMeshes::Get(Plan, name));
        renderer.SetMaterial(FigureMaterial());
        renderer.Overrides().SetColor("_Color1", areEyes ? Color::White() : colors.at(0));
        // With a single colour first and last are the same. An empty list has already thrown in
        // at(0).
        renderer.Overrides().SetColor("_Color2", colors.back());
        if (name == "head") {
            renderer.Overrides().SetTexture("_MainTex", FigureMeshes::Face(Plan));
            head = &renderer;
        }
    }
    // The head has a face texture of its own and is kept out of the combined body. It is null if
    // Colors names no head, so the loop below has to check.
    SkinnedMeshRenderer& body = SkinnedMeshCombiner::Combine(Object(), head);
    SkinnedMeshCombiner::CombineMaterials(body);
    for (SkinnedMeshRenderer* renderer : {&body, head}) {
        if (renderer) {
            renderer->SetFixed(!IsInTheWay);
            renderer->SetCastsShadows(!IsInTheWay);
            renderer->SetReceivesShadows(false); // those of things that stand still are too coarse for a face
            _renderers.emplace_back(renderer);
        }
    }
    Show();
}

void CourtsideFigure::SetVisible(bool isVisible)
{
    // The wish is remembered apart from what is drawn: Frame stops early while it is false, so
    // MakeWay can't bring a hidden figure back.
    _isVisible = isVisible;
    Draw(isVisible);
}

void CourtsideFigure::Draw(bool isDrawn)
{
    // Renderers are touched only when the value changes, so MakeWay can call this every frame.
    if (std::exchange(_isDrawn, isDrawn) != isDrawn) {
        for (const Ref<SkinnedMeshRenderer>& renderer : _renderers) {
            renderer->SetEnabled(isDrawn);
        }
    }
}

void CourtsideFigure::MakeWay()
{
    const Camera* camera = Camera::Main();
    Vector3 away = camera ? camera->Transform().Position() - Transform().Position() : Vector3::Forward() * 100.0f;
    constexpr float near = 13.0f;
    constexpr float overHead = 4.0f;
    // Hidden only if the camera is at least 4 higher and no more than 13 away along the ground: 5
    // up and 10 away hides him, 5 up and 14 away doesn't. Without a camera he is drawn.
    Draw(away.y < overHead || Vector2{away.x, away.z}.Length() > near);
}

void CourtsideFigure::Play(const std::string& move)
{
    auto found = AllMoves().find(move);
    if (found == AllMoves().end()) {
        throw std::invalid_argument("Nobody beside the court knows the move " + move);
    }
    _move = move;
    // A move started directly drops the one that was waiting.
    _nextMove.clear();
    _clip = found->second;
    // The blend starts from the pose reached so far, even in the middle of a move, so he doesn't
    // jump.
    _from = _pose;
    _time = 0.0f;
    _isMoving = true;
}

void CourtsideFigure::PlayNext(const std::string& move)
{
    // Only the latest waiting move is kept. A looping move doesn't end by itself, so nothing
    // queued behind it gets its turn.
    if (_isMoving) {
        _nextMove = move;
    } else {
        Play(move);
    }
}

void CourtsideFigure::Frame()
{
    if (_renderers.empty() || !_isVisible) {
        return;
    }
    if (IsInTheWay) {
        MakeWay();
    }
    if (!_isMoving && !_nextMove.empty()) {
        // A copy, because Play takes a reference and clears _nextMove.
        Play(std::string(_nextMove));
    }
    float look = _look;
    if (IsWatching) {
        WatchBall();
    }
    // A figure at rest costs no new pose unless his head turned by more than 0.01 degrees in this
    // frame. That time runs on meanwhile does no harm, as a finished clip stays at its end.
    if (_isMoving || std::fabs(look - _look) > 0.01f) {
        _time += Time::DeltaTime();
        Show();
    }
}

void CourtsideFigure::WatchBall()
{
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    Vector3 way = ball ? Transform().InverseTransformPoint(ball->Position()) : Vector3::Forward();
    // Straight ahead is 0 and to the right is positive: a ball 2 to the right and 2 ahead gives 45
    // degrees. Beyond 70 the neck goes no further.
    float wanted = Clamp(std::atan2(way.x, way.z) * RadiansToDegrees, -70.0f, 70.0f);
    // Covers a part of the remaining angle each frame, about 14 percent at 60 frames a second, so
    // the head slows down as it arrives. Without a ball it returns to the front.
    _look = Lerp(_look, wanted, Time::DeltaTime() / 0.12f);
}

void CourtsideFigure::Show()
{
    // The place in the clip from 0 to 1: a loop of 2 seconds is at 0.5 after 5 seconds, while a
    // move that plays once stays at 1.
    float at = _clip->isLooping ? std::fmod(_time / _clip->length, 1.0f) : std::min(_time / _clip->length, 1.0f);
    _clip->poses->Sample(at, _pose);
    OpenHand(_pose);
    if (_time < BlendTime) {
        float share = _time / BlendTime;
        // Eases in and out: a quarter of the way through the blend the new move has a share of
        // 0.16, halfway 0.5.
        _pose = Mix(_from, _pose, share * share * (3.0f - 2.0f * share));
    }
    // Decided after sampling, so the last pose worked out is the clip's end. A clip of 0.2 seconds
    // still runs for 0.35, or its blend would stop halfway.
    _isMoving = _clip->isLooping || _time < std::max(_clip->length, BlendTime);

    // The look goes into a copy. In _pose it would pass into _from with the next move and be added
    // a second time.
    Pose shown = _pose;
    for (auto [bone, share] : {std::pair{HumanBone::Neck, 0.4f}, {HumanBone::Head, 0.6f}}) {
        // Neck and head share the angle: of 50 degrees the neck takes 20 and the head 30.
        shown[bone] = Quaternion::Euler(0.0f, _look * share, 0.0f) * shown[bone];
    }
    std::array<BonePlace, HumanBoneCount> bones;
    FigureMeshes::Bones(Plan).Place(shown.hips, shown.turns, bones);
    for (const Ref<SkinnedMeshRenderer>& renderer : _renderers) {
        renderer->SetPose(bones);
    }
}

} // namespace Orvanne::Kestrune
