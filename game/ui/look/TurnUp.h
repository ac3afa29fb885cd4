#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/Routine.h"

#include <optional>

namespace Orvanne {
class Box;
}

namespace Orvanne::Kestrune {

// A card that was touched turns over, and its other side comes up large, as a window of its own.

/// Of the touched card, before the window opens over it.
std::optional<Vector2> PlaceOf(const Box* touched);
/// Without a place it only turns.
Routine TurnUp(Box& sheet, std::optional<Vector2> from);

} // namespace Orvanne::Kestrune
