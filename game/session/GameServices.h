#pragma once

#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// What stands around the game as long as the program runs: the way to the server, telemetry, reports of bugs and crashes,
/// analytics.
class GameServices
{
public:
    /// Once. `server`: an address other than that of the table.
    static void Start(const std::string& server = {});
    /// Configuration, log-in and profile. False when the player is not in his account; what went wrong is in the log.
    static Task<bool> LogIn();
    /// Before anything that they use goes.
    static void Stop();
};

} // namespace Orvanne::Kestrune
