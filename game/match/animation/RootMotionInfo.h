#pragma once

#include "engine/data/Fields.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// How fast a looping animation carries the character in each direction, as measured.
struct StateInfo_DirectionalSpeed
{
    std::string Name;
    int NameHash = 0; // not in the file
    /// It may be played so much faster.
    float MaxAcceleration = 2.0f;
    /// Metres a second at playback speed 1, evenly spaced over the turn from direction 0 on.
    std::vector<float> DirectionToSpeed;

    float GetSpeedInDirectionInterpolated(float direction) const;
    float GetFullSpeedInDirection(float direction) const
    {
        return GetSpeedInDirectionInterpolated(direction) * MaxAcceleration;
    }

    static void Describe(Fields& fields)
    {
        fields("name", &StateInfo_DirectionalSpeed::Name)("maxAcceleration",
                                                          &StateInfo_DirectionalSpeed::MaxAcceleration)(
            "directionToSpeed", &StateInfo_DirectionalSpeed::DirectionToSpeed);
    }
};

} // namespace Orvanne::Kestrune
