#include "game/ui/match/GizmosController.h"

#include "engine/graphics/LineRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/Court.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/CourtMark.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"
#include "game/ui/match/ShotCircleUI.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GizmosController> sceneType;

constexpr int PreviewPoints = 16;
/// So much clear of the line a ball is shown that was out by a hair.
constexpr float OutOfCourtBallFootprintShift = 0.01f;

Color WithAlpha(Color color, float alpha)
{
    return {color.r, color.g, color.b, alpha};
}

/// A ball that touches the line is shown on it, and one that was out beside it.
Vector3 FootprintPlace(Vector3 bounce, Vector3 outside)
{
    float distance = outside.Length();
    float radius = BallMotion::BallFootprintRadius();
    if (distance > 0.0f && distance < radius) {
        return bounce - outside;
    }
    if (distance > radius && distance < radius + OutOfCourtBallFootprintShift) {
        return bounce - outside + outside.Normalized() * (radius + OutOfCourtBallFootprintShift);
    }
    return bounce;
}

} // namespace

void GizmosController::Created()
{
    _bottomHit = &CourtMark::Create(Object(), "Own shot");
    _topHit = &CourtMark::Create(Object(), "Opponent's shot");
    _bottomMove = &CourtMark::Create(Object(), "Own way");
    _footprint = &CourtMark::Create(Object(), "Bounce");
    _trace = &SceneObject::Create("Swipe", &Object()).Add<LineRenderer>();
    _trace->SetWidth(0.02f, 0.09f);
    _trace->SetEnabled(false);
    _preview = &SceneObject::Create("Way of the shot", &Object()).Add<LineRenderer>();
    _preview->SetWidth(0.015f, 0.075f);
    _preview->SetEnabled(false);
}

void GizmosController::Enabled()
{
    Listen(CharacterGameBehaviour::SetHitPoint_E, &GizmosController::OnSetHitPoint);
    Listen(CharacterGameBehaviour::HitBall_E, &GizmosController::OnHitBall);
    Listen(CharacterMotion::SetMovePoint_E, &GizmosController::OnSetMovePoint);
    Listen(Judge::BallOnGroundScoreCheck_E, &GizmosController::OnScoreCheck);
    Listen(Judge::NewServeStarted, &GizmosController::OnNewServe);
    Listen(Judge::GoalScored, &GizmosController::OnGoal);
    Listen(Judge::MatchEnded, &GizmosController::OnMatchEnd);
    Listen(PlayerInputCharacterCommander::SwipeTimed_E, &GizmosController::OnSwipeTimed);
    Listen(PlayerInputCharacterCommander::SwipeCleared_E, &GizmosController::HideTrace);
}

void GizmosController::DisplayActionPoints(bool state, PlayerCourtSides side)
{
    if (IsBottom(side)) {
        _isBottomShown = state;
    } else if (IsTop(side)) {
        _isTopShown = state;
    }
}

void GizmosController::OnSetHitPoint(SetHitPointEventArgs& args)
{
    const Judge& judge = *Grid::JDG();
    if (!_isOpen || !args.IsExecuted || !args.ActualPosition) {
        return;
    }
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    bool isServe = judge.IsServing() || args.ShotType == ShotTypes::Serve;
    bool isOut = !judge.IsBallPosInTargetArea(*args.ActualPosition, args.ShotSourceCourtSide, isServe);
    bool isSlice = args.ShotPoint && args.ShotPoint->CommanderInputShotType == ShotTypes::Slice;
    Color color = isOut                                 ? palette.OutOfCourtShotPointColor
                  : isSlice                             ? palette.SliceShotPointColor
                  : args.ShotType == ShotTypes::Lob     ? palette.LobShotPointColor
                                                        : palette.CommonShotColor;
    CourtMark::Look look{.Shape = CourtMark::Shape::Disc, .Tint = WithAlpha(color, palette.ShotPointAlpha), .Size = 0.9f};
    if (IsBottom(args.ShotSourceCourtSide)) {
        _topHit->Hide();
        if (_isBottomShown) {
            look.Duration = 0.5f;
            _bottomHit->Show(*args.ActualPosition, look);
        }
    } else if (_isTopShown || (isOut && judge.OngoingMatchType() != MatchTypes::Replay)) {
        _topHit->Show(*args.ActualPosition, look);
    }
}

