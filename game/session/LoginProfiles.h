#pragma once

#include "engine/runtime/Task.h"
#include "game/backend/ProfileInfo.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Whom the game logs in as: what this device knows, and what follows the player to his other devices.
class LoginProfiles
{
public:
    /// None when nothing was stored, or its server is gone.
    static std::optional<ProfileInfo> LoadLocal();
    /// The password goes where only this user of the machine can read it.
    static void SaveLocal(const ProfileInfo& profile);
    static void DeleteLocal();

    static std::optional<ProfileInfo> LoadCloud();
    static void SaveCloud(const ProfileInfo& profile);

    struct Selection
    {
        ProfileInfo Profile;
        /// He could not decide, or nobody could tell whose the accounts are: the other devices keep theirs.
        bool KeepsCloud = false;
    };
    /// Asks when both know an account with a player.
    static Task<Selection> Select();

    /// The account of this installation.
    static ProfileInfo Default();

    /// The social account was last asked about over a week ago, or is another one.
    static bool NeedToCheckSocial(const ProfileInfo& profile, const std::string& socialId);

    /// The game may log in by itself. Stays when the profile is deleted.
    static bool IsAutoLoginOn();
    static void SetIsAutoLoginOn(bool isOn);
    /// The last log-in with the stored profile succeeded.
    static bool IsAuthenticated();
    static void SetIsAuthenticated(bool isAuthenticated);
};

} // namespace Orvanne::Kestrune
