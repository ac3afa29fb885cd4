/*
 * Each update takes a basic view from the player's place, draws it back along its own direction
 * until what matters in the rally fits, and lets a spring carry the camera there. The event
 * handlers choose what the near end follows and how fast, and FixedStep notes the players' places
 * so that frames between two steps can be drawn smoothly. UpdateView keeps the order: reference
 * point, focus, PlaceFor, FitRally, Zoom, Glide. ZoomOutFit answers through shared fields, which
 * UpdateView resets before the fitting and reads after it.
 */
#include "game/cameras/MaxZoomCamera.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/AutoAdjustmentEventArgs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MaxZoomCamera> maxZoomCameraType;

constexpr Vector3 OpponentMiddle{0.0f, 1.1f, 0.0f};
constexpr float NarrowestAspect = 6.0f / 13.0f;
/// A second: the camera is some sixth of a second late.
constexpr float Stiffness = 12.0f;

Ball* CurrentBall()
{
    // Null while there is no ball motion or no ball, so callers have to test it.
    return Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
}

float HalfTan(float degrees)
{
    return std::tan(degrees * 0.5f * DegreesToRadians);
}

} // namespace

/// A spring that is damped just so that it never swings past.
void MaxZoomCamera::Glide::Follow(Vector3 target, float time)
{
    // The exact solution for the whole time span, not a small step, so a long frame can't make it
    // overshoot or shake. From rest and 1 m away, after 1/12 s: change is 1, left is 0.37, so 0.74
    // m remain and the velocity is -4.4. Both away and change are taken before either field is
    // written.
    Vector3 away = value - target;
    Vector3 change = (velocity + away * Stiffness) * time;
    float left = std::exp(-Stiffness * time);
    velocity = (velocity - change * Stiffness) * left;
    value = target + (away + change) * left;
}

void MaxZoomCamera::Describe(Fields& fields)
{
    CameraPointController::Describe(fields);
    fields("playerOffsetScale", &MaxZoomCamera::_playerOffsetScale)("offsetZ", &MaxZoomCamera::_cameraOffsetParamsZ)(
        "offsetY", &MaxZoomCamera::_cameraOffsetParamsY)("pitch", &MaxZoomCamera::_cameraRotationParamsY)(
        "minPitch", &MaxZoomCamera::_minPitchAngle)("maxPitch", &MaxZoomCamera::_maxPitchAngle);
}

void MaxZoomCamera::Enabled()
{
    Listen(Judge::NewServeStarted, &MaxZoomCamera::OnNewServe);
    Listen(CharacterCommander::SetMovePointCommand_E, &MaxZoomCamera::OnMoveCommand);
    Listen(CharacterAutoAdjustment::AutoAdjustment_E, &MaxZoomCamera::OnAutoAdjustment);
    Listen(CharacterGameBehaviour::HitBall_E, &MaxZoomCamera::OnHitBall);
}

void MaxZoomCamera::FixedStep()
{
    Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
        return;
    }
    // The former place moves into before, and the new one into now. DrawnPlace blends the two.
    _bottomSteps = {_bottomSteps.now, judge->BottomPlayer()->RootTransform().Position()};
    _topSteps = {_topSteps.now, judge->TopPlayer()->RootTransform().Position()};
}

// A step of 0.2 m at half the step's time is drawn 0.1 m on its way; a jump of 3 m is drawn at its
// end at once.
Vector3 MaxZoomCamera::DrawnPlace(bool isTop) const
{
    const Steps& steps = isTop ? _topSteps : _bottomSteps;
    // A new place for the next point is no way to go.
    return Distance(steps.before, steps.now) > 1.0f ? steps.now : Lerp(steps.before, steps.now, Time::StepFraction());
}

void MaxZoomCamera::ApplyToCamera(Camera& camera)
{
    CameraPointController::ApplyToCamera(camera);
    if (camera.Aspect() <= NarrowestAspect) {
        // The view's width goes with the tangent times the aspect, so the tangent grows as the
        // aspect shrinks. At an aspect of 0.4 it becomes 0.46 / 0.4, some 1.15 times as large.
        float halfTan = HalfTan(FieldOfView) * NarrowestAspect / camera.Aspect();
        camera.SetFieldOfView(2.0f * std::atan(halfTan) * RadiansToDegrees);
    }
}

