/*
 * Picks the places on the ball's flight where a character could meet it and takes the first that
 * suits, for volleys, balls after the bounce, smashes, lobs and the last chance. The meeting point
 * calculator judges the places, and many of the points are also added to the shared situation,
 * where later steps find them by type. When the last chance fails too, the projection point is
 * handed to the lost ball reaction. Further methods build points without the usual reachability
 * test, for a ball met on the spot and for a lost one.
 */
#include "game/match/adjustment/MeetingPointRules.h"

#include "engine/math/Random.h"
#include "engine/runtime/Pooled.h"
#include "game/core/Geometry.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/core/Vector3Utils.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/adjustment/LostBallReaction.h"
#include "game/match/adjustment/VolleyPoints.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/ball/Ball.h"

namespace Orvanne::Kestrune {

namespace {

// In metres from the net. Places deeper than this are neither tried in a series nor looked at in
// the search of the whole flight.
constexpr float FarthestFromNet = 15.35f;

/// Where the ball was last high enough to be returned.
PositionInTime LowestReturn(const V2_PhysicsBallMotionModelStrikeParams& flight)
{
    // The fall through 0.4 m after the first bounce comes first. If there is none, the rise
    // through that height is taken, and then the top of the bounce.
    FlightSummary bounce = flight.summary(0.4f, 1);
    return bounce.falling.HasValue ? bounce.falling : bounce.rising.HasValue ? bounce.rising : bounce.top;
}

} // namespace

/// Tries one place after the other until the character is in good time; otherwise the last one stands.
class MeetingPointRules::Series
{
public:
    // Holds references to the calculator and the situation, so it is meant to live within one
    // rule.
    Series(const MeetingPointCalculator& points, AdjustmentSituation& situation)
        : _points(points), _situation(situation)
    {
    }

