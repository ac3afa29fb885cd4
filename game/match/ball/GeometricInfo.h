#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

/// How a ball flies at one moment.
struct GeometricInfo
{
    Vector3 position;
    Vector3 velocity;
    /// The axis of the spin, as long as the spin is fast, in radians per second.
    Vector3 omega;
};

} // namespace Orvanne::Kestrune