void MaxZoomCamera::OnNewServe()
{
    Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
        return;
    }
    // Both steps get the same place, so nothing is blended from the last point's positions. The
    // current reference point is left alone: the view slides to the player at 10 m/s unless the
    // next update is instant.
    _bottomSteps.before = _bottomSteps.now = judge->BottomPlayer()->RootTransform().Position();
    _topSteps.before = _topSteps.now = judge->TopPlayer()->RootTransform().Position();
    _lastInGameBallPosition = {};
    _targetRefPoint = _bottomSteps.now;
    _trackingTarget = TrackingTarget::Player;
    _trackingSpeed = 10.0f;
    _movementPosition.reset();
    _middlePos = false;
}

void MaxZoomCamera::OnMoveCommand(const SetMovePointCommandEventArgs& args)
{
    Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || args.CommandSource != CommanderTypes::Human || !IsBottom(args.CourtSide)) {
        return;
    }
    // While the opponent's shot is in play, a move command doesn't take the view off the planned
    // return point. The place is still noted below, because OnHitBall may turn to recovery later.
    bool isOwnShotInPlay = IsBottom(judge->LastShotFromSide());
    if (isOwnShotInPlay || (judge->IsServing() && IsTop(judge->ServeSide()))) {
        _trackingTarget = TrackingTarget::Recovery;
        _trackingSpeed = _recoveryTrackingSpeed;
    }
    _lastRecoveryPosition = args.Position;
    bool isPortrait = Screen::IsPortrait();
    float z = args.Position.z;
    // Going back means at least to z = -11 or -14, plus a margin behind it. In landscape, a player
    // at -10 sent to -12 gives -14 and then -16.5; sent forward to -8 it gives -10.5. During a
    // serve it ends at -18.
    if (z < judge->BottomPlayer()->RootTransform().Position().z) {
        z = std::min(z, isPortrait ? -11.0f : -14.0f);
    }
    z -= isPortrait ? 1.0f : 2.5f;
    if (judge->IsServing()) {
        z = std::max(z, -18.0f);
    }
    _movementPosition = {args.Position.x, args.Position.y, z};
    _middlePos = false;
}

void MaxZoomCamera::OnAutoAdjustment(const AutoAdjustmentEventArgs& plan)
{
    Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || !IsBottom(plan.CourtSide) || !plan.AdjustmentParametrs) {
        return;
    }
    const AdjustmentParametrs& adjustment = *plan.AdjustmentParametrs;
    Vector3 player = judge->BottomPlayer()->RootTransform().Position();
    // The lower limit keeps the divisions below from a time of zero.
    float time = Clamp(adjustment.TimeToBallReachReturnPoint, 0.1f, 10.0f);
    _lastAdjustmentPosition = {adjustment.BallPosAtReturnPoint.x, 0.0f, adjustment.BallPosAtReturnPoint.z};
    if (adjustment.IsAutoAdjustmentSuccessful()) {
        _trackingTarget = TrackingTarget::AdjustmentPoint;
        // At 2.5 times the needed speed the view is there after 40% of the ball's time: 5 m in 1 s
        // gives 12.5 m/s, so 0.4 s. The distance is from the old target, so it has to be measured
        // before that is overwritten.
        _trackingSpeed = Distance(_targetRefPoint, _lastAdjustmentPosition) * 2.5f / time;
        _targetRefPoint = _lastAdjustmentPosition;
    } else if (adjustment.AdjustmentSubType != AdjustmentSubType::NetHitProjection) {
        // A ball he won't reach is followed only halfway, from the player to where it goes, and in
        // 80% of its time. The limits keep a ball far out from dragging the view along. A shot
        // into the net changes neither target nor speed.
        _trackingTarget = TrackingTarget::FailedPoint;
        _lastAdjustmentPosition.x = Clamp(_lastAdjustmentPosition.x, -6.0f, 6.0f);
        _lastAdjustmentPosition.z = Clamp(_lastAdjustmentPosition.z, -15.0f, 15.0f);
        Vector3 middle = (player + _lastAdjustmentPosition) * 0.5f;
        _trackingSpeed = Distance(_targetRefPoint, middle) * 1.25f / time;
        _targetRefPoint = middle;
    }
    const Ball* ball = CurrentBall();
    if (!ball || !ball->HitInfo() || ball->HitInfo()->ShotType != ShotTypes::Serve) {
        return;
    }
    Vector3 target = ball->HitInfo()->TargetPos;
    // A serve that will land outside its box overrides what was chosen above: the view goes to the
    // middle between player and target, and FitRally then keeps the ball only half as far to the
    // side.
    if (!judge->BottomServeTargetArea().IsContainsInAreaBox(target, 0.0f)) {
        _trackingTarget = TrackingTarget::FailedPoint;
        _lastAdjustmentPosition = target;
        _targetRefPoint = (player + target) * 0.5f;
        _middlePos = true;
    }
}

