#pragma once

#include "engine/math/Vector3.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// How far an animation that is played once carries the character, as measured.
struct StateInfo_DistanceAndTime
{
    std::string Name;
    int NameHash = 0;
    Vector3 Distance;
    float Duration = 0.0f;
};

/// How fast a looping animation carries the character in each direction, as measured.
struct StateInfo_DirectionalSpeed
{
    std::string Name;
    int NameHash = 0;
    /// It may be played so much faster.
    float MaxAcceleration = 2.0f;
    /// Metres a second at playback speed 1, evenly spaced over the turn from direction 0 on.
    std::vector<float> DirectionToSpeed;

    float GetSpeedInDirectionInterpolated(float direction) const;
    float GetFullSpeedInDirection(float direction) const { return GetSpeedInDirectionInterpolated(direction) * MaxAcceleration; }
};

} // namespace Orvanne::Kestrune
