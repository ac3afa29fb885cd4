#include "game/match/ball/V2_PhysicsBallMotionModel.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Range.h"
#include "game/core/Vector3Utils.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/ball/AimHintInfo.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallPhysicsDiagnostics.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/ball/LobHeight.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

namespace {

/// Millimetres, towards zero: what the opponent's device gets.
Vector3 Truncated(Vector3 v)
{
    auto truncated = [](float value) { return std::trunc(value * 1000.0f) / 1000.0f; };
    return {truncated(v.x), truncated(v.y), truncated(v.z)};
}

bool IsPerfect(TimingState timing)
{
    return timing == TimingState::Perfect || timing == TimingState::PerfectServe;
}

BounceSurface::Modifiers WeakBounceOf(const HitInfo& hit, const PlayerSkills& skills)
{
    if (!hit.IsWeakBounce) {
        return {};
    }
    auto precision = static_cast<float>(skills.GetSkillValue(SkillPointType::Precision));
    float factor = Range::GetRangeRelativeValue(precision, 50.0f, 120.0f, 0.8f, 1.2f);
    return {factor * (hit.IncomingShotType == ShotTypes::Serve ? 0.125f : 0.1625f), factor * -0.233f};
}

/// Difficult shots pass the net anywhere between well above it and in it, the farther away the more.
float CalcNetHeightModification(const HitInfo& hit)
{
    float distance = Clamp01(std::fabs(hit.StartPos.z) / PhysicConsts::courtLength);
    float upper = 0.1f + 0.2f * distance;
    float lower = hit.ShotType == ShotTypes::DifficultStretchVolley ? -0.8f + 0.5f * (1.0f - distance)
                                                                    : -0.3f + 0.2f * (1.0f - distance);
    return lower + Clamp01(hit.NormalRandomValue) * (upper - lower);
}

V2_PhysicsBallMotionModelStrikeParams StrikeOf(const AimHintInfo& aim, const HitInfo& hit)
{
    V2_PhysicsBallMotionModelStrikeParams strike(aim.Result(), aim.ResultError(),
                                                 BounceSurface(IBallMatch::Current().CourtSurface()));
    strike.SyntheticBallSpeedModifier = hit.SyntheticBallSpeedModifier;
    strike.HitSpeed = aim.StartVelocity().Length();
    return strike;
}

/// It ends on the ground or in the net.
bool IsSolved(const Trajectory& flight)
{
    Vector3 end = flight.end.position;
    return !Vector3Utils::IsNaNOrInfinity(end) && !Vector3Utils::IsNaNOrInfinity(flight.end.velocity) &&
           (std::fabs(end.y) < 0.05f || TennisBall::IsNetContact(end)) && std::isfinite(flight.bTime) &&
           flight.bTime > 0;
}

void Fly(Trajectory& flight, const TennisBall& ball, GeometricInfo launch)
{
    flight.findBounceTime(ball, launch, 0.0f);
    NetHit net = flight.netHeight(0.0f);
    if (net.height < PhysicConsts::netHeight && net.time > 0.0f && net.time < flight.bTime) {
        flight.bTime = net.time;
        flight.end = flight.evaluate(net.time);
    }
}

/// A few targets, like the foot of the net for a very hard serve, leave the solver without an answer: the ball is hit
/// straight at them.
void HitStraightIfUnsolved(V2_PhysicsBallMotionModelStrikeParams& strike, HitInfo& hit, Vector3 start, Vector3 target)
{
    Trajectory& flight = strike.trajectory;
    if (IsSolved(flight)) {
        return;
    }
    // Low from far behind the court it may know how to hit, but not when the ball comes down.
    Fly(flight, strike.ball, flight.begin);
    constexpr float speed = 40.0f;
    constexpr float nearest = 3.0f;
    if (float depth = std::fabs(target.z - start.z);
        !IsSolved(flight) && depth > nearest && depth < PhysicConsts::ApproximateMaxShotLength) {
        strike.HitSpeed = speed;
        Fly(flight, strike.ball, {start, (target - start).Normalized() * speed, {}});
    }
    if (Vector3 way{target.x - start.x, 0.0f, target.z - start.z}; !IsSolved(flight) && way.Length() > nearest) {
        // Nor does it get there flat: high, it does from anywhere.
        float length = std::min(way.Length(), PhysicConsts::ApproximateMaxShotLength);
        strike.HitSpeed = std::sqrt(length * PhysicConsts::gravityMagnitude);
        Vector3 direction = (way.Normalized() + Vector3::Up()).Normalized();
        Fly(flight, strike.ball, {start, direction * strike.HitSpeed, {}});
    }
    if (!IsSolved(flight)) {
        EngineLog::Warning(Format("A hit from {0} has no flight to its target: the ball falls", start));
        flight.findBounceTime(strike.ball, {start, {}, {}}, 0.0f);
        strike.HitSpeed = 0.0f;
    }
    hit.CorrectTargetPosition(strike.ExitPoint());
}

void ReportMiss(const HitInfo& hit, const PlayerSkills& skills, Vector3 middle, const AimHintInfo& aim, Vector3 actual)
{
    std::string text = Format(
        "CalculateStrikeParams Target error: StartPos = {0}, TargetPos = {1}, character_params = {2}, ShotType = {3}"
        ", hittype = {4}, shotH = {5:0.0} LobDepth {6:0.0}, Power = {7}\nOriginal target position: {8}"
        "Shot circle position: {9}Shot circle radius: {10}Error: {11}Actual error: {12}Actual bounce position: {13}"
        "Timing: {14}Never miss: {15}Input type: {16}",
        hit.StartPos, hit.TargetPos, skills.GetPhysicalValue(SkillPointType::Speed), hit.ShotType, hit.HandType,
        middle.y, middle.z, hit.Power, hit.OriginalTargetPosition, hit.ShotCirclePosition, hit.ShotCircleRadius,
        aim.ResultError(), Distance(aim.Result().end.position, actual), actual, hit.ShotTiming, hit.IsNeverMiss,
        hit.InputType);
    EngineLog::Warning(text);
    if (!IsFreePractice(IBallMatch::Current().MatchType())) {
        Grid::BugReporter().SendAutoReport(Format("Ball ({0}) missed shot circle", hit.ShotType), text);
    }
}

} // namespace

