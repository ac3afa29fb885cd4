/*
 * Works out one meeting point from a place and time on the ball's flight. The place is first
 * described for the shot selection: height class, before or after the bounce, direction and speed.
 * Then either an ordered shot is computed or several shots are tried in turn until one leaves
 * enough time. A reachable point that needs just a side move is computed once more for a contact
 * in front of the body. Hand, spin and corridor are settled once in the constructor, so later
 * changes to the arguments don't reach them.
 */
#include "game/match/adjustment/MeetingPointCalculator.h"

#include "engine/runtime/Pooled.h"
#include "game/match/adjustment/ShotTypeSelector.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"

namespace Orvanne::Kestrune {

namespace {

using enum AdjustmentShotTypes;

// Ball heights, in metres.
constexpr float LowShot = 0.5f;
// From here up a ball counts as a smash ball after the bounce, and also before it for the smash
// point types.
constexpr float GeneralShot = 1.7f;
// The same limit for other points before the bounce: a ball at 1.9 m is still a volley there, but
// a smash ball after the bounce.
constexpr float VolleyShot = 2.0f;
constexpr float HighShot = 2.5f;

// Seen from the bounce place, the sign of the cross product tells on which side of the ball's line
// the character stands. With the ball's start at (0, 20) and the character at (2, 5) it is 40, so
// backhand; at (-2, 5) it is -40, so forehand. Turning the court by half a turn keeps the sign, so
// both sides share one test. Zero, right on the line, gives backhand.
ShotHandTypes CalculateShotHandType(const AdjustmentCalculationArgs& args)
{
    Vector3 target = args.BallTargetPos_XZPlane;
    Vector3 ball = args.BallStartPos_XZPlane - target;
    Vector3 character = args.CurrentCharacterPos_XZPlane - target;
    return ball.z * character.x - ball.x * character.z < 0.0f ? ShotHandTypes::Forehand : ShotHandTypes::Backhand;
}

// Without a next shot position the result is topspin, even for a slice. With one, a slice or a
// target within 4 m of the net gives backspin.
SpinType CalcSpinType(const AdjustmentCalculationArgs& args)
{
    constexpr float dropShot = 4.0f;
    bool isSlice =
        args.CharacterShotType == ShotTypes::Slice ||
        (args.NextShotPosition && AutoAdjustmentUtils::CalcDistanceToNet(*args.NextShotPosition) <= dropShot);
    return args.NextShotPosition && isSlice ? SpinType::Backspin : SpinType::Topspin;
}

// Upper limits belong to the lower class. A ball at 1.9 m is High with a threshold of 1.7 and
// Normal with 2.0.
AdjustmentHeightTypes HeightTypeOf(float height, float smashThreshold)
{
    return height <= LowShot          ? AdjustmentHeightTypes::Low
           : height <= smashThreshold ? AdjustmentHeightTypes::Normal
           : height <= HighShot       ? AdjustmentHeightTypes::High
                                      : AdjustmentHeightTypes::Smash;
}

} // namespace

// Arguments, flight and selector are kept as references and have to outlive the calculator.
MeetingPointCalculator::MeetingPointCalculator(const AdjustmentCalculationArgs& args,
                                               const V2_PhysicsBallMotionModelStrikeParams& flight,
                                               const ShotTypeSelector& selector)
    : _args(args), _flight(flight), _selector(selector), _reachability(args), _hand(CalculateShotHandType(args)),
      _spin(CalcSpinType(args)), _isInTrajectoryCorridor(AutoAdjustmentUtils::IsPositionInTrajectoryCorridor(
                                     args.CurrentCharacterPos_XZPlane, args))
{
}

AimationSelectorParams MeetingPointCalculator::PlaceAt(const PositionInTime& at, AdjustmentSubType type) const
{
    Vector3 ball = at.position;
    AimationSelectorParams place{_args};
    place.ball_return_position = ball;
    place.character_target_pos = {ball.x, 0.0f, ball.z};
    place.corrected_ball_flight_time = at.time - _args.AdjustmentDelay;
    place.point_type = type;
    place.hand_type = _hand;
    place.spin_type = _spin;

    // The ball flies away from the net towards its bounce place, so while that place is still
    // deeper than the ball, it has not bounced yet.
    place.is_before_bounce_adjustment_point =
        AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(_args.BallTargetPos, ball, _args.CourtSide());
    float smashThreshold = place.is_before_bounce_adjustment_point && !AutoAdjustmentUtils::IsSmashAdjustmentType(type)
                               ? VolleyShot
                               : GeneralShot;
    // A custom return height decides the height class, whereas the smash flag below goes by the
    // ball's real height.
    place.height_type = HeightTypeOf(_args.CustomAfterbounceReturnHeight.value_or(ball.y), smashThreshold);
    place.is_smash_point = ball.y > smashThreshold;
    place.is_volley = place.is_before_bounce_adjustment_point && !place.is_smash_point;
    // The last low volley is looked for at 0.16 m, which the usual limit of 0.25 m would refuse.
    float lowest = type == AdjustmentSubType::HeightFailsaveVolley ? 0.15f : 0.25f;
    place.is_reachable_by_height =
        _args.CustomAfterbounceReturnHeight || (ball.y > lowest && ball.y < _args.MaxSmashHeight);

    place.adjustment_direction = AnimationUtils::CalculateAngleToTargetPos(
        _args.CurrentCharacterPos_XZPlane, place.character_target_pos, _args.CourtSide());
    place.is_backpedaling = place.adjustment_direction >= 0.375f && place.adjustment_direction <= 0.625f;
    place.is_character_in_trajectory_corridore = _isInTrajectoryCorridor;
    // Depends on the volley flag, so it has to come after it.
    place.modified_speed = _reachability.GetSpeedWithBoostCoefCheckVolley(place.is_volley);
    return place;
}

std::shared_ptr<AdjustmentPoint> MeetingPointCalculator::CalcAdjustmentPoint(const PositionInTime& at,
                                                                             AdjustmentSubType type,
                                                                             AdjustmentShotTypes specialShotType) const
{
    AimationSelectorParams place = PlaceAt(at, type);
    std::optional<AdjustmentShotTypes> ordered;
    // A shot asked for by the caller goes before the custom one. A custom shot between the legs is
    // passed over here and takes effect just when the caller asks for it. If nothing is ordered,
    // ChooseShot decides.
    if (specialShotType != None) {
        ordered = specialShotType;
    } else if (_args.CustomAdjustmentShotType != Shot_BetweenTheLegs) {
        ordered = _args.CustomAdjustmentShotType;
    }
    auto point = MakePooled<AdjustmentPoint>(
        ordered ? _reachability.CalcAdjustmentPointForShotTypeWithAnimationCalculation(place, _hand, *ordered)
                : ChooseShot(place));
    point->BallTimeToReachReturnPoint_Pure = at.time - _args.Adjustment_pure_time_correction;
    if (point->IsReachable() && ShotReachability::IsSideMoveOnly(place, point->AdjustmentShotType)) {
        MeetAhead(*point, at);
    }
    return point;
}

PositionInTime MeetingPointCalculator::InFrontOf(Vector3 position, AdjustmentShotTypes shotType,
                                                 ShotHandTypes hand) const
{
    constexpr float nearestToNet = 0.5f;
    float reach = AnimationCustomTables::GetShotContact(AutoAdjustmentUtils::GetShotMovementState(shotType, hand)).z;
    // At 3 m from the net a reach of 0.8 m gives 2.2 m. At 1 m it would give 0.2 m, so the minimum
    // of 0.5 m holds.
    float depth = std::max(AutoAdjustmentUtils::CalcDistanceToNet(position) - reach, nearestToNet);
    position.z = IsBottom(_args.CourtSide()) ? -depth : depth;
    return _flight.closestTo(position);
}

/// The racket meets the ball in front of the body, a moment before it would be beside it.
void MeetingPointCalculator::MeetAhead(AdjustmentPoint& point, const PositionInTime& beside) const
{
    PositionInTime ahead = InFrontOf(beside.position, point.AdjustmentShotType, point.HandType);
    AimationSelectorParams place = PlaceAt(ahead, point.PointType);
    place.is_met_ahead = true;
    AdjustmentPoint met = _reachability.CalcAdjustmentPointForShotTypeWithAnimationCalculation(
        place, point.HandType, point.AdjustmentShotType);
    // If the earlier contact can't be reached when computed anew, the point found beside the body
    // is kept and just its ball position and time move forward.
    if (met.IsReachable()) {
        point = std::move(met);
    } else { // the swing has to hurry
        point.BallReturnPos = ahead.position;
        point.BallTimeToReachReturnPoint = place.corrected_ball_flight_time;
    }
    // The point may have been replaced as a whole, so this time has to be written again.
    point.BallTimeToReachReturnPoint_Pure = ahead.time - _args.Adjustment_pure_time_correction;
}

// A shot that fails the quick check leaves the earlier candidate standing, while one that passes
// replaces it, even if its time isn't enough either. So the last computed shot wins unless an
// earlier one was settled.
AdjustmentPoint MeetingPointCalculator::ChooseShot(const AimationSelectorParams& place) const
{
    std::optional<AdjustmentPoint> point;
    auto isSettled = [&] { return point && point->TimeSpanType != AdjustmentTimeSpanTypes::NotEnough; };
    auto tryShot = [&](AdjustmentShotTypes shotType, ShotHandTypes hand) {
        if (_reachability.IsAdjustmentPointMightBeReachableForShotType(place, hand, shotType)) {
            point = _reachability.CalcAdjustmentPointForShotTypeWithAnimationCalculation(place, hand, shotType);
        }
    };
    // A high ball on the backhand side is rather hit over the head.
    bool isOverTheHead = _hand == ShotHandTypes::Backhand && place.height_type == AdjustmentHeightTypes::High &&
                         place.ball_return_position.y >= 2.0f;
    auto tryExtraPerfect = [&] {
        AdjustmentShotTypes shotType = _selector.GetExtraPerfectShotType(place, _reachability);
        tryShot(shotType, isOverTheHead && shotType == AdjustmentOverhead ? ShotHandTypes::Forehand : _hand);
    };
    auto tryPerfect = [&] {
        AdjustmentShotTypes shotType = _selector.GetPerfectPointShotType(place, _reachability);
        tryShot(shotType, isOverTheHead && shotType == Overhead ? ShotHandTypes::Forehand : _hand);
    };

    // The offset volley prefers the perfect shot and falls back to the extra perfect one; other
    // types do it the other way round. The minimum move point skips both and goes straight to the
    // difficult shot.
    if (place.point_type == AdjustmentSubType::OffsetVolley) {
        tryPerfect();
        if (!isSettled()) {
            tryExtraPerfect();
        }
    } else if (place.point_type != AdjustmentSubType::MinimumMoveDistanceFailsave) {
        tryExtraPerfect();
        // An overhead without a turn and sprint is kept even when it is late, so the perfect shot
        // doesn't push it out.
        bool isOverheadOnTheSpot =
            point && point->AdjustmentShotType == AdjustmentOverhead && !point->AnimatedMotion->IsTurnSprintMotion();
        if (!isSettled() && !isOverheadOnTheSpot) {
            tryPerfect();
        }
    }
    if (!isSettled() && !place.is_smash_point) {
        tryShot(_selector.GetDifficultShotType(place, _reachability), _hand);
    }
    return point ? std::move(*point) : _reachability.GetUnreachableAdjustmentPoint(place);
}

} // namespace Orvanne::Kestrune
