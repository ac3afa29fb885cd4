#pragma once

#include <cstdint>
#include <string>

namespace Orvanne::Kestrune {

/// How the game logs in: by the account of another service, or by name and password.
struct ProfileInfo
{
    /// Of `BackendManager`'s servers.
    int ServerId = 0;
    /// The service, "gpgames"; empty for name and password.
    std::string AuthType;
    std::string Login;
    /// Belongs into `SecretStorage`, and into no log, report or window.
    std::string Password;
    /// Of the service's account that the player was last asked about, and when; a device's local time in units of 100
    /// nanoseconds since the year 1.
    std::string LastCheckedSocialId;
    int64_t LastSocialCheckTimeTicks = 0;

    /// Without names or passwords.
    std::string ToString() const
    {
        return (AuthType.empty() ? "an account of the game" : AuthType) + " (" + std::to_string(ServerId) + ")";
    }
};

} // namespace Orvanne::Kestrune