bool V2_PhysicsBallMotionModel::IsGuaranteed(const HitInfo& hit)
{
    const IBallMatch& match = IBallMatch::Current();
    if (match.IsPlayedRemotely(hit.ShotFromCourtSide)) {
        return hit.IsNeverMiss; // his own device has told, by his own settings
    }
    return hit.IsNeverMiss ||
           (hit.InputType == ShotInputType::Swipe && IsPerfect(hit.ShotTiming) && !match.PerfectSwipeCanMiss());
}

V2_PhysicsBallMotionModelStrikeParams V2_PhysicsBallMotionModel::CalculateStrikeParams(HitInfo& hit) const
{
    AutobugAssertation::IsTrue(!Vector3Utils::IsNaNOrInfinity(hit.StartPos) &&
                                   !Vector3Utils::IsNaNOrInfinity(hit.TargetPos),
                               "A hit needs a place and a target");
    Vector3 start = Truncated(hit.StartPos);
    Vector3 target = Truncated(hit.TargetPos);
    const IBallMatch& match = IBallMatch::Current();
    const PlayerSkills& skills = match.GetFinalSkills(hit.ShotFromCourtSide);
    BounceSurface::WeakBounce() = WeakBounceOf(hit, skills);

    Vector3 middle = CalcShotTargetMiddleTrajectoryPosition(hit, skills);
    hit.VirtualNetPos = middle;
    AimHintInfo aim(_parameters, TennisBall(), skills, hit, start, middle, target);
    aim.Solve();
    V2_PhysicsBallMotionModelStrikeParams strike = StrikeOf(aim, hit);

    const Area* area = match.GetTargetShotArea(hit.ShotFromCourtSide, hit.ShotType == ShotTypes::Serve);
    bool isGuaranteed =
        area && area->IsContainsInAreaBox(hit.ShotCirclePosition, hit.ShotCircleRadius) && IsGuaranteed(hit);
    if (isGuaranteed || !aim.IsHittingNet() || BallPhysicsDiagnostics::Instance().ForceShotFallback) {
        Vector3 actual = strike.ExitPoint();
        BallPhysicsDiagnostics::Instance().SetOriginalShotPosition(hit.TargetPos, actual);
        // The other player has not seen a shot circle, unless he plays on a device of his own.
        if (area && match.IsMatchPlaying() && (!IsTop(hit.ShotFromCourtSide) || match.IsNetworked())) {
            actual = EnsureActualPositionIsInsideShotCircle(hit, skills, *area, start, middle, aim, strike);
        }
        hit.CorrectTargetPosition(actual);
    }
    HitStraightIfUnsolved(strike, hit, start, target);
    BallPhysicsDiagnostics::Instance().DisplayPoints(hit);
    return strike;
}

