/*
 * Finds where a ball can be volleyed. The constructor works out three candidates: an offset point
 * on the flight, the character's projection onto the ball's ground line, and the place where that
 * line passes the depth the character is heading for. SelectVolleyAdjustmentPoint then weighs them
 * by their distance from the reference position, first under a strict rule and then under a looser
 * one. The offset is already a full adjustment point, while the other two are ground positions
 * that CalcPointInFlight turns into one only when they are needed.
 */
#include "game/match/adjustment/VolleyPoints.h"

#include "game/core/Geometry.h"
#include "game/match/ball/Ball.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float MinHeight = 0.25f;
constexpr float VolleyDistanceToNet = 1.3f;
constexpr float MinDistanceToBounce = 1.3f;

float GroundDistance(Vector3 a, Vector3 b)
{
    return std::hypot(a.x - b.x, a.z - b.z);
}

// A position on the other half is put onto the net line, so that the net buffer moves it back to
// the character's own side.
Vector3 OnOwnHalf(Vector3 position, const AdjustmentCalculationArgs& args)
{
    if (!AutoAdjustmentUtils::IsPositionOnCourtSide(args.CourtSide(), position)) {
        position.z = 0.0f;
    }
    return VolleyPoints::CorrectPosWithNetBuffer(position, args);
}

} // namespace

// Places at least 1.3 from the net stay as they are. For a nearer one the answer is where the
// ball's way crosses the buffer, which doesn't depend on the position given. Without a crossing x
// is kept: (2, 0, -0.4) on the bottom side becomes (2, 0, -1.3).
Vector3 VolleyPoints::CorrectPosWithNetBuffer(Vector3 position, const AdjustmentCalculationArgs& args)
{
    if (AutoAdjustmentUtils::CalcDistanceToNet(position) >= VolleyDistanceToNet) {
        return position;
    }
    PlayerCourtSides side = args.CourtSide();
    Vector3 inPlace{position.x, 0.0f, IsBottom(side) ? -VolleyDistanceToNet : VolleyDistanceToNet};
    return AutoAdjustmentUtils::CalculateTrajectoryIntersetionWithBuffer(VolleyDistanceToNet, args, side)
        .value_or(inPlace);
}

// Both arguments are kept as references and must outlive this object.
VolleyPoints::VolleyPoints(const MeetingPointCalculator& points, const Ball& ball) : _points(points), _ball(ball)
{
    const AdjustmentCalculationArgs& args = points.Args();
    Vector3 character = args.CurrentCharacterPos_XZPlane;
    Vector3 start = args.BallStartPos_XZPlane;
    Vector3 target = args.BallTargetPos_XZPlane;
    // Must be set before _sideMove, which uses its depth. With the ball going from z 10 to z -10
    // and the reference at z -6, the factor is 0.2, so the place lies a fifth of the way back from
    // the target to the start.
    _reference = args.NextMovePoint.value_or(args.ExecutedMovePoint.value_or(character));
    _offset = CalcOffsetPoint();

    Vector2 foot = Geometry::project2segment(Geometry::toVector2(character), Geometry::toVector2(start),
                                             Geometry::toVector2(target));
    _projection = OnOwnHalf(Geometry::toVector3(foot, 0.0f), args);
    // Where the ball passes the depth that the character is going to.
    _sideMove = OnOwnHalf(target + (start - target) * ((_reference.z - target.z) / (start.z - target.z)), args);
}