void MaxZoomCamera::OnHitBall(const HitBallEventArgs& args)
{
    Judge* judge = Grid::JDG();
    if (!IsBottom(args.ShotFromSide) || !judge || !judge->BottomPlayer()) {
        return;
    }
    // Sent to recover, he is followed to the place of the last move command, unless his shot goes
    // out or into the net. Not sent, he has no place to go, and the old one must not hold the view
    // back.
    bool isRecovering = judge->BottomPlayer()->AnimatedMovementSystem().IsSentToRecover();
    const Ball* ball = CurrentBall();
    if (isRecovering && ball && !ball->IsBallFlyingOutOrHittingNet()) {
        _trackingTarget = TrackingTarget::Recovery;
        _trackingSpeed = _recoveryTrackingSpeed;
    }
    if (!isRecovering) {
        _movementPosition.reset();
    }
    _middlePos = false;
}

const Area& MaxZoomCamera::FocusArea() const
{
    // Needs a judge and the court, which UpdateView has tested. On his own serve the far end
    // narrows to the box he has to hit; a replay shows the whole far side.
    const Judge& judge = *Grid::JDG();
    bool isOwnServe = judge.IsServing() && IsBottom(judge.ServeSide()) && !judge.IsReplaying();
    return isOwnServe ? judge.TopServeTargetArea() : CourtAreas::Current()->TopArea;
}

/// The far end of the view, by at most that many metres.
void MaxZoomCamera::FollowFocus(float distance)
{
    const Area& area = FocusArea();
    // The three points glide separately, so a change from the serve's box to the whole side is a
    // slide and not a cut.
    _currentFocusPoint = MoveTowards(_currentFocusPoint, (area.TopLeftPos() + area.TopRightPos()) * 0.5f, distance);
    _currentLeftCornerPoint = MoveTowards(_currentLeftCornerPoint, area.TopLeftPos(), distance);
    _currentRightCornerPoint = MoveTowards(_currentRightCornerPoint, area.TopRightPos(), distance);
}

MaxZoomCamera::View MaxZoomCamera::PlaceFor(Vector3 player) const
{
    // 1 at the net, 0 behind the baseline.
    float nearNet = Clamp01((std::fabs(player.z) - 12.34f) / -11.34f);
    // From the near reference point to the far focus; it gives both the yaw and how far the camera
    // stands to the side.
    Vector3 along = _currentFocusPoint - _currentRefPoint;
    float yaw = std::atan2(along.x, along.z) * RadiansToDegrees;
    // The camera stands on the outer side and looks across the court. With the values of the
    // header and the player at x = 0, z = -12.34, a reference point 3 m to the right of the focus
    // gives x = 4.2, a height of 11.6, z = -25.2 and a pitch of 28.2 degrees.
    return {{(1.0f + 0.4f * nearNet) * _playerOffsetScale * -along.x,
             _cameraOffsetParamsY.y + _cameraOffsetParamsY.x * player.z,
             _cameraOffsetParamsZ.y - _cameraOffsetParamsZ.x * player.Length()},
            Quaternion::Euler(
                Clamp(_cameraRotationParamsY.y + _cameraRotationParamsY.x * player.z, _minPitchAngle, _maxPitchAngle),
                yaw * (_netYawScale + nearNet * (_baseLineYawScale - _netYawScale)), 0.0f)};
}

// Only ever moves the view back, which takes it farther from all its edges, so points fitted
// earlier stay inside. Needs a fresh _halfTan.
void MaxZoomCamera::ZoomOutFit(Vector3 target, float radius, View& view, bool isUpperEdge)
{
    auto fit = [&](float distance, float halfTan) {
        // One metre back gains only the sine of the half angle in distance to the edge. With a
        // tangent of 0.75 the sine is 0.6: a point 0.2 m inside that needs 0.5 m costs 0.3 / 0.6,
        // half a metre.
        float sine = halfTan / std::sqrt(1.0f + halfTan * halfTan);
        if (distance < radius) {
            view.position -= view.rotation * Vector3::Forward() * ((radius - distance) / sine);
            _isZoomedOut = true;
            // Each push restarts the wait before Zoom may come nearer.
            _zoomInTimer = _zoomInCooldown;
        } else {
            // The tightest point decides how much room there is to come nearer.
            _availableZoomInDistance = std::min(_availableZoomInDistance, (distance - radius) / sine);
        }
    };
    // Distance from an edge's plane, negative outside. It reads the view anew at each call, so the
    // lower edge is tested after the sides have moved it.
    auto inside = [&](Vector3 normal) { return Dot(view.rotation * normal.Normalized(), target - view.position); };
    fit(std::min(inside({-1.0f, 0.0f, _halfTan.x}), inside({1.0f, 0.0f, _halfTan.x})), _halfTan.x);
    fit(inside({0.0f, 1.0f, _halfTan.y}), _halfTan.y);
    if (isUpperEdge) {
        fit(inside({0.0f, -1.0f, _halfTan.y}), _halfTan.y);
    }
}

