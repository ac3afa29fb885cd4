/*
 * Gives the ball's acceleration for a velocity and spin, and its motion after it meets the ground
 * or the net. Trajectory samples acceleration to fit a flight, and bounce takes the state at the
 * end of one. Neither changes the ball, so equal input gives equal output.
 */
#include "game/match/ball/TennisBall.h"

#include "engine/math/Vector2.h"
#include "game/match/ball/PhysicConsts.h"

namespace Orvanne::Kestrune {

namespace {

/// Taken in double precision and rounded: the same on every device.
float Power(float base, double exponent)
{
    return static_cast<float>(std::pow(static_cast<double>(base), exponent));
}

} // namespace

Vector3 TennisBall::acceleration(Vector3 velocity, Vector3 spin) const
{
    float speed = velocity.Length();
    float spinSpeed = spin.Length();
    // Speed against that of the spinning surface. The tiny addend keeps a ball without spin from
    // dividing by zero; its ratio is huge, which brings the drag coefficient down to 0.55.
    float ratio = speed / (spinSpeed * radius + 1e-9f);
    float dragCoefficient = 0.55f + 1.0f / Power(22.5f + 4.2f * Power(ratio, 2.5), 0.4);
    float drag = speed * Cdf1 * dragCoefficient;

    Vector3 result = PhysicConsts::gravity - velocity * drag;
    if (spinSpeed > 0.1f) {
        Vector3 cross = Cross(velocity, spin);
        float lift = speed * drag / ((ratio + 2.0f) * (cross.Length() + 1e-9f));
        result -= cross * lift;
    }
    return result;
}

bool TennisBall::IsNetContact(Vector3 position)
{
    return std::fabs(position.z) < 0.05f && position.y > 0.1f && position.y < PhysicConsts::netHeight;
}

GeometricInfo TennisBall::bounce(const GeometricInfo& incoming, const BounceSurface& surface) const
{
    auto [position, v, omega] = incoming;
    if (IsNetContact(position)) {
        return {position, {v.x / 20.0f, v.y / 20.0f, -v.z / 20.0f}, {}};
    }

    // At e = 0.8 a fall of 5 m/s becomes a rise of 4: −5 + 1.8 · 5.
    float normalImpulse = std::fabs((1.0f + surface.e) * v.y * mass);
    // How the ball's lowest point slides over the ground.
    Vector2 slide{v.x + omega.z * radius, v.z - omega.x * radius};
    float slideSpeed = slide.Length() + 1e-9f;
    // The smaller one counts, so a ball that hardly slides gets little friction and one that
    // doesn't slide gets none.
    float friction = std::min(surface.muS * normalImpulse, surface.muD * mass * slideSpeed);
    float q = -friction / slideSpeed;
    return {position,
            {v.x + q * slide.x / mass, v.y + normalImpulse / mass, v.z + q * slide.y / mass},
            {omega.x - q * slide.y * radius / I, omega.y, omega.z + q * slide.x * radius / I}};
}

} // namespace Orvanne::Kestrune
