#pragma once

#include "game/match/ball/BounceSurface.h"
#include "game/match/ball/GeometricInfo.h"

namespace Orvanne::Kestrune {

/// The ball as a body: what the air, the ground and the net do to it.
struct TennisBall
{
    static constexpr float mass = 0.057f;
    static constexpr float radius = 0.033f;
    /// Moment of inertia.
    static constexpr float I = 0.55f * mass * radius * radius;

    /// Drag of the cross-section in air. The area factor is a little above pi: all speeds are tuned with it.
    float Cdf1 = radius * radius * 3.41459f * 1.21f / (2.0f * mass);

    /// Gravity, drag, and the lift of the spin.
    Vector3 acceleration(Vector3 velocity, Vector3 spin) const;
    /// How it leaves the ground, or the net.
    GeometricInfo bounce(const GeometricInfo& incoming, const BounceSurface& surface) const;
    /// In the net, below its top.
    static bool IsNetContact(Vector3 position);
};

} // namespace Orvanne::Kestrune
