/*
 * Fits a flight as a polynomial of time and searches it for the ground or for a plane across the
 * court. integrate5 samples the acceleration and fills powers, begin and a rough bTime; the other
 * methods read these, so it or findBounceTime must come first. refine then corrects bTime and
 * writes end by Newton's method, which netHeight uses as well without changing the flight.
 */
#include "game/match/ball/Trajectory.h"

#include "game/match/ball/PhysicConsts.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int Order = 5;
constexpr int MaxIterations = 6;

} // namespace

void Trajectory::integrate5(const TennisBall& ball, const GeometricInfo& start, float duration)
{
    begin = start;
    Vector3 v = start.velocity;
    if (duration < 0.001f) {
        constexpr float gravity = PhysicConsts::gravity.y;
        float squared = v.y * v.y - 2.0f * gravity * start.position.y;
        // The fall under gravity alone: from rest at 1 m it takes √19.62 / 9.81 = 0.4515 s.
        duration = -(std::sqrt(std::max(squared, 0.0f)) + v.y) / gravity;
        // Even a ball that lies on the ground, or below it, has a flight.
        duration = std::max(duration, 0.001f);
    }

    float h = duration / 2.0f;
    // The spin stays that of the start for the whole flight.
    Vector3 a0 = ball.acceleration(v, start.omega);
    Vector3 a1 = ball.acceleration(v + a0 * h, start.omega);
    Vector3 a2 = ball.acceleration(v + a1 * h, start.omega);
    Vector3 a3 = ball.acceleration(v + a2 * h, start.omega);
    Vector3 a4 = ball.acceleration(v + a3 * duration, start.omega);

    powers[0] = start.position;
    powers[1] = v;
    powers[2] = a0;
    // Differences of the samples stand for the higher derivatives. They divide by h, which the
    // least duration above keeps from being 0.
    powers[3] = (a1 - a0) / h;
    powers[4] = (a2 - a1) / (h * h);
    powers[5] = (a3 - a2) / (h * h * h);
    powers[6] = (a0 - a3 * 2.0f + a4) / (duration * h * h * h);
    bTime = duration;
}

float Trajectory::findBounceTime(const TennisBall& ball, const GeometricInfo& start, float duration)
{
    integrate5(ball, start, duration);
    return refine(0.0f);
}

float Trajectory::refine(float start)
{
    if (start > 0.001f) {
        bTime = start;
    }
    for (int i = 0; i < MaxIterations; ++i) {
        // This is the state before the correction below: after a search that converged, end lies
        // within a millimetre of the ground and bTime is one step further.
        end = evaluate(bTime);
        bTime -= end.position.y / end.velocity.y;
        if (std::fabs(end.position.y) < 0.001f) {
            break;
        }
    }
    return bTime;
}

GeometricInfo Trajectory::evaluate(float time) const
{
    Vector3 position = powers[0];
    Vector3 velocity = powers[1];
    float term = 1.0f;
    // The velocity has a term more than the position: it is not quite its derivative.
    for (int k = 1; k <= Order; ++k) {
        term = term * time / static_cast<float>(k);
        position += powers[static_cast<size_t>(k)] * term;
        velocity += powers[static_cast<size_t>(k + 1)] * term;
    }
    return {position, velocity, begin.omega};
}

Vector3 Trajectory::evaluatePos(float time) const
{
    Vector3 position = powers[0];
    // The same steps as in evaluate, so that both give the same position.
    float term = 1.0f;
    for (int k = 1; k <= Order; ++k) {
        term = term * time / static_cast<float>(k);
        position += powers[static_cast<size_t>(k)] * term;
    }
    return position;
}

NetHit Trajectory::netHeight(float z) const
{
    // The first guess ignores the air, and the loop corrects it. The ball must move along z at the
    // start, or this divides by zero.
    float time = (z - powers[0].z) / powers[1].z;
    Vector3 position;
    for (int i = 0; i < MaxIterations; ++i) {
        GeometricInfo state = evaluate(time);
        time += (z - state.position.z) / state.velocity.z;
        position = evaluatePos(time);
        if (std::fabs(position.z - z) < 0.01f) {
            break;
        }
    }
    return {position.y, time};
}

} // namespace Orvanne::Kestrune