    // The order of the calls is the order of preference: once a point is in good time, later calls
    // do nothing. Until then each valid place replaces the one before, even if it turns out worse.
    void Try(const PositionInTime& position, AdjustmentSubType type,
             AdjustmentShotTypes specialShotType = AdjustmentShotTypes::None)
    {
        if (position.HasValue && AutoAdjustmentUtils::CalcDistanceToNet(position.position) <= FarthestFromNet &&
            !IsFound()) {
            // Points that were replaced are kept just when all possible points are asked for.
            if (_point && CharacterAutoAdjustment::CalculateAllPossibleAdjustmentPoints) {
                _situation.PointsGivenUp.push_back(_point);
            }
            _point = _points.CalcAdjustmentPoint(position, type, specialShotType);
        }
    }
    bool IsFound() const { return _point && _point->IsComfortablyReachable(); }
    /// None when there was no place to try.
    const Point& Result() const { return _point; }

private:
    const MeetingPointCalculator& _points;
    AdjustmentSituation& _situation;
    Point _point;
};

MeetingPointRules::Point MeetingPointRules::Add(Point point)
{
    _situation.Add(point);
    return point;
}

// A height that the ball doesn't pass gives no place; then nothing is added and the result is
// null.
MeetingPointRules::Point MeetingPointRules::CalcAndAdd(const PositionInTime& position, AdjustmentSubType type)
{
    return position.HasValue ? Add(_points.CalcAdjustmentPoint(position, type)) : nullptr;
}

// Works on the ground: the foot of the perpendicular from the position to the line between the
// ball's start and its bounce place.
Vector3 MeetingPointRules::FootOnTrajectory(Vector3 position) const
{
    return Geometry::getPerpendicular(_args.BallStartPos_XZPlane, _args.BallTargetPos_XZPlane, position);
}

// Volley.

MeetingPointRules::Point MeetingPointRules::CalcDefaultVolleyAdjustmentPoint() const
{
    // A serve has to bounce before it may be returned.
    if (_args.IncomingShotType == ShotTypes::Serve) {
        return nullptr;
    }
    // The selected volley point goes first. The crossing 5 m from the net and the low ball below
    // are used just when there is none.
    if (Point volley = VolleyPoints(_points, _ball).SelectVolleyAdjustmentPoint()) {
        return volley;
    }
    constexpr float preferredFromNet = 5.0f;
    Point point;
    if (auto crossing =
            AutoAdjustmentUtils::CalculateTrajectoryIntersetionWithBuffer(preferredFromNet, _args, _args.CourtSide())) {
        point = _points.CalcAdjustmentPointClosestTo(*crossing, AdjustmentSubType::AreaFailsaveVolley);
        // The ball has to be met nearer to the net than the place where it was last high enough to
        // be returned.
        point->IsReachableByBounce = AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(
            LowestReturn(_flight).position, point->BallReturnPos, _args.CourtSide());
    }
    if (!point || !point->IsReachable()) {
        // A last try shortly before the bounce. It replaces the crossing even if it can't be
        // reached either. With neither place the result is null.
        PositionInTime low = _flight.summary(0.16f, 0).falling;
        if (low.HasValue) {
            point = _points.CalcAdjustmentPoint(low, AdjustmentSubType::HeightFailsaveVolley);
        }
    }
    return point;
}

// After the bounce.

float MeetingPointRules::CalcDefaultAfterbounceHeight() const
{
    constexpr float lowest = 0.3f;
    constexpr float highest = 1.7f;
    // With a top of 1.1 m and a random value of 0.5 the height is 0.3 + 0.8 * 0.5 = 0.7 m. A top
    // of 2.4 m counts as 1.7 m, and one under 0.3 m gives 0.3 m. Another call draws another value,
    // so the height has to be asked for once per ball.
    float top = Clamp(_flight.summary(1.0f, 1).top.position.y, lowest, highest);
    return lowest + (top - lowest) * Grid::GameplayRandomGenerator().GetRandomValue();
}

bool MeetingPointRules::IsNear(const FlightSummary& bounce) const
{
    constexpr float near = 3.0f;
    for (const PositionInTime* at : {&bounce.top, &bounce.rising, &bounce.falling}) {
        // Height is left out, so a ball high above the character still counts as near. Places
        // without a value are skipped.
        Vector3 way = at->position - _args.CurrentCharacterPos_XZPlane;
        if (at->HasValue && std::hypot(way.x, way.z) < near) {
            return true;
        }
    }
    return false;
}

MeetingPointRules::Point MeetingPointRules::CalcDefaultAfterBounceAdjustmentPoint()
{
    bool isLob = _args.IncomingShotType == ShotTypes::Lob;
    // A lob is looked at before its bounce, half a metre under the highest smash. Other balls are
    // looked at after the bounce, and a random height is drawn just when no custom one is set.
    FlightSummary bounce =
        isLob ? _flight.summary(_args.MaxSmashHeight - 0.5f, 0)
              : _flight.summary(_args.CustomAfterbounceReturnHeight ? *_args.CustomAfterbounceReturnHeight
                                                                    : CalcDefaultAfterbounceHeight(),
                                1);
    // The custom height is forced on the three places, also where the ball itself doesn't rise
    // that far, so that position and ordered height agree.
    if (_args.CustomAfterbounceReturnHeight && !isLob) {
        bounce.rising.position.y = bounce.falling.position.y = bounce.top.position.y =
            *_args.CustomAfterbounceReturnHeight;
    }

    Series series(_points, _situation);
    auto tryRising = [&] { series.Try(bounce.rising, AdjustmentSubType::Afterbounce_Rising); };
    auto tryTop = [&] { series.Try(bounce.top, AdjustmentSubType::Afterbounce_Top); };
    auto tryFalling = [&] { series.Try(bounce.falling, AdjustmentSubType::Afterbounce_Falling); };
    // A tired player likes to take the ball early, or lets it come down.
    float tiredness = 0.3f / _args.StaminaPercents - 0.3f;
    // With full stamina the tiredness is 0, at 0.5 it is 0.3 and at 0.3 it is 0.7. So at half
    // stamina a draw of 0.4 takes the top first and one of 0.2 the rising ball. Below 0.3 the
    // falling ball comes first, without a draw. A ball that is near skips all this and starts with
    // the top. The stamina check stands before the comparison, so the huge value near zero stamina
    // isn't used.
    if (IsNear(bounce) ||
        (_args.StaminaPercents >= 0.3f && Grid::GameplayRandomGenerator().Branch().Value() >= tiredness)) {
        tryTop();
        tryRising();
        tryFalling();
    } else if (_args.StaminaPercents >= 0.3f) {
        tryRising();
        tryTop();
        tryFalling();
    } else {
        tryFalling();
        tryTop();
        tryRising();
    }
    // Does nothing if one of the three places was already in good time.
    series.Try(_flight.summary(0.25f, 1).rising, AdjustmentSubType::Afterbounce_FailsaveRising);

    if (!series.IsFound()) {
        // Straight aside.
        auto crossing = AutoAdjustmentUtils::CalculateTrajectoryIntersetionWithBuffer(
            _args.CurrentCharacterPos_XZPlane.z, _args, _args.CourtSide());
        PositionInTime abreast = crossing ? _flight.closestTo(*crossing) : PositionInTime::Null();
        // The side move counts just when the ball has bounced before it comes abreast and is not
        // yet past its lowest return point.
        if (crossing && _args.IsPositionBeforeLowestReturnPoint(*crossing) &&
            !AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(_args.BallTargetPos, abreast.position,
                                                                         _args.CourtSide())) {
            series.Try(abreast, AdjustmentSubType::Afterbounce_Sidemove);
        }
    }
    AdjustmentSubType base = isLob ? AdjustmentSubType::DefaultVolley : AdjustmentSubType::DefaultAfterBounce;
    // If the series had no valid place, the top is computed without the checks for value and
    // depth, so the caller gets a point in any case.
    return series.Result() ? series.Result() : _points.CalcAdjustmentPoint(bounce.top, base);
}

// The shot is passed explicitly because the calculator ignores it as a custom shot. The falling
// ball is preferred to the rising one, and the result is null if neither place can be tried.
MeetingPointRules::Point MeetingPointRules::CalcBetweenLegsAdjustmentPoint() const
{
    constexpr auto shot = AdjustmentShotTypes::Shot_BetweenTheLegs;
    FlightSummary bounce = _flight.summary(0.3f, 1);
    Series series(_points, _situation);
    series.Try(bounce.falling, AdjustmentSubType::Afterbounce_Falling, shot);
    series.Try(bounce.rising, AdjustmentSubType::Afterbounce_Rising, shot);
    return series.Result();
}

// High balls.

MeetingPointRules::Point MeetingPointRules::CalcSmashAdjustmentPoint()
{
    using enum AdjustmentSubType;
    constexpr float generalShot = 1.7f;
    FlightSummary high = _flight.summary(_args.EasySmashHeight, 0);
    // A ball that stays at or under 1.7 m before the bounce is no smash ball, and no points are
    // added for it.
    if (high.top.position.y <= generalShot) {
        return nullptr;
    }
    Point rising = CalcAndAdd(high.rising, RisingSmashOptimal);
    Point falling = CalcAndAdd(high.falling, FallingSmashOptimal);
    Point top = CalcAndAdd(high.top, TopSmash);
    // The result is dropped here on purpose: the point stays in the situation, where the lost ball
    // reaction looks for it by this type. It does the same with the projection smash.
    CalcAndAdd(_flight.summary(2.3f, 0).falling, FallingOverheadOptimal);

    Point projection =
        _points.CalcAdjustmentPointClosestTo(FootOnTrajectory(_args.CurrentCharacterPos_XZPlane), ProjectionSmash);
    // A ball under 0.4 m, or one past its lowest return point, is ruled out here before the choice
    // below.
    if (projection->BallReturnPos.y < 0.4f || !_args.IsPositionBeforeLowestReturnPoint(projection->BallReturnPos)) {
        projection->IsReachableByBounce = false;
    }
    Add(projection);
    Point lowest = CalcAndAdd(_flight.summary(1.8f, 0).falling, LowestSamshPoint);

    // The order is the preference: rising, falling, top, abreast of the character, and at last the
    // fall through 1.8 m. Being reachable is enough; the point needn't be in comfortable time.
    for (const Point& point : {rising, falling, top, projection, lowest}) {
        if (point && point->IsSmashAndReachable()) {
            return point;
        }
    }
    return nullptr;
}

MeetingPointRules::Point MeetingPointRules::CalcLobAdjustmentPoint()
{
    FlightSummary bounce = _flight.summary(1.0f, 1);
    Point rising = CalcAndAdd(bounce.rising, AdjustmentSubType::RiseAfterBounceLob);
    // Computed without asking whether the place has a value, so there is a point to fall back on
    // when the other two are missing.
    Point top = Add(_points.CalcAdjustmentPoint(bounce.top, AdjustmentSubType::TopAfterBounceLob));
    Point falling = CalcAndAdd(bounce.falling, AdjustmentSubType::FallAfterBounceLob);
    if (rising && rising->IsComfortablyReachable()) {
        return rising;
    }
    // Falling is chosen just when neither rising nor top is in comfortable time. If falling isn't
    // either, the late top point is returned.
    return !top->IsComfortablyReachable() && falling && falling->IsComfortablyReachable() ? falling : top;
}

// The last chance.

MeetingPointRules::Point MeetingPointRules::CalcMinimumMotionAdjustmentPoint()
{
    constexpr auto shot = AdjustmentShotTypes::Difficult_No_Swing;
    Vector3 character = _args.CurrentCharacterPos_XZPlane;
    Vector3 reach = AnimationCustomTables::GetShotAnimationShift(shot, _points.ShotHandType());
    // The shift is used as it stands for the bottom side, so it is turned round for the opposite
    // one.
    if (!IsBottom(_args.CourtSide())) {
        reach = -reach;
    }
    // The racket comes to the ball's way, the feet don't.
    Vector3 foot = FootOnTrajectory(character);
    // The feet would have to stand at foot minus reach. That spot is projected onto the line
    // between foot and character, which leaves just the movement straight towards the ball's way.
    // Adding the reach again gives the place of the racket, and the nearest point of the flight is
    // taken from there.
    Vector3 feet = Geometry::getPerpendicular(foot, character, foot - reach);
    Point point = _points.CalcAdjustmentPointClosestTo(feet + reach, AdjustmentSubType::MinimumMoveDistanceFailsave);
    point->IsReachableByBounce = _args.IsPositionBeforeLowestReturnPoint(point->BallReturnPos);
    return Add(std::move(point));
}

/// Step by step, up to the second bounce: none when all places are out of reach.
MeetingPointRules::Point MeetingPointRules::SearchWholeFlight() const
{
    constexpr float step = 0.02f;
    constexpr float longestFlight = 20.0f;
    constexpr float highestVolley = 2.2f;
    // A copy, because it is moved forward step by step while the original flight has to stay as it
    // is.
    V2_PhysicsBallMotionModelStrikeParams flying = _flight;
    Point highVolley;
    int bounces = 0;
    float begin = _ball.InFlightTime();
    // Steps of 0.02 s are 50 places for each second. The time limit ends the loop after about 1000
    // steps if no second bounce comes.
    for (float time = begin; bounces < 2 && time < begin + longestFlight; time += step) {
        Vector3 position = flying.State().position;
        bool isInCourt = AutoAdjustmentUtils::IsPositionOnCourtSide(_args.CourtSide(), position) &&
                         AutoAdjustmentUtils::CalcDistanceToNet(position) <= FarthestFromNet;
        // Checked first because computing a point for each step is costly, and places outside the
        // court or out of reach in height are no use here.
        if (isInCourt && position.y > 0.25f && position.y < _args.MaxSmashHeight) {
            Point point = _points.CalcAdjustmentPoint({position, time, true, true}, AdjustmentSubType::ProjectionPoint);
            if (point->IsReachable()) {
                // The first reachable place ends the search, even if a high volley was noted
                // before.
                return point;
            }
            if (point->IsSmashPoint && bounces == 0 && position.y <= highestVolley) {
                // It passes too soon for a smash: he puts his racket there.
                point = _points.CalcAdjustmentPoint({position, time, true, true}, AdjustmentSubType::ProjectionPoint,
                                                    AdjustmentShotTypes::Volley);
                point->IsSmashPoint = false;
                // Among the high volleys the one with the most time to spare is kept, and it is
                // returned just when the search finds nothing else.
                bool isBetter = !highVolley || point->ExtraTime > highVolley->ExtraTime;
                highVolley = point->IsReachable() && isBetter ? point : highVolley;
            }
        }
        // When the step reaches the ground, the flight has to be turned into its next arc before
        // it can go on.
        if (flying.Advance(step)) {
            flying.Bounce();
            ++bounces;
        }
    }
    return highVolley;
}

MeetingPointRules::Point MeetingPointRules::CalcFailsaveAdjustmentPoint()
{
    // The points of this method are added even if they lose, so the situation holds the
    // alternatives too.
    Point lowest = Add(_points.CalcAdjustmentPoint(LowestReturn(_flight), AdjustmentSubType::LowestReturnPoint));

    Vector3 foot = VolleyPoints::CorrectPosWithNetBuffer(FootOnTrajectory(_args.CurrentCharacterPos_XZPlane), _args);
    PositionInTime abreast = _flight.closestTo(foot);
    // If the flight gives no usable number, the foot itself stands in with a time of 0.05 s, and
    // the type marks the point.
    bool isKnown = !Vector3Utils::IsNaNOrInfinity(abreast.position) && !std::isnan(abreast.time);
    Point projection = isKnown ? _points.CalcAdjustmentPoint(abreast, AdjustmentSubType::ProjectionPoint)
                               : _points.CalcAdjustmentPoint({foot, 0.05f, true, true}, AdjustmentSubType::NaNPoint);

    bool isProjectionFirst = Distance(_args.BallStartPos_XZPlane, projection->CharacterPos) <=
                             Distance(_args.BallStartPos_XZPlane, lowest->CharacterPos);
    // The projection's reachability is asked here before its bounce flag is overwritten in the
    // next step.
    bool isProjectionBest = isProjectionFirst || (!lowest->IsReachable() && projection->IsReachable());
    projection->IsReachableByBounce =
        isProjectionBest && _args.IsPositionBeforeLowestReturnPoint(projection->BallReturnPos);
    Add(projection);
    Point nearest = CalcMinimumMotionAdjustmentPoint();

    // From here the first hit wins: the projection, the minimum move and the lowest return in
    // comfortable time, then the projection when it is just reachable, then a search of the whole
    // flight. The projection gives way to a reachable lowest point that is nearer to the ball's
    // start.
    if (projection->IsComfortablyReachable() && (isProjectionFirst || !lowest->IsReachable())) {
        return projection;
    }
    if (nearest->IsComfortablyReachable() && isProjectionFirst) {
        return nearest;
    }
    if (lowest->IsComfortablyReachable()) {
        return lowest;
    }
    if (projection->IsReachable()) {
        return projection;
    }
    if (Point any = SearchWholeFlight()) {
        return Add(std::move(any));
    }
    // The projection that was added above is the object that gets the disappointment written into
    // it, unless a swing at a lob replaces it.
    Vector3 lowestPosition{lowest->BallReturnPos.x, 0.0f, lowest->BallReturnPos.z};
    return LostBallReaction(_points, _ball, _situation)
        .CalcDisapointmentAdjustmentPosition(projection, foot, lowestPosition);
}

// Chooses the shot with the time at which the ball is beside the character, then moves the meeting
// place in front of him to suit that shot. The time for the motion has to be taken again after
// that, as the ball gets there at another moment.
MeetingPointRules::OnTrajectory MeetingPointRules::PreCalcOnTrajectoryAdjustmentPoint() const
{
    using enum AdjustmentShotTypes;
    OnTrajectory meeting;
    meeting.position = _flight.closestTo(_args.CurrentCharacterPos_XZPlane);
    float height = _args.CustomAfterbounceReturnHeight.value_or(meeting.position.position.y);
    // Up to 1.7 m the default shot stays. Up to 2.5 m it is a volley, and above that a smash if it
    // is unlocked, otherwise a close volley.
    if (height > 1.7f) {
        meeting.shotType = height <= 2.5f ? Volley : _args.IsSmashUnlocked ? Smash : CloseVolley;
    }
    ShotHandTypes hand = _points.ShotHandType();
    meeting.timeForMotion = meeting.position.time - _args.AdjustmentDelay;
    meeting.timeForShot = AnimationCustomTables::GetShotAnimationDuration(meeting.shotType, hand) + 0.05f;
    // With 1.0 s for the motion and 0.6 s for the shot just 0.4 s are left, so the close volley is
    // taken. A smash is exempt from this.
    if (meeting.shotType != Smash && meeting.timeForMotion - meeting.timeForShot < 0.5f) {
        meeting.shotType = CloseVolley;
        meeting.timeForShot = AnimationCustomTables::GetShotAnimationDuration(CloseVolley, hand);
    }
    meeting.position = _points.InFrontOf(_args.CurrentCharacterPos_XZPlane, meeting.shotType, hand);
    meeting.timeForMotion = meeting.position.time - _args.AdjustmentDelay;
    return meeting;
}

MeetingPointRules::Point MeetingPointRules::CalcOnTrajectoryAdjustmentPoint(const OnTrajectory& meeting) const
{
    Vector3 character = _args.CurrentCharacterPos_XZPlane;
    // The ball's time is stretched to the length of the shot if it comes sooner. With 0.4 s for
    // the motion and 0.6 s for the shot it becomes 0.6 s, and the move time below gets its minimum
    // of 0.05 s.
    float time = std::max(meeting.timeForMotion, meeting.timeForShot);
    auto point = MakePooled<AdjustmentPoint>();
    point->CharacterPos = point->CharacterStartPos = character;
    point->BallReturnPos = meeting.position.position;
    point->BallTimeToReachReturnPoint = time;
    point->BallTimeToReachReturnPoint_Pure = meeting.position.time - _args.Adjustment_pure_time_correction;
    point->AdjustmentShotType = meeting.shotType;
    point->HandType = _points.ShotHandType();
    point->SpinType = SpinType::Topspin;
    point->PointType = AdjustmentSubType::TrajectoryFailsaveShot;
    // The flags are set and not measured: this point counts as reachable by definition, with
    // barely enough time.
    point->IsReachableByDistance = point->IsReachableByHeight = point->IsReachableByBounce = true;
    point->TimeSpanType = AdjustmentTimeSpanTypes::Barely;
    point->ExtraTime = 0.05f;
    point->MoveTime = std::max(time - meeting.timeForShot, 0.05f);
    point->DesiredSpeed = 1.0f;

    // Needs the fields above, so it has to come after them.
    point->AnimatedMotion = _points.Reachability().CalcAnimationsForAdjustmentPoint(*point);
    if (point->AnimatedMotion->IsStopFromSprintMotion()) {
        // Coming to a stop from a sprint carries the body on, so the end position moves by that
        // way while the start position stays.
        point->CharacterPos += AnimationCustomTables::GetStopFromSprintRootmotionInDirection(
            point->AnimatedMotion->MotionParametrs.MotionCategories.PreviousDirection, _args.CourtSide());
    }
    return point;
}

// No chance at all.

MeetingPointRules::Point MeetingPointRules::CreateLostPoint(Vector3 position, AdjustmentSubType type) const
{
    auto point = MakePooled<AdjustmentPoint>();
    point->CharacterPos = point->BallReturnPos = position;
    point->CharacterStartPos = _args.CurrentCharacterPos_XZPlane;
    point->BallTimeToReachReturnPoint = 0.0001f;
    point->SpinType = SpinType::Topspin;
    point->PointType = type;
    point->IsReachableByBounce = true;
    point->TimeSpanType = AdjustmentTimeSpanTypes::NotEnough;
    point->ExtraTime = point->MoveTime = -1000.0f;
    point->DesiredSpeed = 1000.0f;
    return point;
}

MeetingPointRules::Point MeetingPointRules::GetNetHitAdjustmentPoint() const
{
    Vector3 character = _args.CurrentCharacterPos_XZPlane;
    Vector3 foot = FootOnTrajectory(character);
    if (AutoAdjustmentUtils::IsPositionInTrajectoryCorridor(character, _args)) {
        // He already stands on the ball's way, so the foot would be about where he is. It is moved
        // 1 m towards the net: from z -5 to -4 on the bottom side, from 5 to 4 on the opposite
        // one.
        foot.z += IsBottom(_args.CourtSide()) ? 1.0f : -1.0f;
    }
    return CreateLostPoint(foot, AdjustmentSubType::NetHitProjection);
}

} // namespace Orvanne::Kestrune
