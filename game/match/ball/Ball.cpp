/*
 * Keeps the state of the ball through a shot: the hit, the flight, the receiver's plan, and the
 * events and look that follow from them. InitWithBallPhysics starts a shot and drops the old plan,
 * so InitWithAutoadjustment has to come after it. Each fixed step moves the timers and raises the
 * events that are due, and LateFrame places the drawn child between the last two steps. Reset
 * clears the shot, and DisableBall also switches the object off.
 */
#include "game/match/ball/Ball.h"

#include "engine/data/Format.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallView.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

namespace {

// Seconds.
constexpr float TimeBeforeShotToCheckIfBallIsOut = 0.2f;
// BeforeHitBall_E goes out once less than this is left until the hit.
constexpr float PreHitTime = 0.4f;
constexpr int MaxBounces = 4;

/// High balls look like lobs, whatever they were meant to be, to a player near the net.
bool IsHighForLocalPlayer(const HitInfo& hit, const V2_PhysicsBallMotionModelStrikeParams& strike)
{
    Vector3 player = IBallMatch::Current().GetPosition(PlayerCourtSides::BottomPlayer);
    if (hit.ShotType == ShotTypes::Slice || hit.ShotType == ShotTypes::Smash || std::fabs(player.z) > 5.0f) {
        return false;
    }
    float top = strike.summary(0.0f, 0).top.position.y;
    // The mean of the highest point and the height where the ball passes closest to the player.
    // Heights of 3 and 1.2 give 2.1, which is high; 2.5 and 1.2 give 1.85, which isn't.
    return (top + strike.closestTo(player).position.y) / 2.0f >= 2.0f;
}

// The order of the tests is the priority. A high ball gets the lob look and nothing else, and
// boost type 2 replaces the usual look, while type 1 is only added to it. A power shot that is a
// slice keeps the slice trail and gains the bright one.
BallDisplayType LookOf(const HitInfo& hit, const V2_PhysicsBallMotionModelStrikeParams& strike)
{
    using enum BallDisplayType;
    if (IsHighForLocalPlayer(hit, strike)) {
        return LobTrail;
    }
    if (hit.TypeActiveBoostTrail == 2) {
        return BoostDropShotTrail | SliceTrail;
    }
    BallDisplayType look = hit.ShotType == ShotTypes::Slice ? SliceTrail
                           : hit.ShotType == ShotTypes::Lob ? LobTrail
                           : hit.IsPowerShot                ? PowerTrail
                                                            : CommonTrail;
    if (hit.IsPowerShot) {
        look = look | BrightTrail;
    }
    if (hit.TypeActiveBoostTrail == 1) {
        look = look | BoostTrail;
    }
    return look;
}

const char* CodeOf(ShotTypes type)
{
    switch (type) {
    case ShotTypes::Slice:
        return "Sl";
    case ShotTypes::Serve:
        return "Sr";
    case ShotTypes::Lob:
        return "L";
    case ShotTypes::Smash:
        return "Sm";
    case ShotTypes::Volley:
        return "V";
    case ShotTypes::Difficult:
        return "D";
    case ShotTypes::QuickVolley:
        return "Vq";
    case ShotTypes::DifficultStretchVolley:
        return "Vd";
    default:
        return "N";
    }
}

} // namespace

void Ball::Created()
{
    // The other methods use the view unconditionally, so this has to run before them.
    _view = &SceneObject::Create("View", &Object()).Add<BallView>();
}