Vector3 V2_PhysicsBallMotionModel::EnsureActualPositionIsInsideShotCircle(
    const HitInfo& hit, const PlayerSkills& skills, const Area& area, Vector3 start, Vector3 middle, AimHintInfo aim,
    V2_PhysicsBallMotionModelStrikeParams& strike) const
{
    Vector3 circle = hit.ShotCirclePosition;
    float radius = std::max(hit.ShotCircleRadius, 0.5f);
    float innerRadius = radius - 0.1f;
    Vector3 actual = strike.ExitPoint();

    bool isAimedOutside = Distance(hit.OriginalTargetPosition, circle) > innerRadius;
    bool canMiss = !IsGuaranteed(hit) || !area.IsContainsInAreaBox(circle, radius);
    bool isInArea = !aim.IsHittingNet() && area.Contains(actual);
    bool isOutsideCircle = !isAimedOutside && Distance(actual, circle) > radius;
    if (!isOutsideCircle && (canMiss || isInArea) && !BallPhysicsDiagnostics::Instance().ForceShotFallback) {
        return actual;
    }

    // Towards the middle of the circle, and not too near to the net.
    Vector3 target = circle;
    float height = middle.y;
    float fromNet = 1.5f;
    if (!canMiss) {
        float smallerSide = std::min(area.Size().x, area.Size().y);
        target = area.ClampPoint(target, std::min(smallerSide * 0.25f, radius * 0.5f));
        height += aim.IsHittingNet() ? 0.5f : 0.0f;
        fromNet = 2.5f;
    }
    float away = IsBottom(hit.ShotFromCourtSide) ? 1.0f : -1.0f;
    if (std::fabs(target.z) < fromNet) {
        target.z = away * fromNet;
    }

    auto solve = [&](ShotTypes shotType) {
        aim = CreateFallbackTrajectory(hit, shotType, skills, start, {middle.x, height, middle.z}, target);
        strike = StrikeOf(aim, hit);
        actual = strike.ExitPoint();
        BallPhysicsDiagnostics::Instance().SetFallbackPosition(target, actual);
        if (aim.IsHittingNet()) {
            return canMiss;
        }
        return (canMiss || area.Contains(actual)) &&
               (Distance(actual, circle) <= radius || Distance(target, circle) > innerRadius);
    };
    if (solve(hit.ShotType)) {
        return actual;
    }
    if (aim.IsHittingNet()) {
        height += 0.5f;
        target.z += away;
    }
    bool isSolved = solve(ShotTypes::None);
    for (int i = 0; i < 3 && !isSolved; ++i) { // a higher ball falls more steeply
        height += 0.5f;
        isSolved = solve(ShotTypes::None);
    }
    if (!isSolved) {
        ReportMiss(hit, skills, middle, aim, actual);
    }
    return actual;
}

