#pragma once

#include "engine/runtime/Task.h"
#include "game/terms/MatchTypes.h"

#include <string>

namespace Orvanne::Kestrune {

/// Against how somebody plays, without him: a match for fun.
Task<> StartFriendlyMatch(std::string playerId, FriendlyMatchType type);

} // namespace Orvanne::Kestrune
