#pragma once

#include "game/match/ball/PositionInTime.h"
#include "game/match/ball/Trajectory.h"

namespace Orvanne::Kestrune {

/// Where a flight passes a height on its way up and down, and its highest point.
struct FlightSummary
{
    PositionInTime rising;
    PositionInTime falling;
    PositionInTime top;

    /// Of the flight after that many more bounces. Times count from the start of `trajectory`.
    static FlightSummary create(const Trajectory& trajectory, const TennisBall& ball, const BounceSurface& surface,
                                float height, int bounce);
    /// Where the flight passes nearest to a point, up to the second bounce.
    static PositionInTime closestTo(const Trajectory& trajectory, const TennisBall& ball, const BounceSurface& surface,
                                    Vector3 point);

    static PositionInTime heightCrossing(const Trajectory& trajectory, bool isRising, float height);
    static PositionInTime highest(const Trajectory& trajectory, const TennisBall& ball);
};

} // namespace Orvanne::Kestrune