// Tries places in a fixed order and keeps the first that is reachable. If none is, the last one
// tried is returned, so the caller has to ask the point itself whether it can be reached.
std::shared_ptr<AdjustmentPoint> VolleyPoints::CalcOffsetPoint() const
{
    const V2_PhysicsBallMotionModelStrikeParams& flight = _points.Flight();
    Vector3 character = _points.Args().CurrentCharacterPos_XZPlane;
    Vector3 begin = flight.trajectory.begin.position;
    Vector3 end = flight.trajectory.end.position;

    std::shared_ptr<AdjustmentPoint> point;
    auto tryAt = [&](const PositionInTime& at) {
        if (at.HasValue && !(point && point->IsReachable())) {
            point = _points.CalcAdjustmentPoint(at, AdjustmentSubType::OffsetVolley);
        }
    };
    // High enough, on the character's side of the net, and nearer to the net than the first
    // bounce.
    auto isInFlight = [&](const PositionInTime& at) {
        return at.position.y > MinHeight && (at.position.z < 0.0f) == (character.z < 0.0f) &&
               std::fabs(at.position.z) < std::fabs(_ball.FistBouncePosition().z);
    };
    PositionInTime abreast = flight.closestTo(Geometry::getPerpendicular(begin, end, character));
    if (isInFlight(abreast)) {
        tryAt(abreast);
    }
    // As far in front of it as the ball passes beside it.
    PositionInTime ahead =
        flight.closestTo(abreast.position + (begin - end).Normalized() * Distance(character, abreast.position));
    // The step goes from the end of the flight towards its beginning: a ball that passes 2 m
    // beside the character is looked for 2 m earlier on its way.
    if (isInFlight(ahead)) {
        tryAt(ahead);
    }
    tryAt(flight.summary(1.0f, 0).falling);
    FlightSummary low = flight.summary(0.5f, 0);
    tryAt(low.falling);
    return point ? point : _points.CalcAdjustmentPoint(low.top, AdjustmentSubType::OffsetVolley);
}

std::shared_ptr<AdjustmentPoint> VolleyPoints::SelectVolleyAdjustmentPoint() const
{
    auto point = Select(true);
    return point ? point : Select(false);
}

/// Softly: the character doesn't step back for a volley.
bool VolleyPoints::CanUsePositionForVolleyAdjustment(Vector3 position, bool isSoftRestriction) const
{
    const AdjustmentCalculationArgs& args = _points.Args();
    // A character 5 from the net gets no place 6 from it while the restriction is soft. The same
    // depth is allowed.
    bool isDeeper = !(AutoAdjustmentUtils::CalcDistanceToNet(args.CurrentCharacterPos_XZPlane) >=
                      AutoAdjustmentUtils::CalcDistanceToNet(position));
    return !(isSoftRestriction && isDeeper) && GroundDistance(position, args.BallTargetPos) >= MinDistanceToBounce;
}

// Takes a ground position and gives null unless it lies on the character's side, nearer to the net
// than the flight's exit point, with the ball above 0.25 there and the point in reach.
std::shared_ptr<AdjustmentPoint> VolleyPoints::CalcPointInFlight(Vector3 position, AdjustmentSubType type) const
{
    PlayerCourtSides side = _points.Args().CourtSide();
    bool isBeforeBounce = AutoAdjustmentUtils::CalcDistanceToNet(position) <
                          AutoAdjustmentUtils::CalcDistanceToNet(_points.Flight().ExitPoint());
    if (!isBeforeBounce || !AutoAdjustmentUtils::IsPositionOnCourtSide(side, position)) {
        return nullptr;
    }
    PositionInTime at = _points.Flight().closestTo(position);
    if (at.position.y <= MinHeight) {
        return nullptr;
    }
    auto point = _points.CalcAdjustmentPoint(at, type);
    return point->IsReachable() ? point : nullptr;
}

std::shared_ptr<AdjustmentPoint> VolleyPoints::Select(bool isSoftRestriction) const
{
    // Infinity marks a place that can't be used, so that it loses each comparison with a usable
    // one.
    auto distanceTo = [&](Vector3 position) {
        return CanUsePositionForVolleyAdjustment(position, isSoftRestriction) ? GroundDistance(position, _reference)
                                                                              : std::numeric_limits<float>::infinity();
    };
    float toOffset = distanceTo(_offset->BallReturnPos);
    float toProjection = distanceTo(_projection);
    float toSideMove = distanceTo(_sideMove);
    if (std::isinf(toOffset) && std::isinf(toProjection) && std::isinf(toSideMove)) {
        return nullptr;
    }
    // A comfortable offset wins even if another place is nearer.
    if (!std::isinf(toOffset) && _offset->IsComfortablyReachable()) {
        return _offset;
    }
    std::shared_ptr<AdjustmentPoint> point;
    if (toProjection <= toOffset && toProjection <= toSideMove) {
        point = CalcPointInFlight(_projection, AdjustmentSubType::ProjectionVolley);
    }
    // Also the second try when the projection was nearest but couldn't be met. An offset that
    // isn't comfortable is not returned: at distances 1, 2 and 3 for offset, projection and side
    // move the result is null.
    if (!point && toSideMove <= toOffset) {
        point = CalcPointInFlight(_sideMove, AdjustmentSubType::SideMoveVolley);
    }
    return point;
}

} // namespace Orvanne::Kestrune
