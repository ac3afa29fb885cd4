/*
 * Turns match events into marks on the court: shot and move points, the ball's footprint, the
 * serve aim, the swipe and the expected way of the shot. Created makes all of them once; the
 * handlers then show, move or hide them, and Frame updates those that follow something. A new
 * serve opens the display of shot and move points and a goal closes it. The serve aim is shared:
 * the live serve uses it, and so do recorded shots in a review, whose state is in _recordedCircle.
 */
#include "game/ui/match/GizmosController.h"

#include "engine/graphics/LineRenderer.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/ai/PluginAgent.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/JoystickCommands.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/input/SwipeState.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"
#include "game/replay/AnimationReplayController.h"
#include "game/scene/EnviromentController.h"
#include "game/ui/match/CourtMark.h"
#include "game/ui/match/DebugMarks.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"
#include "game/ui/match/ShotCircleUI.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GizmosController> gizmosControllerType;

constexpr int PreviewPoints = 16;

Color WithAlpha(Color color, float alpha)
{
    return {color.r, color.g, color.b, alpha};
}

/// A ball that touches the line is shown on it, and one that was out beside it.
Vector3 FootprintPlace(Vector3 bounce, Vector3 outside)
{
    const GizmosController::Switches& developer = GizmosController::Developer();
    if (!developer.UseBallFootprintAdjustmentNearLines) {
        return bounce;
    }
    float distance = outside.Length();
    float radius = BallMotion::BallFootprintRadius();
    // Taking the whole excess away puts the footprint on the edge of the area. With a radius of
    // 0.1 and a shift of 0.1, a ball 0.06 out is drawn at 0.
    if (distance > 0.0f && distance < radius) {
        return bounce - outside;
    }
    // Too close to tell from a touch, so it is pushed out to radius plus shift: with the same
    // numbers, 0.15 becomes 0.2, while 0.3 stays as it is. A distance of zero also stays.
    if (distance > radius && distance < radius + developer.OutOfCourtBallFootprintShift) {
        return bounce - outside + outside.Normalized() * (radius + developer.OutOfCourtBallFootprintShift);
    }
    return bounce;
}

} // namespace

GizmosController::Switches& GizmosController::Developer()
{
    static ProcessState<Switches> switches;
    return *switches;
}

void GizmosController::Created()
{
    for (PlayerCourtSides side : BothSides) {
        std::string whose = IsBottom(side) ? "Own " : "Opponent's ";
        // Filled by position, so the order must match the members of Marks: shot, next shot, way,
        // next way.
        MarksOf(side) = {&CourtMark::Create(Object(), whose + "shot"),
                         &CourtMark::Create(Object(), whose + "next shot"), &CourtMark::Create(Object(), whose + "way"),
                         &CourtMark::Create(Object(), whose + "next way")};
    }
    _footprint = &CourtMark::Create(Object(), "Bounce");
    _heading = &CourtMark::Create(Object(), "Heading");
    _learned = &CourtMark::Create(Object(), "agent learn position");
    _bottomCircle = &ShotCircleUI::Create(Object(), PlayerCourtSides::BottomPlayer);
    _topCircle = &ShotCircleUI::Create(Object(), PlayerCourtSides::TopPlayer);
    _topCircle->SetEnabled(_isTopShown);
    // It belongs to neither side, as it serves both the live serve and the shots of a review.
    _serveAim = &ShotCircleUI::Create(Object(), PlayerCourtSides::None);
    _trace = &SceneObject::Create("Swipe", &Object()).Add<LineRenderer>();
    _trace->SetWidth(0.02f, 0.09f);
    // Frame reads _swipe whenever the trace is enabled, so it must stay off until OnSwipeTimed has
    // set one.
    _trace->SetEnabled(false);
    _preview = &SceneObject::Create("Way of the shot", &Object()).Add<LineRenderer>();
    _preview->SetWidth(0.015f, 0.075f);
    _preview->SetEnabled(false);
    SceneObject::Create("For developers", &Object()).Add<DebugMarks>();
}