std::optional<Vector3>& MaxZoomCamera::TutorialRecoveryPosition()
{
    static ProcessState<std::optional<Vector3>> position;
    return *position;
}

Vector3 MaxZoomCamera::MovementPoint() const
{
    const std::optional<Vector3>& shown = TutorialRecoveryPosition();
    // Of two places the one farther back counts, as it is the harder one to keep in view. With
    // neither it is the court's middle.
    if (_movementPosition && shown) {
        return _movementPosition->z < shown->z ? *_movementPosition : *shown;
    }
    return _movementPosition.value_or(shown.value_or(Vector3::Zero()));
}

void MaxZoomCamera::FitRally(Vector3 player, Vector3 opponent, const Ball* ball, View& view)
{
    const Judge& judge = *Grid::JDG();
    bool isTopServing = judge.IsServing() && IsTop(judge.ServeSide());
    if (ball && ball->HitInfo() && IsBottom(ball->HitInfo()->ShotFromCourtSide)) {
        Vector3 target = MovementPoint();
        bool isShown = TutorialRecoveryPosition().has_value(); // all of it
        // In landscape a way far back is shown only 2 m behind him: at z = -10 with a target of
        // -16.5 the view fits -12. A lesson's place is never shortened.
        if (_movementPosition && !isShown && !Screen::IsPortrait() && target.z < -12.5f && target.z < player.z) {
            target.z = std::max(target.z, player.z - 2.0f);
        }
        ZoomOutFit(target, _movementBoundsRadius, view);
    }
    if (isTopServing) {
        ZoomOutFit(MovementPoint(), _movementBoundsRadius, view);
    }

    bool isPointOver = judge.IsServeWaitAfterScore();
    // After the first bounce the last place in flight is kept, so the view doesn't chase a ball
    // that rolls away.
    if (ball && !isPointOver && !judge.IsMatchEndTransition() && ball->BallBounceCount() == 0) {
        _lastInGameBallPosition = ball->Position();
        if (ball->Parametrs() && ball->IsBallFlyingOutOrHittingNet()) {
            // Nobody has to see how far out it flies.
            for (Vector3* seen : {&_lastAdjustmentPosition, &_lastInGameBallPosition}) {
                seen->x = Clamp(seen->x, -5.0f, 5.0f);
                seen->z = Clamp(seen->z, -14.0f, 14.0f);
            }
        }
        if (_middlePos) {
            _lastInGameBallPosition.x = (player.x + _lastInGameBallPosition.x) * 0.5f;
        }
    }
    // Has to come after the ball was noted: during a serve the court's middle stands for it.
    if (judge.IsServing()) {
        _lastInGameBallPosition = {};
    }

    if (_trackingTarget != TrackingTarget::FailedPoint && !isPointOver) {
        // The far corners, and the way to the net beside which the opponent may pass.
        float lane = 0.8f * (1.0f - Clamp01((std::fabs(_currentRefPoint.z) - 3.0f) / 9.34f));
        // The lane is 0.8 m when the reference point is 3 m from the net or nearer, and shrinks to
        // nothing at 12.34 m. Its two points lie at the net, that far inside the corners.
        Vector3 left = _currentLeftCornerPoint;
        Vector3 right = _currentRightCornerPoint;
        for (Vector3 corner :
             {left, Vector3{left.x + lane, left.y, 0.0f}, right, Vector3{right.x - lane, right.y, 0.0f}}) {
            ZoomOutFit(corner, 0.1f, view);
        }
    }
    if (_trackingTarget != TrackingTarget::Player && !isPointOver) {
        ZoomOutFit(_lastInGameBallPosition, _ballRadius, view);
    }
    ZoomOutFit(opponent + OpponentMiddle + Vector3{0.0f, 1.5f, 0.0f}, _playerBoundsRadius, view);
    ZoomOutFit(player + Vector3::Up(), _playerBoundsRadius, view);
    constexpr float farOut = 14.0f;
    bool isComing = ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide);
    if (isComing && !isPointOver && ball->BallBounceCount() == 0 && !ball->IsBallFlyingOutOrHittingNet()) {
        ZoomOutFit(ball->Position(), _ballRadius, view, true); // a lob flies over what is seen otherwise
    }
    if (ball && judge.IsReplaying() && std::fabs(ball->Position().z) < farOut) {
        ZoomOutFit(ball->Position(), _playerBoundsRadius, view); // who watches follows the ball
    }
}

