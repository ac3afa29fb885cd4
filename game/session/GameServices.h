#pragma once

#include "engine/runtime/Task.h"
#include "game/backend/ProfileInfo.h"

#include <functional>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// What stands around the game as long as the program runs: the way to the server, telemetry, reports of bugs and
/// crashes, analytics.
class GameServices
{
public:
    /// Once. `server`: an address other than that of the table.
    static void Start(const std::string& server = {});
    /// Configuration, agreement, account and player. `profile`: who; otherwise who played here last. `entered` hears of
    /// each stage. Gives the profile that holds from now on, or fails with a `BackendException`.
    static Task<ProfileInfo> LogIn(std::optional<ProfileInfo> profile = {},
                                   std::function<void(const char*)> entered = nullptr);
    /// For programs that work with one account: fails where a player would go on as a guest, because its password is
    /// wrong.
    static Task<> LogInOnlyAs(ProfileInfo account);
    /// Analytics, once the player has said how he stands to it.
    static void StartCollecting();
    /// Before anything that they use goes.
    static void Stop();
};

} // namespace Orvanne::Kestrune
