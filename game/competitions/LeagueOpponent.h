#pragma once

#include "engine/runtime/Task.h"

#include <memory>

namespace Orvanne::Kestrune {

class PlayerData;

/// Whom the player meets in his next league match. The server names somebody; later in a league it is now and then one
/// whom he knows from the table of the hour or from a ranking. Asked again, it is the same one until they have played.
/// He stands in the fixture when the task ends.
Task<std::shared_ptr<PlayerData>> FindNextLeagueOpponent();

} // namespace Orvanne::Kestrune
