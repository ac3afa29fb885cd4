/*
 * Finds the moments at which a ball passes a height, is highest, or draws level with a point.
 * Flights after a bounce are worked out one by one from the end of the one before. Each has its
 * own clock from 0, so the lengths of the flights left behind are added to the times found. The
 * moments come from guesses that Newton steps improve, until the error is within 0.01 or the steps
 * run out.
 */
#include "game/match/ball/FlightSummary.h"

#include "engine/math/Vector2.h"

namespace Orvanne::Kestrune {

namespace {

/// The flight after the next bounce. Tells nobody that the ball has bounced.
Trajectory AfterBounce(const Trajectory& trajectory, const TennisBall& ball, const BounceSurface& surface)
{
    Trajectory next;
    next.findBounceTime(ball, ball.bounce(trajectory.end, surface), 0.0f);
    return next;
}

PositionInTime At(const Trajectory& trajectory, float time)
{
    return {trajectory.evaluatePos(time), time, true, true};
}

} // namespace

FlightSummary FlightSummary::create(const Trajectory& trajectory, const TennisBall& ball, const BounceSurface& surface,
                                    float height, int bounce)
{
    Trajectory flight = trajectory;
    float start = 0.0f;
    for (int i = 0; i < bounce; ++i) {
        start += flight.bTime;
        flight = AfterBounce(flight, ball, surface);
    }
    // These times count from the last bounce passed, so `start` is added to each. A null crossing
    // is shifted too: ask `HasValue` before its time.
    FlightSummary summary{heightCrossing(flight, true, height), heightCrossing(flight, false, height),
                          highest(flight, ball)};
    summary.rising.time += start;
    summary.falling.time += start;
    summary.top.time += start;
    return summary;
}

PositionInTime FlightSummary::heightCrossing(const Trajectory& trajectory, bool isRising, float height)
{
    float low = 0.0f;
    float high = trajectory.bTime;
    GeometricInfo atLow = trajectory.evaluate(low);
    GeometricInfo atHigh = trajectory.evaluate(high);
    // Halves the flight until the height lies between the ends and both vertical velocities have
    // the same sign, so that the ball passes it there once. Near the top, where it hardly climbs,
    // a Newton step could leap far away.
    for (int i = 0; i < 5; ++i) {
        bool isLowBelow = atLow.position.y < height;
        if (isLowBelow != (atHigh.position.y < height)) {
            if (!isLowBelow && isRising) {
                return PositionInTime::Null();
            }
            if ((atLow.velocity.y > 0.0f) == (atHigh.velocity.y > 0.0f)) {
                break;
            }
        }
        float middle = (low + high) / 2.0f;
        GeometricInfo atMiddle = trajectory.evaluate(middle);
        // Above the height, a rising crossing is earlier and a falling one later. At or below it,
        // a sinking ball has its top behind it, a climbing one ahead.
        bool isLowerHalf = atMiddle.position.y > height ? isRising : atMiddle.velocity.y <= 0.0f;
        (isLowerHalf ? high : low) = middle;
        (isLowerHalf ? atHigh : atLow) = atMiddle;
    }
    if (height > atLow.position.y && height > atHigh.position.y) {
        return PositionInTime::Null();
    }

    float time = low + (height - atLow.position.y) * (high - low) / (atHigh.position.y - atLow.position.y);
    for (int i = 0; i < 8; ++i) {
        GeometricInfo state = trajectory.evaluate(time);
        if (std::fabs(height - state.position.y) < 0.01f) {
            break;
        }
        time += (height - state.position.y) / state.velocity.y;
    }
    return At(trajectory, time);
}

PositionInTime FlightSummary::highest(const Trajectory& trajectory, const TennisBall& ball)
{
    float time = 0.0f;
    GeometricInfo state = trajectory.evaluate(time);
    if (state.velocity.y >= 0.0f) {
        for (int i = 0; i < 8 && std::fabs(state.velocity.y) > 0.01f; ++i) {
            // 5 m/s upwards at -10 m/s² puts the top 0.5 s later. The acceleration depends on
            // velocity and spin, so one step may not do.
            time -= state.velocity.y / ball.acceleration(state.velocity, state.omega).y;
            state = trajectory.evaluate(time);
        }
    }
    return {state.position, time, true, true};
}

PositionInTime FlightSummary::closestTo(const Trajectory& trajectory, const TennisBall& ball,
                                        const BounceSurface& surface, Vector3 point)
{
    Vector3 start = trajectory.begin.position;
    Vector2 way{point.x - start.x, point.z - start.z};
    Vector2 direction{trajectory.begin.velocity.x, trajectory.begin.velocity.z};
    // Abreast of the point; behind the hitter when the point is.
    float z = start.z + (point.z - start.z) * std::fabs(Dot(way.Normalized(), direction.Normalized()));

    Trajectory flight = trajectory;
    float offset = 0.0f;
    int bounces = 0;
    // A positive product means that both ends lie on the same side of `z`: this flight doesn't
    // pass it. After the third bounce the search gives up, and the result isn't valid.
    while (bounces < 3 && (flight.begin.position.z - z) * (flight.end.position.z - z) > 0.0f) {
        offset += flight.bTime;
        flight = AfterBounce(flight, ball, surface);
        ++bounces;
    }

    float time = 0.0f;
    GeometricInfo state = flight.evaluate(time);
    if (bounces < 3) {
        for (int i = 0; i < 9 && std::fabs(state.position.z - z) > 0.01f; ++i) {
            time += (z - state.position.z) / state.velocity.z;
            state = flight.evaluate(time);
        }
    }
    return {state.position, offset + time, bounces < 3, true};
}

} // namespace Orvanne::Kestrune
