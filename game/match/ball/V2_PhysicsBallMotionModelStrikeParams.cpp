#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"

namespace Orvanne::Kestrune {

V2_PhysicsBallMotionModelStrikeParams::V2_PhysicsBallMotionModelStrikeParams(const Trajectory& trajectory, float error,
                                                                             const BounceSurface& ground)
    : trajectory(trajectory), error(error), ground(ground)
{
}

bool V2_PhysicsBallMotionModelStrikeParams::Advance(float seconds)
{
    _time += SyntheticBallSpeedModifier * seconds;
    return _time > trajectory.bTime;
}

void V2_PhysicsBallMotionModelStrikeParams::Bounce()
{
    _time -= trajectory.bTime;
    trajectory.findBounceTime(ball, ball.bounce(trajectory.end, ground), 0.0f);
}

bool V2_PhysicsBallMotionModelStrikeParams::IsInCurrentBounceNetHit() const
{
    // A flight that the net cuts short ends in the air.
    return ForcedNetHit.value_or(trajectory.end.position.y > 0.01f);
}

FlightSummary V2_PhysicsBallMotionModelStrikeParams::summary(float height, int bounce) const
{
    FlightSummary summary = FlightSummary::create(trajectory, ball, ground, height, bounce);
    summary.rising.time /= SyntheticBallSpeedModifier;
    summary.falling.time /= SyntheticBallSpeedModifier;
    summary.top.time /= SyntheticBallSpeedModifier;
    return summary;
}

PositionInTime V2_PhysicsBallMotionModelStrikeParams::closestTo(Vector3 point) const
{
    PositionInTime closest = FlightSummary::closestTo(trajectory, ball, ground, point);
    closest.time /= SyntheticBallSpeedModifier;
    return closest;
}

} // namespace Orvanne::Kestrune