void GizmosController::OnSetMovePoint(const SetMovePointEventArgs& args)
{
    if (!_isOpen || !IsBottom(args.CourtSide) || !_isBottomShown || !args.IsExecuted || args.IsContinuesMotion) {
        return;
    }
    if (!args.Position) {
        _bottomMove->Hide();
        return;
    }
    float alpha = MatchIndicatorsColorPalette::Instance().MovePointIndicatorAlpha;
    _bottomMove->Show(*args.Position, {.Shape = CourtMark::Shape::Arrows,
                                       .Tint = WithAlpha(Color::White(), alpha),
                                       .Size = args.IsAutoadjustment ? 0.5f : 1.0f,
                                       .Spin = args.IsFastMotion ? 1000.0f : 180.0f});
}

void GizmosController::OnScoreCheck(const BallOnGroundScoreCheckEventArgs& args)
{
    if (!_isBounceAwaited || !args.IsOnGroundCheck) {
        return;
    }
    _isBounceAwaited = false;
    _footprint->Show(FootprintPlace(args.BouncePosition, args.OutOfTargetareaDistance),
                     {.Shape = CourtMark::Shape::Footprint,
                      .Tint = MatchIndicatorsColorPalette::Instance().GeneralBallFootprintColor,
                      .Size = 2.0f * BallMotion::BallFootprintRadius() + 0.1f,
                      .Duration = 2.0f});
}

void GizmosController::OnGoal()
{
    _isOpen = false;
    for (CourtMark* mark : {_bottomHit, _topHit, _bottomMove}) {
        mark->Hide();
    }
}

void GizmosController::OnMatchEnd()
{
    OnGoal();
    _footprint->Hide();
    HideTrace();
}

// The swipe.

void GizmosController::OnSwipeTimed(const SwipeState&, TimingState timing)
{
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    Color color = palette.GetTimingColor(timing);
    _trace->SetColor(WithAlpha(color, 0.1f), WithAlpha(color, palette.SwipeTraceAlpha));
    _trace->SetEnabled(true);
}

void GizmosController::HideTrace()
{
    _trace->SetEnabled(false);
}

void GizmosController::Frame()
{
    const Court* court = Court::Instance();
    auto swipe = court ? court->LastTouch() : nullptr;
    if (_trace->IsEnabled() && swipe) {
        Vector3 above{0.0f, 0.03f, 0.0f};
        _trace->SetPoints({swipe->SwipeStartPos + above, swipe->SwipeEndPos + above});
    }
    ShowPreview();
}

/// From where the racket will meet the ball to the shot circle.
void GizmosController::ShowPreview()
{
    const Judge* judge = Grid::JDG();
    const ShotCircleUI* circle = SceneObject::FindFirst<ShotCircleUI>();
    const Character* player = judge ? judge->BottomPlayer() : nullptr;
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    bool isServing = judge && judge->IsServing() && IsBottom(judge->ServeSide());
    bool isOwnShot = ball && ball->HitInfo() && IsBottom(ball->HitInfo()->ShotFromCourtSide);
    bool isComing = ball && ball->AdjustmentParameters() && ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful();
    _preview->SetEnabled(circle && circle->IsShown() && player && (isServing || isComing || isOwnShot));
    if (!_preview->IsEnabled()) {
        return;
    }

    Vector3 start = player->RootTransform().Position() + Vector3{0.0f, 1.5f, 0.0f};
    if (isServing || (isOwnShot && ball->HitInfo()->ShotType == ShotTypes::Serve)) {
        start = ServeGame::Instance()->ServePlayerPosition + SwipeTarget::ServeOffset;
    } else if (isOwnShot) {
        start = ball->HitInfo()->StartPos;
    } else if (isComing) {
        start = ball->BallReturnPosition();
    }
    Vector3 end = circle->Transform().Position();
    float top = circle->CurrentType() == ShotCircleGizmoTypes::Lob ? PhysicConsts::Tuned().MinLobHeight : PhysicConsts::netHeight + 0.5f;
    std::vector<Vector3> points;
    for (int i = 0; i < PreviewPoints; ++i) {
        float t = static_cast<float>(i) / PreviewPoints;
        Vector3 point = Lerp(start, end, t);
        point.y = start.y + (4.0f * top - 3.0f * start.y) * t + (2.0f * start.y - 4.0f * top) * t * t;
        points.push_back(point);
    }
    bool isStruck = player->GameBehaviour().ExecutedShotPoint() != nullptr;
    Color color = isStruck ? Color::White() : Color{0.8f, 0.8f, 0.8f, 1.0f};
    _preview->SetColor(WithAlpha(color, 0.0f), WithAlpha(color, isStruck ? 0.75f : 0.4f));
    _preview->SetPoints(std::move(points));
}

} // namespace Orvanne::Kestrune
