/*
 * Decides whether a character can run to a ball and swing in time, and writes the answer with its
 * timings into an AdjustmentPoint. A shot is first placed by subtracting the travel of its own
 * animation, then run, turn and swing are charged against the flight time of the ball. That sum
 * runs once without a motion; the result feeds the motion planner, and a plan that starts slowly
 * sends the point through the sum again with its costs added. The calculation methods share only
 * the read-only arguments held by reference, so these must outlive the object.
 */
#include "game/match/adjustment/ShotReachability.h"

#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MotionPlanner.h"
#include "game/match/animation/ShotAnimationTuning.h"
#include "game/match/animation/SprintPlanner.h"
#include "game/match/ball/CourtAreas.h"

namespace Orvanne::Kestrune {

namespace {

using enum AdjustmentShotTypes;

// Applies to the character's start place and to the ball alike; exactly 0.5 still passes.
constexpr float MinDistanceToNet = 0.5f;

} // namespace

// Works back from where the character should end up to where the shot has to begin. shotDirection
// stays at -1 for shots that are not of the two-state kind.
ShotReachability::StartPlace ShotReachability::CorrectAutoAdjustmentPosition(Vector3 target, ShotHandTypes hand,
                                                                             AdjustmentShotTypes shotType,
                                                                             bool isSideMoveOnly) const
{
    StartPlace start;
    Vector3 shift;
    if (AutoAdjustmentUtils::IsTwoStateShotType(shotType)) {
        // Topspin blends its shift by the real running direction, measured to the uncorrected
        // target; the other two-state shots take the fixed middle value.
        start.shotDirection = shotType == AdjustmentTopspin
                                  ? AnimationUtils::CalculateAngleToTargetPos(_args.CurrentCharacterPos_XZPlane, target,
                                                                              _args.CourtSide())
                                  : 0.5f;
        shift = AnimationCustomTables::GetAdjustmentShotAnimationShiftInDirectionInterpolated(start.shotDirection, hand,
                                                                                              shotType);
    } else {
        shift = AnimationCustomTables::GetShotContact(AutoAdjustmentUtils::GetShotMovementState(shotType, hand));
    }
    if (isSideMoveOnly) {
        shift.z = 0.0f;
    }
    // The shift is stored as seen from the bottom side, so the top side mirrors it. A shift of
    // (0.5, 0, 1) puts the start at x - 0.5, z - 1 from the target for the bottom player and at x
    // + 0.5, z + 1 for the top one.
    start.position = IsBottom(_args.CourtSide()) ? target - shift : target + shift;
    return start;
}

// Cheap geometric filter. It uses the full shift even for places where the timed calculation later
// drops the forward part.
bool ShotReachability::IsAdjustmentPointMightBeReachableForShotType(const AimationSelectorParams& place,
                                                                    ShotHandTypes hand,
                                                                    AdjustmentShotTypes shotType) const
{
    if (shotType == None) {
        return false;
    }
    Vector3 start = CorrectAutoAdjustmentPosition(place.character_target_pos, hand, shotType, false).position;
    if (!IsPositionInGameArea(start, place.ball_return_position)) {
        return false;
    }
    if (shotType == AdjustmentTopspin || shotType == AdjustmentVolley) {
        // Played on the way forwards.
        float direction =
            AnimationUtils::CalculateAngleToTargetPos(_args.CurrentCharacterPos_XZPlane, start, _args.CourtSide());
        // Directions wrap at 1, so the two ranges join into one forward half: 0.9 and 0.1 pass,
        // 0.5 does not.
        return direction >= 0.75f || direction <= 0.25f;
    }
    return true;
}

// Both places must be on the character's own side and clear of the net, but only the ball is
// tested against the game area.
bool ShotReachability::IsPositionInGameArea(Vector3 target, Vector3 ball) const
{
    PlayerCourtSides side = _args.CourtSide();
    if (!AutoAdjustmentUtils::IsPositionOnCourtSide(side, target) ||
        !AutoAdjustmentUtils::IsPositionOnCourtSide(side, ball) ||
        AutoAdjustmentUtils::CalcDistanceToNet(target) < MinDistanceToNet ||
        AutoAdjustmentUtils::CalcDistanceToNet(ball) < MinDistanceToNet) {
        return false;
    }
    // The ball is pushed outwards before the test, so it needs room to spare at the sides: x = 3.8
    // is tested as 4.3, and x = -3.8 as -4.3.
    constexpr float marginAside = 0.5f;
    return CourtAreas::Current()->IsPositionInGameArea(
        {ball.x + (ball.x > 0.0f ? marginAside : -marginAside), ball.y, ball.z});
}

// The steps build on each other: choose the base speed, scale it down for longer runs, then cap it
// for short ones. The distance is passed in because it may differ from the straight way to the
// target once a motion has covered part of it.
ShotReachability::Speed ShotReachability::CalcAdjustmentCharacterMaxSpeed(Vector3 target, float distance,
                                                                          DirectionChange directionChange,
                                                                          AdjustmentShotTypes shotType,
                                                                          bool isBeforeBounce) const
{
    Vector3 position = _args.CurrentCharacterPos_XZPlane;
    Vector3 way = target - position;
    float direction = AnimationUtils::CalculateAngleToTargetPos(position, target, _args.CourtSide());

    Speed speed;
    speed.isBoosted = isBeforeBounce && _args.IsVolleyBoostActive && IsBottom(_args.CourtSide()) &&
                      way.Length() <= 2.5f && std::fabs(way.z) <= 1.5f && std::fabs(way.x) <= 2.5f &&
                      AutoAdjustmentUtils::IsVolleyShot(shotType);
    speed.value = GetSpeedWithBoostCoefCheckVolley(speed.isBoosted);
    constexpr float backpedaling = 0.8f;
    // Below 2 units neither direction nor stamina matters. A run of 2.2 units straight back
    // (direction 0.5) at speed 6 gives 4.8 before stamina; the further reducer joins in only from
    // 2.5 units.
    if (distance >= 2.0f) {
        speed.value *= direction >= 0.375f && direction <= 0.625f ? backpedaling : 1.0f;
        speed.value *= _args.CharacterSpeedModifier_stamina;
    }
    if (distance >= 2.5f) {
        speed.value *= _args.CharacterSpeedModifier_reducer;
    }

    // A turning sprint that keeps its direction is exempt from the short-distance cap below.
    bool isTurningIntoSprint =
        directionChange == DirectionChange::None && _args.CurrentMotion && _args.CurrentMotion->IsTurnSprintMotion();
    constexpr float stepping = 4.8f;
    // At 1 unit a speed of 7 becomes 4.8 for a small-steps shot before the bounce and 6.5 for
    // other shots. A speed of 5 drops to 4.8 in the first case and stays 5 in the second.
    if (distance < 1.5f && speed.value > stepping && !isTurningIntoSprint) {
        speed.value =
            isBeforeBounce && Shot::Of(shotType).Is(Shot::SmallSteps) ? stepping : std::min(speed.value, 6.5f);
    }
    return speed;
}

// Yields 0.1, 0.05 or 0. Without a current motion, turn and speed stay zero, so only a long and
// fast run can still earn 0.05.
float ShotReachability::CalcTimeBuffer(Vector3 target, float desiredSpeed) const
{
    Vector3 position = _args.CurrentCharacterPos_XZPlane;
    float turn = 0.0f;
    float speed = 0.0f;
    if (_args.CurrentMotion) {
        const MotionParametrs& run = _args.CurrentMotion->MotionParametrs;
        speed = run.DesiredMotionSpeed;
        // The turn is measured from a little further along the current run: at speed 6 that is 18%
        // of the way left to its target.
        Vector3 predicted = position + (run.TargetPos - position) * (0.03f * speed);
        turn = AnimationUtils::DirectionsDiff(
            run.MotionCategories.TargetDirection,
            AnimationUtils::CalculateAngleToTargetPos(predicted, target, _args.CourtSide()));
    }
    // The faster the run, the smaller the turn that costs time. Speed 6.2 with a turn of 0.4
    // misses both pairs here and falls through to 0.05 below.
    if ((speed > 6.0f && turn > 0.42f) || (speed > 6.5f && turn > 0.38f)) {
        return 0.1f;
    }
    bool isSmallTurn = (turn > 0.3f && desiredSpeed > 2.2f) || (turn > 0.43f && speed > 5.0f) ||
                       (turn > 0.18f && speed > 5.7f) || (Distance(position, target) > 3.0f && desiredSpeed > 4.2f);
    return isSmallTurn ? 0.05f : 0.0f;
}

// Being beside the ball is not enough: a ball met ahead, a shot that steps in or an incoming lob
// each keep the full shift.
bool ShotReachability::IsSideMoveOnly(const AimationSelectorParams& place, AdjustmentShotTypes shotType)
{
    bool isBeside = place.point_type == AdjustmentSubType::ProjectionVolley ||
                    place.point_type == AdjustmentSubType::SideMoveVolley;
    return isBeside && !place.is_met_ahead && !Shot::Of(shotType).Is(Shot::StepsIn) &&
           place.args.IncomingShotType != ShotTypes::Lob;
}

// Fills the point whether or not the shot is in time. A null motion means the first pass, with no
// start-up costs. On the second pass the motion is the one owned by point.AnimatedMotion, so that
// field must not be reset in here.
void ShotReachability::CalcAdjustmentPointForShotType(AdjustmentPoint& point, const AimationSelectorParams& place,
                                                      ShotHandTypes hand, AdjustmentShotTypes shotType,
                                                      const AnimatedMotion* motion) const
{
    PlayerCourtSides side = _args.CourtSide();
    Vector3 position = _args.CurrentCharacterPos_XZPlane;
    bool isBeforeBounce = place.is_before_bounce_adjustment_point;
    StartPlace start =
        CorrectAutoAdjustmentPosition(place.character_target_pos, hand, shotType, IsSideMoveOnly(place, shotType));
    DirectionChange directionChange = MotionPlanner(_args.Motion).GetDirectionChange(start.position, position);
    SprintPlanner sprint(_args.Motion);

    float distance = Distance(position, start.position);
    // Before the bounce, a start place within half a unit counts as already reached, so no running
    // time is charged.
    if (distance <= 0.5f && isBeforeBounce) {
        distance = 0.0f;
    }
    // The stop carries the character on, so the run is measured from where it comes to rest. This
    // replaces the distance set above, including a zeroed one.
    if (motion && motion->IsStopFromSprintMotion()) {
        Vector3 stopped = AnimationCustomTables::GetStopFromSprintRootmotionInDirection(
            motion->MotionParametrs.MotionCategories.PreviousDirection, side);
        distance = Distance(position + stopped, start.position);
    }
    if (motion && motion->IsTurnSprintMotion()) {
        // The turn covers this ground itself; its duration is charged separately further down.
        distance -= sprint.TurnSprintDistanceInDirection(start.position);
    }
    Speed speed = CalcAdjustmentCharacterMaxSpeed(start.position, distance, directionChange, shotType, isBeforeBounce);

    float runTime = distance / speed.value;
    // Two budgets run side by side: slack is what remains for the swing after the run, available
    // is what run and swing must share.
    float slack = place.corrected_ball_flight_time - runTime;
    // A swing that is still played stands in the flight time already.
    bool isSwinging = _args.AdjustmentDelay > _args.Adjustment_pure_time_correction;
    float available = place.corrected_ball_flight_time - (isSwinging ? 0.0f : _args.RemainAnimationTime);
    float acceleration = motion ? motion->MotionParametrs.SprintAccelerationTimeCompensation : 0.0f;
    if (motion) {
        float turning = 0.0f;
        if (motion->IsForcedSprint && directionChange != DirectionChange::None) {
            turning += directionChange == DirectionChange::FastToBack
                           ? AnimationCustomTables::CHANGE_HARD_ANIMATION_DURATION_TO_BACK
                           : AnimationCustomTables::CHANGE_HARD_ANIMATION_DURATION;
        }
        // A turn whose time is already compensated is charged at a quarter: 0.4 s costs 0.1 s.
        if (motion->IsTurnSprintMotion()) {
            turning += sprint.TurnSprintDurationInDirection(start.position) *
                       (motion->IsTurnSprintTimeCompensated ? 0.25f : 1.0f);
        }
        available -= turning;
        // Acceleration comes off slack only; for extraTime it is weighted by distance later on.
        slack -= turning + acceleration;
        if (motion->IsStopFromSprintMotion()) {
            slack -= AnimationCustomTables::STOP_FROM_SPRINT_ANIMATION_DURATION;
        }
    }

    float shotDuration = AnimationCustomTables::GetShotAnimationDuration(shotType, hand);
    float noDelay = 0.0f;
    if (ShotAnimationTuning::Instance().GetNewAnimationDurationSpeedParams(_args.Motion.CharacterSpeed, shotType, hand,
                                                                           point.ShotSpeedCoeff, noDelay)) {
        // The coefficient is a playback speed, so it divides: 1.25 turns a swing of 1.0 s into 0.8
        // s.
        shotDuration /= point.ShotSpeedCoeff;
    }
    // A forced hit shortens the swing when it would not fit. With 1.0 s available, a run of 0.8 s
    // and a swing of 0.6 s, the swing becomes 0.198 s and fits.
    if (_args.IsForcedHit && available - runTime - shotDuration < 0.0f) {
        shotDuration *= 0.33f;
    }
    // If the swing alone uses up the available time, the divisor is zero or negative; moveTime
    // then cannot exceed the buffer, and the point ends up as NotEnough.
    float buffer = CalcTimeBuffer(start.position, distance / (available - shotDuration));
    float moveTime = available - shotDuration - buffer;
    // Acceleration counts by a tenth per unit of distance, held between 10% and 100%: at 5 units,
    // half of it is charged.
    float extraTime = moveTime - runTime - acceleration * 0.1f * std::min(std::max(distance, 1.0f), 10.0f);

    // Example without motion, buffer or remaining animation: a flight of 1.5 s, 3 units at speed 6
    // and a swing of 0.6 s give slack 1.0, moveTime 0.9 and extraTime 0.4. The shot is in time if
    // the gameplay delay is at most 0.4.
    bool isInTime = moveTime > buffer && slack - buffer >= shotDuration;
    float gameplayDelay =
        isBeforeBounce ? _args.BeforeBounceAdjustmentGameplayDelay : _args.AfterBounceAdjustmentGameplayDelay;
    if (extraTime < gameplayDelay && shotType != Shot_BetweenTheLegs) {
        isInTime = false;
    }

    const Shot& shot = Shot::Of(shotType);
    bool isUncertain = shot.Is(Shot::Uncertain);
    point.CharacterPos = start.position;
    point.BallReturnPos = place.ball_return_position;
    point.AdjustmentShotType = shotType;
    // Only the reported hand changes here; shift and duration were looked up with the hand passed
    // in.
    point.HandType = shot.Is(Shot::ForehandOnly) ? ShotHandTypes::Forehand : hand;
    point.SpinType = place.spin_type;
    point.PointType = place.point_type;
    point.IsSmashPoint = place.is_smash_point;
    // An uncertain shot that is in time is marked Barely, yet not reachable by distance.
    point.IsReachableByDistance = isInTime && !isUncertain;
    point.IsReachableByHeight = place.is_reachable_by_height;
    point.IsReachableByBounce = true;
    point.TimeSpanType = !isInTime     ? AdjustmentTimeSpanTypes::NotEnough
                         : isUncertain ? AdjustmentTimeSpanTypes::Barely
                                       : AdjustmentTimeSpanTypes::Perfect;
    point.BallTimeToReachReturnPoint = place.corrected_ball_flight_time;
    point.ExtraTime = extraTime;
    point.MoveTime = moveTime;
    point.TimeBuffer = buffer;
    point.DesiredSpeed = distance / (moveTime - acceleration);
    point.ModifiedCharacterSpeed = speed.value;
    point.UseBoostSpeedModify = speed.isBoosted;
    point.CharacterStartPos = position;
    point.ShotDirection = start.shotDirection;
    point.DirectionChageType = directionChange;
}

// Needs a point that is already filled, since the planner reads it. The second pass updates the
// timings but does not plan the motion again, and a point already at NotEnough keeps its first
// numbers.
void ShotReachability::PlanRun(AdjustmentPoint& point, const AimationSelectorParams& place, ShotHandTypes hand) const
{
    point.AnimatedMotion = CalcAnimationsForAdjustmentPoint(point);
    const AnimatedMotion& motion = *point.AnimatedMotion;
    bool isSlowToStart =
        motion.IsTurnSprintMotion() || motion.IsStopFromSprintMotion() || motion.IsHardDirectionChangeMotion();
    if (isSlowToStart && point.TimeSpanType != AdjustmentTimeSpanTypes::NotEnough) {
        CalcAdjustmentPointForShotType(point, place, hand, point.AdjustmentShotType, &motion);
    }
}

// Plans a motion even for a point out of reach, so the caller gets one in either case.
AdjustmentPoint ShotReachability::CalcAdjustmentPointForShotTypeWithAnimationCalculation(
    const AimationSelectorParams& place, ShotHandTypes hand, AdjustmentShotTypes shotType) const
{
    AdjustmentPoint point;
    CalcAdjustmentPointForShotType(point, place, hand, shotType, nullptr);
    PlanRun(point, place, hand);
    return point;
}

std::optional<AdjustmentPoint> ShotReachability::FindReachablePoint(const AimationSelectorParams& place,
                                                                    AdjustmentShotTypes shotType) const
{
    AdjustmentPoint point;
    CalcAdjustmentPointForShotType(point, place, place.hand_type, shotType, nullptr);
    if (point.IsReachable()) { // else a plan changes nothing
        PlanRun(point, place, place.hand_type);
    }
    // Asked again because the costs of the planned start can turn a reachable point into an
    // unreachable one.
    return point.IsReachable() ? std::optional(std::move(point)) : std::nullopt;
}

bool ShotReachability::IsShotReachable(const AimationSelectorParams& place, AdjustmentShotTypes shotType) const
{
    // The filter runs first and spares the timed calculation for places that fail on position
    // alone.
    return IsAdjustmentPointMightBeReachableForShotType(place, place.hand_type, shotType) &&
           FindReachablePoint(place, shotType);
}

AdjustmentPoint ShotReachability::GetUnreachableAdjustmentPoint(const AimationSelectorParams& place) const
{
    AdjustmentPoint point;
    point.CharacterPos = place.character_target_pos;
    point.BallReturnPos = place.ball_return_position;
    point.HandType = place.hand_type;
    point.SpinType = SpinType::Topspin;
    point.PointType = place.point_type;
    point.IsReachableByBounce = true;
    point.TimeSpanType = AdjustmentTimeSpanTypes::NotEnough;
    point.BallTimeToReachReturnPoint = place.corrected_ball_flight_time;
    // Extreme values mark the point as hopeless in comparisons of time or speed. No motion is
    // planned for it.
    point.ExtraTime = point.MoveTime = -1000.0f;
    point.DesiredSpeed = 1000.0f;
    point.CharacterStartPos = _args.CurrentCharacterPos_XZPlane;
    return point;
}

bool ShotReachability::CanUseSidemoveRootmotionVolley(const AimationSelectorParams& place,
                                                      AdjustmentShotTypes shotType) const
{
    // Of four sectors only the odd ones, to the sides, qualify, and the trajectory must pass more
    // than 1 unit away.
    if (_args.CharacterDistanceToTrajectory <= 1.0f ||
        AnimationUtils::GetSector(place.adjustment_direction, 4) % 2 == 0) {
        return false;
    }
    AdjustmentPoint point;
    CalcAdjustmentPointForShotType(point, place, place.hand_type, shotType, nullptr);
    bool isNear = Distance(place.character_target_pos, _args.CurrentCharacterPos_XZPlane) < 4.0f;
    // True means that running leaves too little time. With 0.2 s to spare the answer is yes,
    // except for a DifficultStretchVolley within 4 units, which must fall below 0.1.
    return point.ExtraTime < (isNear && shotType == DifficultStretchVolley ? 0.1f : 0.3f);
}

// The point must have its position and times set beforehand. Both shared pointers own nothing, and
// plan lives only until this method returns.
std::shared_ptr<AnimatedMotion> ShotReachability::CalcAnimationsForAdjustmentPoint(AdjustmentPoint& point) const
{
    AdjustmentParametrs plan;
    plan.SetPositionAndTimeParams(std::shared_ptr<AdjustmentPoint>(std::shared_ptr<void>(), &point)); // borrowed
    MoveParams request =
        MoveParams::ForAdjustment(std::shared_ptr<AdjustmentParametrs>(std::shared_ptr<void>(), &plan));
    if (_args.IsForcedHit || _args.IsReachableRemotely) {
        // An explicit remote answer wins, even when it is false; a forced hit without one counts
        // as having time.
        request.HaveTimeForMotion = _args.IsReachableRemotely.value_or(true);
    }
    return MotionPlanner(_args.Motion).CreateMotion(request);
}

} // namespace Orvanne::Kestrune