void GizmosController::Enabled()
{
    Listen(CharacterGameBehaviour::SetHitPoint_E, &GizmosController::OnSetHitPoint);
    Listen(CharacterGameBehaviour::HitBall_E, &GizmosController::OnHitBall);
    Listen(CharacterMotion::SetMovePoint_E, &GizmosController::OnSetMovePoint);
    Listen(ServeGame::MiniGameUpdated, &GizmosController::OnServeGame);
    Listen(BallMotion::BallOnGround_E, &GizmosController::OnBallOnGround);
    Listen(Judge::BallOnGroundScoreCheck_E, &GizmosController::OnScoreCheck);
    Listen(Judge::NewServeStarted, &GizmosController::OnNewServe);
    Listen(Judge::GoalScored, &GizmosController::OnGoal);
    Listen(Judge::MatchEnded, &GizmosController::OnMatchEnd);
    Listen(PluginAgent::Learned_E, &GizmosController::OnLearned);
    Listen(AnimationReplayController::Indicator_E, &GizmosController::OnRecordedMark);
    Listen(AnimationReplayController::AnimationReplayScoreUpdated, &GizmosController::OnGoal);
    Listen(PlayerInputCharacterCommander::SwipeTimed_E, &GizmosController::OnSwipeTimed);
    Listen(PlayerInputCharacterCommander::SwipeCleared_E, &GizmosController::HideTrace);
    Listen(DevelopmentMenuSettings::Taken_E, &GizmosController::TellWhatIsShown);
}

void GizmosController::TellWhatIsShown(DevelopmentMenuSettings::AISettings& settings)
{
    // Here the settings are written, not read: they receive the present state of the switches.
    settings.BottomPlayerSettings.DisplayActionPoints = _isBottomShown;
    settings.TopPlayerSettings.DisplayActionPoints = _isTopShown;
}

void GizmosController::DisplayActionPoints(bool state, PlayerCourtSides side)
{
    // Takes effect on the circle at once, but marks already on the court stay until their time is
    // over or something hides them. A side that is neither bottom nor top changes nothing.
    if (IsBottom(side)) {
        _isBottomShown = state;
        _bottomCircle->SetEnabled(state);
    } else if (IsTop(side)) {
        _isTopShown = state;
        _topCircle->SetEnabled(state);
    }
}

void GizmosController::OnSetHitPoint(SetHitPointEventArgs& args)
{
    const Judge& judge = *Grid::JDG();
    // Both positions are needed: a planned shot is drawn at Position, an executed one at
    // ActualPosition.
    if (!_isOpen || !args.Position || !args.ActualPosition) {
        return;
    }
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    bool isServe = judge.IsServing() || args.ShotType == ShotTypes::Serve;
    // Only an executed shot can count as out; a planned one keeps the colour of its kind.
    bool isOut =
        args.IsExecuted && !judge.IsBallPosInTargetArea(*args.ActualPosition, args.ShotSourceCourtSide, isServe);
    bool isSlice = args.ShotPoint && args.ShotPoint->CommanderInputShotType == ShotTypes::Slice;
    // The first match wins: a lob that goes out has the colour for out, and a slice is judged by
    // what the commander asked for, not by the resulting type.
    Color color = isOut                             ? palette.OutOfCourtShotPointColor
                  : isSlice                         ? palette.SliceShotPointColor
                  : args.ShotType == ShotTypes::Lob ? palette.LobShotPointColor
                                                    : palette.CommonShotColor;
    CourtMark::Look look{
        .Shape = CourtMark::Shape::Disc, .Tint = WithAlpha(color, palette.ShotPointAlpha), .Size = 0.9f};
    constexpr float aMoment = 0.5f;
    if (IsBottom(args.ShotSourceCourtSide)) {
        if (args.IsExecuted) {
            // The player's own stroke answers the opponent's shot, so that mark has done its work,
            // even if own points aren't shown.
            _top.hit->Hide();
        }
        if (args.IsExecuted && _isBottomShown) {
            look.Duration = aMoment;
            _bottom.hit->Show(*args.ActualPosition, look);
        }
    } else if (_isTopShown || (isOut && !judge.IsReplaying())) {
        if (args.IsExecuted) {
            _top.hit->Show(*args.ActualPosition, look);
        } else {
            look.Duration = aMoment;
            _top.nextHit->Show(*args.Position, look);
        }
    }
}

void GizmosController::OnSetMovePoint(const SetMovePointEventArgs& args)
{
    // The steps of a continuous motion would move the bottom player's mark all the time, so they
    // need a switch of their own.
    bool isHiddenStep =
        IsBottom(args.CourtSide) && args.IsContinuesMotion && !Developer().IsDisplayMovePointsForContinuesMotions;
    if (!_isOpen || !IsGeezmosDisplayedForPlayer(args.CourtSide) || isHiddenStep) {
        return;
    }
    CourtMark& mark = args.IsExecuted ? *MarksOf(args.CourtSide).move : *MarksOf(args.CourtSide).nextMove;
    // An event without a position takes the mark away.
    if (!args.Position) {
        mark.Hide();
        return;
    }
    float alpha = MatchIndicatorsColorPalette::Instance().MovePointIndicatorAlpha;
    // Speed shows in the spin: 180 degrees a second is half a turn, 1000 nearly three turns. An
    // automatic adjustment gets a mark of half the size.
    mark.Show(*args.Position, {.Shape = CourtMark::Shape::Arrows,
                               .Tint = WithAlpha(Color::White(), alpha),
                               .Size = args.IsAutoadjustment ? 0.5f : 1.0f,
                               .Spin = args.IsFastMotion ? 1000.0f : 180.0f});
}