void Ball::InitWithBallPhysics(std::shared_ptr<Kestrune::HitInfo> hit,
                               const V2_PhysicsBallMotionModelStrikeParams& strike)
{
    // Must come before the hit is replaced and the bounces are zeroed, because it takes both from
    // the previous shot. The previous hit is null after a Reset.
    hit->UpdateHitInfoWithPreviousParametrs(_hitInfo.get(), _bounceCount);
    _hitInfo = std::move(hit);
    _parametrs = strike;
    _shotStartSpeed = strike.HitSpeed;
    _adjustmentParameters = nullptr;
    _isGoingToOutSent = _isReturnShotTimeSent = _isPreHitSent = false;
    _bounceCount = 0;
    _inFlightTime = 0.0f;
    ResetAdjustmentTimers();

    SetTrailType(LookOf(*_hitInfo, strike) | BallDisplayType::TrailReset);
    // LateFrame and the rising test start from this point, so nothing of the previous flight is
    // carried over.
    _previousPosition = Position();
    _isNetShot = strike.IsInCurrentBounceNetHit();
    _firstBouncePosition = strike.summary(0.0f, 0).falling.position;
    _secondBouncePosition = strike.summary(0.0f, 1).falling.position;
}

void Ball::SetGeometricInfo(const Kestrune::GeometricInfo& info)
{
    _geometricInfo = info;
    Transform().SetLocalPosition(info.position);
}

void Ball::PlaceAt(Vector3 position)
{
    Transform().SetPosition(position);
    // Without this LateFrame would draw the ball sliding over from its old place.
    _previousPosition = position;
}

void Ball::FixedStep()
{
    _inFlightTime += Time::FixedDeltaTime();
    _timeToReturnHit -= Time::FixedDeltaTime();
    // The timing events read the hit.
    if (_hitInfo) {
        RaiseTimingEvents();
    }
    // BallFlight moves the ball after this, at the end of the step. The position stored here is
    // then the older end of the stretch that LateFrame draws along.
    Vector3 position = Position();
    _isBallRising = position.y > _previousPosition.y;
    _previousPosition = position;
    _view->Transform().SetLocalRotation(_view->Transform().LocalRotation() * Quaternion::Euler(_geometricInfo.omega));

    // So that a recorded frame has it.
    if (_isTrailResetNew) {
        // The first step after SetTrailType leaves the flag in place, and the next one strips it.
        _isTrailResetNew = false;
    } else {
        _displayType = _displayType & ~BallDisplayType::TrailReset;
    }
    if (const CourtAreas* court = CourtAreas::Current()) {
        _courtSide = court->GetPointCourtSide(position);
    }
}

void Ball::RaiseTimingEvents()
{
    // Both -1 and 0 stand for a swing time that isn't known.
    bool isSwingKnown = _timeToStartReturnAnimation > 0.0f;
    if (isSwingKnown && !_isGoingToOutSent && !_hitInfo->IsBallFlyingToTargetArea &&
        _inFlightTime >= _timeToStartReturnAnimation - TimeBeforeShotToCheckIfBallIsOut) {
        // Each flag is set before its event goes out. Set afterwards, it could spoil the cleared
        // flags of a shot that a handler starts. With a swing due at 0.9 s, this event is due from
        // 0.7 s on.
        _isGoingToOutSent = true;
        BallGoingToOut_E.Invoke({*this, TimeBeforeShotToCheckIfBallIsOut});
    }
    if (isSwingKnown && !_isReturnShotTimeSent && _timeToStartReturnAnimation <= _inFlightTime) {
        _isReturnShotTimeSent = true;
        BallReturnShotTime_E.Invoke({*this});
    }
    if (!_isPreHitSent && _timeToReturnHit > 0.0f && _timeToReturnHit < PreHitTime) {
        _isPreHitSent = true;
        BeforeHitBall_E.Invoke({*this});
    }
}

void Ball::LateFrame()
{
    // Only the view is raised and smoothed, and the ball's own transform stays as the flight left
    // it.
    _view->Transform().SetPosition(RaisedForReceiver(Lerp(_previousPosition, Position(), Time::StepFraction())));
    if (!_hitInfo) {
        return;
    }
    // Timing is shown for balls hit from the top side, which the bottom player has to return, and
    // only with a successful plan.
    bool isForLocalPlayer = IsTop(_hitInfo->ShotFromCourtSide) && _adjustmentParameters &&
                            _adjustmentParameters->IsAutoAdjustmentSuccessful() && !IsBallFlyingOutOrHittingNet();
    if (isForLocalPlayer) {
        _view->ShowTiming(IBallMatch::Current().GetReturnTiming(_timeToReturnHit));
    } else {
        _view->HideTiming();
    }
}