/// Goes out at once and comes back slowly, so that the picture stays calm.
void MaxZoomCamera::Zoom(float required)
{
    float time = Time::DeltaTime();
    // What is required is either more than the present distance or 0. Going out is limited to 12
    // m/s, and coming back to 8 m/s once the wait is over; the wait runs only while there is half
    // a metre to spare, or the view would go in and out in turn.
    if (required > _currentZoomDistance) {
        _currentZoomDistance = MoveTowards(_currentZoomDistance, required, _zoomOutSpeed * time);
    } else if (_zoomInTimer > 0.0f) {
        if (_availableZoomInDistance >= 0.5f) {
            _zoomInTimer -= time;
        }
    } else {
        _currentZoomDistance = MoveTowards(_currentZoomDistance, required, _zoomInSpeed * time);
    }
}

void MaxZoomCamera::UpdateView(bool isInstant)
{
    Judge* judge = Grid::JDG();
    Camera* camera = Camera::Main();
    if (!judge || !judge->BottomPlayer() || !judge->TopPlayer() || !CourtAreas::Current() || !camera) {
        return;
    }
    float halfTan = HalfTan(camera->FieldOfView());
    _halfTan = {halfTan * camera->Aspect(), halfTan};

    Vector3 player = DrawnPlace(false);
    Vector3 opponent = DrawnPlace(true);
    const Ball* ball = CurrentBall();
    // After the point nobody has to see him walk far away.
    if (judge->IsServeWaitAfterScore() || judge->BallGroundTouchCount() > 1 ||
        (ball && ball->Position().z < player.z)) {
        opponent.x = Clamp(opponent.x, -5.0f, 5.0f);
    }

    // The other two targets keep the point that OnAutoAdjustment set; these two are read anew, as
    // they may change in between.
    if (_trackingTarget == TrackingTarget::Recovery) {
        _targetRefPoint = _lastRecoveryPosition;
    } else if (_trackingTarget == TrackingTarget::Player) {
        _targetRefPoint = player;
    }
    // In landscape a safe area narrower than the screen moves the near end 2 m back.
    bool hasCutOut = !Screen::IsPortrait() && Screen::SafeArea().width < static_cast<float>(Screen::Width());
    Vector3 target = _targetRefPoint + Vector3{0.0f, 0.0f, hasCutOut ? -2.0f : 0.0f};
    constexpr float atOnce = 1e6f;
    _currentRefPoint = MoveTowards(_currentRefPoint, target, isInstant ? atOnce : _trackingSpeed * Time::DeltaTime());
    FollowFocus(isInstant ? atOnce : _focusSpeed * Time::DeltaTime());
    if (isInstant) {
        _zoomInTimer = 0.0f;
    }

    // The fit starts from the distance already reached. If nothing pushes it farther back,
    // required is 0 and Zoom may come nearer; if something does, it is the whole distance from the
    // basic view.
    View view = PlaceFor(player);
    Vector3 back = view.rotation * -Vector3::Forward();
    View fitted{view.position + back * _currentZoomDistance, view.rotation};
    _isZoomedOut = false;
    _availableZoomInDistance = std::numeric_limits<float>::max();
    FitRally(player, opponent, ball, fitted);
    float required = _isZoomedOut ? Distance(fitted.position, view.position) : 0.0f;
    // A fit that would need more than 20 m is given up here, and the view may come in.
    if ((judge->IsReplaying() || (judge->IsServing() && IsTop(judge->ServeSide()))) && required > 20.0f) {
        required = 0.0f;
    }
    // After the point they may walk out of the picture.
    Zoom(judge->IsServeWaitAfterScore() ? std::min(required, _currentZoomDistance) : required);

    Vector3 place = view.position + back * _currentZoomDistance;
    // At the target and without velocity the spring has nothing left to do, so the two calls below
    // change nothing.
    if (isInstant) {
        _place = {place, {}};
        _direction = {-back, {}};
    }
    _place.Follow(place, Time::DeltaTime());
    _direction.Follow(-back, Time::DeltaTime());
    camera->Transform().SetPosition(_place.value);
    camera->Transform().SetRotation(Quaternion::LookRotation(_direction.value));
}

} // namespace Orvanne::Kestrune
