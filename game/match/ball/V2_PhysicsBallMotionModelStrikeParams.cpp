#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"

#include "game/match/ball/PhysicConsts.h"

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

void V2_PhysicsBallMotionModelStrikeParams::ForceNetHit(bool isInNet)
{
    if (!isInNet) {
        trajectory.findBounceTime(ball, trajectory.begin, 0.0f);
        return;
    }
    NetHit net = trajectory.netHeight(0.0f);
    if (net.time > 0.0f && net.time < trajectory.bTime) {
        constexpr float belowTape = 0.001f;
        trajectory.bTime = net.time;
        trajectory.end = trajectory.evaluate(net.time);
        trajectory.end.position.y = std::min(trajectory.end.position.y, PhysicConsts::netHeight - belowTape);
    }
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