void GizmosController::OnHitBall()
{
    // Each hit allows one footprint. A bounce kept from the shot before is dropped, or it would be
    // drawn when this ball lands.
    _isBounceAwaited = true;
    _comingBounce.reset();
}

void GizmosController::OnScoreCheck(const BallOnGroundScoreCheckEventArgs& args)
{
    // A check made on the ground is drawn at once. One made earlier waits for OnBallOnGround, and
    // only the first is kept, so later checks of the same flight don't replace it.
    if (args.IsOnGroundCheck) {
        ShowFootprint(args);
    } else if (!_comingBounce) {
        _comingBounce = args;
    }
}

void GizmosController::OnBallOnGround()
{
    // Taken out as it is read, so the next touch of the ground doesn't draw it again.
    if (auto bounce = std::exchange(_comingBounce, std::nullopt)) {
        ShowFootprint(*bounce);
    }
}

void GizmosController::ShowFootprint(const BallOnGroundScoreCheckEventArgs& bounce)
{
    // Clears the flag as it tests it: further bounces after the same hit leave no footprint.
    if (std::exchange(_isBounceAwaited, false)) {
        constexpr int newYork = 13;
        const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
        bool isNewYork = Grid::ENV() && Grid::ENV()->CurrentClubType() == newYork;
        // The size is the full width, twice the radius. The footprint isn't bound to _isOpen and
        // HideMarks leaves it alone, so it can still be seen after the point has ended.
        _footprint->Show(FootprintPlace(bounce.BouncePosition, bounce.OutOfTargetareaDistance),
                         {.Shape = CourtMark::Shape::Footprint,
                          .Tint = isNewYork ? palette.NewYorkBallFootprintColor : palette.GeneralBallFootprintColor,
                          .Size = 2.0f * BallMotion::BallFootprintRadius(),
                          .Duration = 2.0f});
    }
}

/// A finger aims as it swipes; a gamepad needs to see its aim before it strikes.
void GizmosController::OnServeGame(const MiniGameUpdateEventArgs& serve)
{
    // An update while the marker is off changes nothing, and neither does any status not named
    // here; the aim stays as it was.
    if (serve.Status == ServeMiniGameStatus::Update && ServeGame::Instance()->IsDisplayShotMarker) {
        _serveAim->SetType(true, ShotCircleGizmoTypes::Serve, serve.Timing, true);
        _serveAim->ShowAt(serve.Position, serve.Radius);
    } else if (serve.Status == ServeMiniGameStatus::None || serve.Status == ServeMiniGameStatus::End) {
        _serveAim->Hide();
    }
}

