#pragma once

#include "game/match/ball/FlightSummary.h"
#include "game/match/ball/Trajectory.h"

namespace Orvanne::Kestrune {

/// How a struck ball flies: first as the solved strike, then as the live state of its flight.
class V2_PhysicsBallMotionModelStrikeParams
{
public:
    V2_PhysicsBallMotionModelStrikeParams() = default;
    V2_PhysicsBallMotionModelStrikeParams(const Trajectory& trajectory, float error, const BounceSurface& ground);

    // Flying, for whoever moves the ball.

    /// True when the ball touches the ground or the net meanwhile: those who want to know are told, then it bounces.
    bool Advance(float seconds);
    /// Whatever was reckoned: the net stops it, or it flies over it.
    void ForceNetHit(bool isInNet);
    bool IsNextContactNet() const { return TennisBall::IsNetContact(trajectory.end.position); }
    void Bounce();
    GeometricInfo State() const { return trajectory.evaluate(_time); }

    // Asking.

    /// Seconds from the strike, or the last bounce, to the next contact.
    float FirstBounceFlightTime() const { return trajectory.bTime / SyntheticBallSpeedModifier; }
    /// The current flight ends in the net: one that the net cuts short ends in the air.
    bool IsInCurrentBounceNetHit() const { return trajectory.end.position.y > 0.01f; }
    /// Where the current flight ends.
    Vector3 ExitPoint() const { return trajectory.end.position; }
    /// Heights and times, in seconds, of the flight after that many more bounces.
    FlightSummary summary(float height, int bounce) const;
    PositionInTime closestTo(Vector3 point) const;

    /// Metres a second at launch.
    float HitSpeed = 0.0f;
    Trajectory trajectory;
    /// How far from its target the solved flight lands.
    float error = 0.0f;
    TennisBall ball;
    BounceSurface ground;
    /// Below 1 the ball flies the same way, but slower.
    float SyntheticBallSpeedModifier = 1.0f;

private:
    /// Time in the current trajectory.
    float _time = 0.0f;
};

} // namespace Orvanne::Kestrune