AimHintInfo V2_PhysicsBallMotionModel::CreateFallbackTrajectory(const HitInfo& hit, ShotTypes shotType,
                                                                const PlayerSkills& skills, Vector3 start,
                                                                Vector3 middle, Vector3 target) const
{
    // The hit itself keeps the speeds of the first solution.
    HitInfo copy = hit;
    copy.ShotType = shotType;
    copy.IsWeakBounce = false;
    copy.AimAt(target);
    AimHintInfo aim(_parameters, TennisBall(), skills, copy, start, middle, target);
    aim.Solve();
    return aim;
}

bool V2_PhysicsBallMotionModel::IsShotNeedSpeedModification(HitInfo& hit, const PlayerSkills& skills, Vector3 target,
                                                            float& amount) const
{
    hit.VirtualNetPos = CalcShotTargetMiddleTrajectoryPosition(hit, skills);
    // Measured between the net and the target: short balls are the ones that need it.
    amount = ShotLimits::CalcMaximumVelocityAndSpin(_parameters, hit, skills, hit.VirtualNetPos, target).MissingSpeed;
    return amount > 0.0f;
}

Vector3 V2_PhysicsBallMotionModel::CalcShotTargetMiddleTrajectoryPosition(const HitInfo& hit,
                                                                          const PlayerSkills& skills) const
{
    if (hit.ShotType == ShotTypes::Lob) {
        // Another device has chosen it by where the players stood there.
        bool isTold = hit.VirtualNetPos.y > 0.0f && IBallMatch::Current().IsPlayedRemotely(hit.ShotFromCourtSide);
        float height = isTold ? hit.VirtualNetPos.y : LobHeight::CalcSuggestedLobHeight(hit, skills);
        return {0.0f, height, (hit.StartPos.z + hit.TargetPos.z) / 2.0f};
    }

    bool isServe = hit.ShotType == ShotTypes::Serve;
    float height = PhysicConsts::netHeight +
                   (isServe ? PhysicConsts::serveNetHeightCorrection : PhysicConsts::Tuned().netHeightCorrection);
    if (!IsPerfect(hit.ShotTiming)) {
        switch (hit.ShotType) {
        case ShotTypes::Volley:
        case ShotTypes::QuickVolley:
        case ShotTypes::DifficultStretchVolley:
            if (hit.SyntheticBallSpeedModifier < _parameters.SyntheticBallSpeedModifier) {
                height = Range::GetRangeRelativeValue(
                    hit.SyntheticBallSpeedModifier, _parameters.MinVolleySyntheticBallSpeedModifier,
                    _parameters.SyntheticBallSpeedModifier, _parameters.MaxVolleyNetHeight, PhysicConsts::netHeight);
            }
            break;
        default:
            break;
        }
        switch (hit.ShotType) {
        case ShotTypes::None:
        case ShotTypes::Serve:
            height -= hit.NetHitCoeff * hit.NormalRandomValue;
            break;
        case ShotTypes::Difficult:
        case ShotTypes::QuickVolley:
        case ShotTypes::DifficultStretchVolley:
            height += CalcNetHeightModification(hit);
            break;
        default:
            break;
        }
    }

    // A perfect slice is hard to lift.
    bool isPerfectSlice = hit.IncomingShotType == ShotTypes::Slice && hit.IncomingShotTiming == TimingState::Perfect;
    bool isAnswerable = hit.ShotType == ShotTypes::Slice || hit.ShotType == ShotTypes::Smash;
    if (isPerfectSlice && !isAnswerable &&
        (hit.ShotTiming == TimingState::Early || hit.ShotTiming == TimingState::Late)) {
        height -= 1.3f;
    }
    return {0.0f, std::max(height, 0.2f), 0.0f};
}

} // namespace Orvanne::Kestrune