/// In a review: what the player saw himself, and how his shot was.
void GizmosController::OnRecordedMark(const IndicatorAction& mark, const IndicatorAction* stroke)
{
    if (!_isOpen) {
        return;
    }
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    bool isExecuted = mark.IndicatorType == IndicatorActionType::ExecutedShotPoint ||
                      mark.IndicatorType == IndicatorActionType::ExecutedMovePoint;
    // Move points need no more than their mark: shown or hidden as recorded, with the spins of the
    // live match.
    if (!mark.IsShotPoint()) {
        CourtMark& way = isExecuted ? *_bottom.move : *_bottom.nextMove;
        mark.IsExisted ? way.Show(mark.Position, {.Shape = CourtMark::Shape::Arrows,
                                                  .Tint = WithAlpha(Color::White(), palette.MovePointIndicatorAlpha),
                                                  .Spin = mark.IsFastMotion ? 1000.0f : 180.0f})
                       : way.Hide();
        return;
    }
    if (!mark.IsExisted) {
        _bottom.hit->Hide();
        // A struck circle is left to run out by itself in ShowRecordedCircle; one not yet struck
        // has no end of its own and must be removed here.
        if (_recordedCircle && !_recordedCircle->isStruck) { // he thought better of it
            _serveAim->Hide();
            _recordedCircle.reset();
        }
        return;
    }
    if (isExecuted) {
        Color color = mark.IsInTargetArea ? palette.CommonShotColor : palette.OutOfCourtShotPointColor;
        _bottom.hit->Show(mark.Position,
                          {.Tint = WithAlpha(color, palette.ShotPointAlpha), .Size = 0.9f, .Duration = 1.0f});
    }
    // Who steers his aim shows where it is only as he strikes.
    bool isServe = mark.ShotType == ShotTypes::Serve;
    // An executed shot always gets its circle. A planned one gets it only if its place was fixed
    // and it isn't a serve.
    if (isExecuted || !(mark.IsDynamicPosition || isServe)) {
        // Often the ball's way wasn't known yet: one that he met was in reach.
        _serveAim->SetType(mark.IsAdjustmentSuccessful || isServe || stroke, ShotCircleUI::TypeOf(mark.ShotType),
                           mark.TimingState, true);
        bool wasSeen = !mark.IsDynamicPosition && !isServe;
        // An executed shot other than a serve is drawn where it was planned. Both radii start
        // equal, so the circle keeps its size unless a stroke follows. It stays half a second if
        // it was seen before, otherwise longer with a larger radius: 0.6 gives 0.7 seconds.
        RecordedCircle circle{isExecuted && !isServe ? mark.PlannedPosition : mark.Position, mark.Value, mark.Value,
                              wasSeen ? 0.5f : mark.Value + 0.1f, isExecuted};
        // The recording already knows the stroke, so the circle can shrink to the stroke's radius
        // just in time: 30 frames of 0.02 seconds make 0.6 seconds.
        if (!isExecuted && stroke) {
            circle.lastRadius = stroke->Value;
            circle.timeLeft = static_cast<float>(stroke->FrameNumber - mark.FrameNumber) * Time::FixedDeltaTime();
        }
        _serveAim->ShowAt(circle.position, circle.radius, isExecuted);
        _recordedCircle = circle;
    }
}

/// It narrows while the ball comes, as it did in the match.
void GizmosController::ShowRecordedCircle()
{
    RecordedCircle& circle = *_recordedCircle;
    float passed = Time::DeltaTime();
    // Also keeps the division below from meeting a zero.
    if (circle.timeLeft > passed) {
        // Dividing by the time still left makes it narrow evenly. From 1 to 0.4 in 0.6 seconds
        // with steps of 0.1, the radius goes to 0.9, then 0.8, and so on.
        circle.radius = Lerp(circle.radius, circle.lastRadius, passed / circle.timeLeft);
        circle.timeLeft -= passed;
        // ShowAt comes after the new radius is set, so the circle drawn is that of this frame.
        _serveAim->ShowAt(circle.position, circle.radius, circle.isStruck);
    } else if (circle.isStruck) {
        // Only a struck circle ends with its time. One still awaited keeps its last size until the
        // stroke or its removal is recorded.
        _serveAim->Hide();
        _recordedCircle.reset();
    }
}

void GizmosController::OnLearned(Vector3 position)
{
    if (Developer().IsDisplayLearnedActions) {
        // The learned position is relative to the middle of the court.
        _learned->Show(CourtAreas::Current()->CourtCenterPoint.Position() + position,
                       {.Shape = CourtMark::Shape::Ring, .Tint = {1.0f, 0.0f, 1.0f, 1.0f}, .Duration = 1.0f});
    }
}

void GizmosController::OnNewServe()
{
    // Clears what the last point left before new marks are let in.
    HideMarks();
    _isOpen = true;
}

void GizmosController::OnGoal()
{
    // From here on, shot and move points are ignored until the next serve, so late events can't
    // bring marks back. The scores of a replay come through here too.
    _isOpen = false;
    HideMarks();
}

void GizmosController::HideMarks()
{
    // Marks holds only pointers, so these copies hide the real marks.
    for (const Marks& marks : {_bottom, _top}) {
        for (CourtMark* mark : {marks.hit, marks.nextHit, marks.move, marks.nextMove}) {
            mark->Hide();
        }
    }
    _serveAim->Hide();
    // Without this, the next Frame would show the circle again.
    _recordedCircle.reset();
}

void GizmosController::OnMatchEnd()
{
    // Beyond the end of a point, the footprint and the swipe must go too, since HideMarks covers
    // neither.
    OnGoal();
    _footprint->Hide();
    HideTrace();
}

// The swipe.

