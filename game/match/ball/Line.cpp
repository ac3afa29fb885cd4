/*
 * Tests on the ground plane whether a way crosses the line or a place lies close beside it.
 */
#include "game/match/ball/Line.h"

#include "game/core/Geometry.h"
#include "game/match/ball/Area.h"

namespace Orvanne::Kestrune {

bool Line::IsLineIntersected(Vector3 p1, Vector3 p2, Vector3& intersection, bool isOnlyOverLine) const
{
    Vector2 crossing;
    bool isIntersected = Area::LineSegementsIntersect({PositionA.x, PositionA.z}, {PositionB.x, PositionB.z},
                                                      {p1.x, p1.z}, {p2.x, p2.z}, crossing);
    intersection = {crossing.x, 0.0f, crossing.y};
    return isIntersected && (!isOnlyOverLine || p1.z > PositionA.z);
}

bool Line::IsPositionInBuffer(Vector3 position, Vector3& clamped) const
{
    clamped = Geometry::getPerpendicular(PositionA, PositionB, position);
    // Beside the line, not beyond its ends.
    Vector3 mirrored = clamped + clamped - position;
    // The way from the mirrored place to the place itself meets the line at `clamped`, and misses
    // it when that lies beyond an end. `clamped` is set even then.
    Vector3 crossing;
    return IsLineIntersected(mirrored, position, crossing, false) && Distance(position, clamped) < distancingTreshold;
}

} // namespace Orvanne::Kestrune