bool Ball::IsBallFlyingOutOrHittingNet() const
{
    return (_parametrs && _parametrs->IsInCurrentBounceNetHit()) || (_hitInfo && !_hitInfo->IsBallFlyingToTargetArea);
}

// Needs a hit, and so do the two distances below that call it. The result may be null.
const Area* Ball::TargetArea() const
{
    const IBallMatch& match = IBallMatch::Current();
    return match.GetTargetShotArea(_hitInfo->ShotFromCourtSide, match.IsServing());
}

float Ball::DistanceToCourtLines() const
{
    const Area* area = TargetArea();
    bool isOutside;
    Vector3 distance;
    // The clamped position that the call returns isn't needed, just the overshoot that it writes.
    if (area) {
        area->ClampPositionToAreaBox(_hitInfo->TargetPos, isOutside, distance, 0.0f);
    }
    return distance.Length();
}

float Ball::DistanceToNearestCourtLine() const
{
    const Area* area = TargetArea();
    return area ? area->CalculatePositionToNearestBorder(_hitInfo->TargetPos) : 0.0f;
}

void Ball::InitWithAutoadjustment(std::shared_ptr<AdjustmentParametrs> plan)
{
    const AdjustmentPoint& point = *plan->AdjustmentPoint;
    _timeToStartReturnAnimation = point.MoveTime;
    float time = point.BallTimeToReachReturnPoint_Pure;
    // A pure time under 0.05 s is replaced by the other estimate. With 0.02 and 0.6 the result is
    // 0.6, and a report goes out if the point is a planned one with a move time.
    if (time < 0.05f) {
        time = point.BallTimeToReachReturnPoint;
        bool isPlannedPoint = point.PointType != AdjustmentSubType::None &&
                              point.PointType != AdjustmentSubType::NaNPoint &&
                              point.PointType != AdjustmentSubType::NetHitProjection;
        if (point.MoveTime > 0.0f && time >= 0.1f && isPlannedPoint) {
            Grid::BugReporter().SendAutoReport(
                "TimeToReturnHit ERROR", Format("BallTimeToReachReturnPoint: {0}, BallTimeToReachReturnPoint_Pure: {1}",
                                                time, point.BallTimeToReachReturnPoint_Pure));
        }
    }
    if (!plan->IsAutoAdjustmentSuccessful() && !plan->IsForcedForNetworkPlay) {
        // Below 0 this keeps BeforeHitBall_E from going out. The swing time set above stays, so
        // the other two events can still come.
        time = -1.0f;
    }
    _timeToReturnHit = time;
    // A hit in 0.9 s with an animation of 0.4 s gives 0.5. After a failed plan the time is -1
    // here, so this is negative too.
    _fixedTimeBeforeReturnAnimation =
        time - AnimationCustomTables::GetShotAnimationDuration(point.AdjustmentShotType, point.HandType);
    _isCharacterReturnThisBall = plan->IsAutoAdjustmentSuccessful();
    _ballReturnPosition = plan->BallPosAtReturnPoint;
    // Last, because the move leaves the parameter empty.
    _adjustmentParameters = std::move(plan);
}

void Ball::ResetAdjustmentTimers()
{
    _timeToStartReturnAnimation = -1.0f;
    _timeToReturnHit = -1.0f;
}

// Stretches the height in proportion, so the ground stays at 0 and the ball doesn't jump at the
// bounce. With a return height of 1 and a wanted 1.25 the factor is 1.25. It works between the
// first and the second bounce, and never lowers the ball.
Vector3 Ball::RaisedForReceiver(Vector3 position) const
{
    float missing = _customHitHeight.value_or(0.0f) - _ballReturnPosition.y;
    if (_customHitHeight && _bounceCount == 1 && missing > 0.0f) {
        position.y *= 1.0f + missing / _ballReturnPosition.y;
    }
    return position;
}

