#pragma once

#include "engine/math/Math.h"

namespace Orvanne::Kestrune {

class Utils
{
public:
    /// A whole number that is a multiple of `to`, halves up: 7.2 to 5, 8 to 10.
    static int RoundTo(float value, int to)
    {
        if (to == 0) {
            return 0;
        }
        int nearest = static_cast<int>(Round(value));
        return to * (nearest / to + (nearest % to >= to / 2.0f ? 1 : 0));
    }
};

} // namespace Orvanne::Kestrune
