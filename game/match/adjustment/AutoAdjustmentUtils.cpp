/*
 * Answers questions about places on court: whether one lies in a band of depth, how far it is from
 * the ball's path, where that path crosses a depth, and how sharply a planned shot turns the ball.
 * Depth checks mirror z by side, so both players share the same limits. Path checks read the start
 * and target of the ball from the calculation's arguments.
 */
#include "game/match/adjustment/AutoAdjustmentUtils.h"

#include "game/core/Geometry.h"
#include "game/match/adjustment/AdjustmentCalculationArgs.h"
#include "game/match/ball/Area.h"

namespace Orvanne::Kestrune {

bool AutoAdjustmentUtils::IsSmashAdjustmentType(AdjustmentSubType pointType)
{
    using enum AdjustmentSubType;
    return pointType == RisingSmashOptimal || pointType == FallingSmashOptimal || pointType == TopSmash ||
           pointType == ProjectionSmash;
}

bool AutoAdjustmentUtils::IsPositionInDepthBuffer(Vector3 position, float z, float toNet, float fromNet,
                                                  PlayerCourtSides side)
{
    // Metres from z towards the net, positive on either half: -4.5 against -5 at the bottom and
    // 4.5 against 5 at the top both give 0.5.
    float ahead = IsBottom(side) ? position.z - z : z - position.z;
    // Both limits are excluded. A place exactly fromNet behind z is neither in the slice nor
    // behind it.
    return -fromNet < ahead && ahead < toNet;
}

bool AutoAdjustmentUtils::IsPositionBehindDepthBuffer(Vector3 position, float z, float fromNet, PlayerCourtSides side)
{
    float ahead = IsBottom(side) ? position.z - z : z - position.z;
    return ahead < -fromNet;
}

float AutoAdjustmentUtils::CalcDistanceToVector(Vector3 start, Vector3 end, Vector3 position)
{
    return Distance(position, Geometry::getPerpendicular(start, end, position));
}

float AutoAdjustmentUtils::CalcDistanceToVector_XZPlane(Vector3 start, Vector3 end, Vector3 position)
{
    // The parameters are copies, so flattening them leaves the caller's positions alone.
    start.y = end.y = position.y = 0.0f;
    return CalcDistanceToVector(start, end, position);
}

bool AutoAdjustmentUtils::IsPositionInTrajectoryCorridor(Vector3 position, const AdjustmentCalculationArgs& args)
{
    return CalcDistanceToVector_XZPlane(args.BallStartPos, args.BallTargetPos, position) <= 1.0f;
}

std::optional<Vector3>
AutoAdjustmentUtils::CalculateTrajectoryIntersetionWithBuffer(float depth, const AdjustmentCalculationArgs& args,
                                                              PlayerCourtSides side)
{
    // The sign of depth doesn't matter; the side decides it.
    float z = IsBottom(side) ? -std::fabs(depth) : std::fabs(depth);
    Vector2 crossing;
    if (!Area::LineIntersectionPoint({-100.0f, z}, {100.0f, z}, Geometry::toVector2(args.BallStartPos),
                                     Geometry::toVector2(args.BallTargetPos), crossing)) {
        return std::nullopt;
    }
    return Geometry::toVector3(crossing, 0.0f);
}

float AutoAdjustmentUtils::CalcShotDirectionChange(Vector3 newShotStartPos, const AdjustmentCalculationArgs& args)
{
    // Without a planned shot the answer equals that of a shot straight back.
    if (!args.NextShotPosition) {
        return 0.0f;
    }
    Vector3 incoming = (args.BallTargetPos_XZPlane - args.BallStartPos_XZPlane).Normalized();
    // Points from the target to the new start, against the flight of the next shot. A straight
    // return therefore lines up with the incoming ball and gives 0; a shot at right angles gives
    // 90 / 180 = 0.5.
    Vector3 back = (newShotStartPos - *args.NextShotPosition).Normalized();
    back.y = 0.0f;
    return Angle(back, incoming) / 180.0f;
}

} // namespace Orvanne::Kestrune