void Ball::SetTrailType(BallDisplayType flags)
{
    // Replaces the earlier flags and doesn't add to them, so callers combine what they want first.
    _displayType = flags;
    _isTrailResetNew |= Has(flags, BallDisplayType::TrailReset);
    _view->SetLook(flags);
}

bool Ball::OnPreBounce()
{
    // Counted before the comparison: contacts one to four return true, the fifth false.
    return ++_bounceCount <= MaxBounces;
}

void Ball::Reset()
{
    _hitInfo = nullptr;
    _parametrs.reset();
    _geometricInfo = {};
    _previousPosition = _firstBouncePosition = _secondBouncePosition = {};
    _shotStartSpeed = _inFlightTime = 0.0f;
    _bounceCount = 0;
    _isNetShot = _isScored = false;

    _adjustmentParameters = nullptr;
    _ballReturnPosition = {};
    // Zero here, not -1 as in ResetAdjustmentTimers; the events need a value above 0, so either
    // keeps them silent.
    _timeToReturnHit = _timeToStartReturnAnimation = _fixedTimeBeforeReturnAnimation = 0.0f;
    _isCharacterReturnThisBall = false;
    _isGoingToOutSent = _isReturnShotTimeSent = _isPreHitSent = false;

    _displayType = BallDisplayType::None;
    _isTrailResetNew = false;
    _view->HideBoost();
}

void Ball::DisableBall(float delay)
{
    if (delay <= 0.0f) {
        Reset();
        Object().SetActive(false);
    } else if (Object().IsActiveInScene()) {
        StartRoutine(DisableLater(delay));
    }
}

Routine Ball::DisableLater(float delay)
{
    co_await Seconds(delay);
    // A delay of 0 takes the immediate branch, so no further routine is started.
    DisableBall(0.0f);
}

std::string Ball::GetBallInfo() const
{
    if (!_hitInfo) {
        return {};
    }
    // The speed that he hits with is marked.
    return Format(_hitInfo->IsBallSpeedClamped()
                      ? "{0:0.0} {1:0.0} :{2:0.0}(<b>{3:0.0}</b>) : {4:0.0} {5:0.0} {6:0.0} {7:0.0} {8:0.0}"
                      : "{0:0.0} {1:0.0} : <b>{2:0.0}</b>({3:0.0}) : {4:0.0} {5:0.0} {6:0.0} {7:0.0} {8:0.0}",
                  _geometricInfo.velocity.Length(), _shotStartSpeed, _hitInfo->DesiredSpeed, _hitInfo->ClampedSpeed,
                  _hitInfo->SkillBasedSpeed, Position().y, _hitInfo->VirtualNetPos.y, CodeOf(_hitInfo->ShotType),
                  _geometricInfo.omega.Length());
}

// Speeds are scaled by the hit's modifier here but not in GetBallInfo: a launch at 30 with a
// modifier of 1.5 reads 45 here and 30 there.
std::string Ball::GetLog() const
{
    if (!_hitInfo) {
        return {};
    }
    return Format("Shot Type: {0}\nBall Height: {1}\nBounce Time: {2}\nCurrent Velocity: {3}\nCurrent Rotation Speed: "
                  "{4}\n"
                  "Start Speed: {5}\n",
                  _hitInfo->ShotType, Position().y, BounceTime(),
                  _geometricInfo.velocity.Length() * _hitInfo->SyntheticBallSpeedModifier,
                  _geometricInfo.omega.Length(), _shotStartSpeed * _hitInfo->SyntheticBallSpeedModifier) +
           _hitInfo->GetPhysicsLog();
}

} // namespace Orvanne::Kestrune