void GizmosController::OnSwipeTimed(const std::shared_ptr<SwipeState>& swipe, TimingState timing)
{
    // The swipe is shared and not copied: Frame reads its ends each time, so the trace follows any
    // change to it.
    _swipe = swipe;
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
    if (_trace->IsEnabled()) {
        // Lifted a little, so that the line doesn't lie in the ground.
        Vector3 above{0.0f, 0.03f, 0.0f};
        _trace->SetPoints({_swipe->SwipeStartPos + above, _swipe->SwipeEndPos + above});
    }
    const Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    if (_bottom.move->IsShown() && player) {
        if (const auto& motion = player->AnimatedMovementSystem().CurrentMotion()) {
            _bottom.move->MoveTo(motion->MotionParametrs.TargetPos); // it may be led elsewhere on the way
        }
    }
    if (_recordedCircle) {
        ShowRecordedCircle();
    }
    ShowPreview();
    ShowHeading();
}

void GizmosController::ShowHeading()
{
    const Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    const auto* gamepad = player ? player->Object().Get<JoystickCommands>() : nullptr;
    if (!gamepad || !Developer().IsDisplayAgentLearnMovePosition) {
        _heading->Hide();
    } else if (_heading->IsShown()) {
        // Moved and not shown again: Show would let it grow from nothing whenever it jumps by more
        // than 0.2.
        _heading->MoveTo(gamepad->AgentLearnMovePosition);
    } else {
        _heading->Show(gamepad->AgentLearnMovePosition, {.Tint = {1.0f, 0.0f, 0.0f, 1.0f}, .Size = 0.7f});
    }
}

/// From where the racket will meet the ball to the shot circle.
void GizmosController::ShowPreview()
{
    const Judge* judge = Grid::JDG();
    const Character* player = judge ? judge->BottomPlayer() : nullptr;
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    bool isServing = judge && judge->IsServing() && IsBottom(judge->ServeSide());
    bool isOwnShot = ball && ball->HitInfo() && IsBottom(ball->HitInfo()->ShotFromCourtSide);
    bool isComing = ball && ball->AdjustmentParameters() && ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful();
    bool isReplay = judge && judge->IsReplaying();
    // The way ends at the bottom circle, so it needs that circle. It also needs a reason: an own
    // serve, a ball that will be reached, or an own shot in flight. A replay has none.
    _preview->SetEnabled(_bottomCircle->IsShown() && player && !isReplay && (isServing || isComing || isOwnShot));
    if (!_preview->IsEnabled()) {
        return;
    }

    Vector3 start = player->RootTransform().Position() + Vector3{0.0f, 1.5f, 0.0f};
    // The order matters: a serve starts at its own place, an own shot where it was struck, and
    // only then does a coming ball count. The first value, 1.5 above the player, is used if none
    // fits.
    if (isServing || (isOwnShot && ball->HitInfo()->ShotType == ShotTypes::Serve)) {
        start = ServeGame::Instance()->ServePlayerPosition + SwipeTarget::ServeOffset;
    } else if (isOwnShot) {
        start = ball->HitInfo()->StartPos;
    } else if (isComing) {
        start = ball->BallReturnPosition();
    }
    Vector3 end = _bottomCircle->Transform().Position();
    // The height at the middle of the way: for a lob the least height of lobs, otherwise half a
    // unit above the net.
    float top = _bottomCircle->CurrentType() == ShotCircleGizmoTypes::Lob ? PhysicConsts::Tuned().MinLobHeight
                                                                          : PhysicConsts::netHeight + 0.5f;
    std::vector<Vector3> points;
    for (int i = 0; i < PreviewPoints; ++i) {
        // t ends at 15/16, so the line stops just short of the circle's middle.
        float t = static_cast<float>(i) / PreviewPoints;
        Vector3 point = Lerp(start, end, t);
        // A parabola through start.y at t = 0, top at t = 0.5 and the ground at t = 1. With
        // start.y = 1 and top = 1.5 it is 1 + 3t - 4t², which gives 1, 1.5 and 0.
        point.y = start.y + (4.0f * top - 3.0f * start.y) * t + (2.0f * start.y - 4.0f * top) * t * t;
        points.push_back(point);
    }
    bool isStruck = player->GameBehaviour().ExecutedShotPoint() != nullptr;
    Color color = isStruck ? Color::White() : Color{0.8f, 0.8f, 0.8f, 1.0f};
    // Invisible at the player and clearer towards the circle; once the shot is struck the line is
    // stronger.
    _preview->SetColor(WithAlpha(color, 0.0f), WithAlpha(color, isStruck ? 0.75f : 0.4f));
    _preview->SetPoints(std::move(points));
}

} // namespace Orvanne::Kestrune
