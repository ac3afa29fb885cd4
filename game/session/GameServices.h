#pragma once

#include <string>

namespace Orvanne::Kestrune {

/// What stands around the game as long as the program runs: the way to the server, telemetry, reports of bugs and crashes,
/// analytics.
class GameServices
{
public:
    /// Once. `server`: an address other than that of the table.
    static void Start(const std::string& server = {});
    /// Before anything that they use goes.
    static void Stop();
};

} // namespace Orvanne::Kestrune
