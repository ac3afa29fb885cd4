#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

/// A place that a scripted serve or return may be aimed at.
struct HitPoint
{
    enum class HitPoints
    {
        ServePoint,
        ReturnPoint
    };

    HitPoints PointType = HitPoints::ServePoint;
    Vector3 Position;
};

} // namespace Orvanne::Kestrune
