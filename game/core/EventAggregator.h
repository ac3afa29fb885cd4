#pragma once

#include "engine/runtime/Event.h"

namespace Orvanne::Kestrune {

struct EventAggregator
{
    /// True when something takes the player's input, such as a text field, and false when it gives it back: the game's
    /// shortcuts rest meanwhile.
    static inline StaticEvent<bool> inputStatus;
};

} // namespace Orvanne::Kestrune
