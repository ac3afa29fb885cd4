#pragma once

#include "engine/runtime/Task.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class PlayerData;

namespace Commands {

/// Somebody else's profile; for a minute it is the same one. `isBrief`: without his matches. Fails with a
/// `BackendException`.
Task<std::shared_ptr<PlayerData>> FindPlayer(std::string id, bool isBrief = false);

// Whom he has met in his last 100 rated matches, the oldest first: he should not meet them again too soon. This device
// knows them.
std::vector<std::string> LastOpponents();
void AddLastOpponent(const std::string& id);

} // namespace Commands
} // namespace Orvanne::Kestrune
