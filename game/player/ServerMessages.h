#pragma once

#include "engine/data/Json.h"

#include <vector>

namespace Orvanne::Kestrune {

class PlayerController;

/// What the server's messages change in the profile: leagues and tournaments that have ended, offers, a clan that is
/// gone. Rewards that a window shows are added by the window. `isAtStart`: they came with a profile that knows of them
/// already.
void ApplyServerMessages(PlayerController& controller, const std::vector<JsonDictionary>& messages, bool isAtStart);

} // namespace Orvanne::Kestrune
