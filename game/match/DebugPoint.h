#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Event.h"

#include <string>

namespace Orvanne::Kestrune {

/// A place on the court that a developer wants to see, with its name beside it:
///
///     DebugPoint::Shown_E.Invoke({.Name = "Actual", .Position = target, .Tint = {0, 1, 0}});
struct DebugPoint
{
    std::string Name;
    Vector3 Position;
    Color Tint = Color::White();
    /// Metres across.
    float Size = 0.25f;
    /// It stays, and moves when it is shown again; otherwise it goes after a second.
    bool IsPointer = false;

    static inline StaticEvent<const DebugPoint&> Shown_E;
};

} // namespace Orvanne::Kestrune
