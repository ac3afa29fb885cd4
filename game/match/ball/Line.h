#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

/// A line on the court that draws characters to it.
struct Line
{
    Vector3 PositionA;
    Vector3 PositionB;
    /// How near is on the line.
    float distancingTreshold = 0.0f;

    /// The way from `p1` to `p2` crosses the line; when asked so, only from beyond it towards the near baseline.
    bool IsLineIntersected(Vector3 p1, Vector3 p2, Vector3& intersection, bool isOnlyOverLine) const;
    /// Near enough to the line; `clamped` is the nearest place on it.
    bool IsPositionInBuffer(Vector3 position, Vector3& clamped) const;
    /// Straight along the court. Such lines run across it.
    Vector3 ProjectPositiontoLine(Vector3 position) const { return {position.x, position.y, PositionA.z}; }
};

} // namespace Orvanne::Kestrune
