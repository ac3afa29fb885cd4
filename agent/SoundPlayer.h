#pragma once

#include "agent/Chance.h"
#include "agent/Situation.h"

namespace Orvanne::Learning {

/// What a good player would do who is nobody in particular. It stands in where nothing has been learned.
Action PlaySoundly(const Frame& frame, const Situation& situation, Chance& chance);

} // namespace Orvanne::Learning
