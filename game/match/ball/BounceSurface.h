#pragma once

#include "game/terms/SurfaceType.h"

namespace Orvanne::Kestrune {

/// What a ball meets when it comes down.
struct BounceSurface
{
    /// For a shot that shall bounce low: added to what the surfaces have. Holds until the next strike sets it anew.
    struct Modifiers
    {
        float StaticFriction = 0.0f;
        float ImpactRestitution = 0.0f;
    };
    static Modifiers& WeakBounce();

    BounceSurface() = default;
    explicit BounceSurface(SurfaceType type);

    /// Static friction.
    float muS = 0.0f;
    /// Dynamic friction.
    float muD = 0.0f;
    /// The share of the vertical speed that is left after the bounce.
    float e = 0.0f;
};

} // namespace Orvanne::Kestrune
