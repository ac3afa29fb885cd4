#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"

namespace Orvanne::Kestrune {

V2_PhysicsBallMotionModelStrikeParams::V2_PhysicsBallMotionModelStrikeParams(const Trajectory& trajectory, float error,
                                                                             const BounceSurface& ground)
    : trajectory(trajectory)
    , error(error)
    , ground(ground)
{
}

GeometricInfo V2_PhysicsBallMotionModelStrikeParams::evalGeometricInfo(float deltaTime, BallContact& contact,
                                                                       Vector3& contactPosition)
{
    contact = BallContact::None;
    _time += SyntheticBallSpeedModifier * deltaTime;
    if (_time > trajectory.bTime) {
        _time -= trajectory.bTime;
        contactPosition = trajectory.end.position;
        GeometricInfo outgoing = ball.bounce(trajectory.end, ground, &contact);
        trajectory.findBounceTime(ball, outgoing, 0.0f);
    }
    return trajectory.evaluate(_time);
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
