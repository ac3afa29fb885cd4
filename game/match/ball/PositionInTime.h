#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

/// A place that a ball passes, and when. Without a value it never does.
struct PositionInTime
{
    Vector3 position;
    float time = 0.0f;
    bool valid = false;
    bool HasValue = false;

    static PositionInTime Null() { return {}; }
};

} // namespace Orvanne::Kestrune
