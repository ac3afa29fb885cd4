#pragma once

#include "engine/runtime/Task.h"
#include "game/backend/ProfileInfo.h"

#include <string>

namespace Orvanne::Kestrune {

enum class ErrorCode : int32_t;

/// The player's account elsewhere, by which he finds his player on any device: "gpgames", "apple", "facebook".
class AccountLinks
{
public:
    static constexpr const char* Platform = "gpgames";

    /// After the log-in: links the platform's account by itself, and asks where two players are his. `profile`: who is
    /// logged in from now on. Never fails; `Canceled` when all stays as it was.
    static Task<ErrorCode> AutoLink(ProfileInfo& profile);

    /// The account belongs to another player. This one takes it over …
    static Task<ErrorCode> KeepCurrentAccount(std::string authType);
    /// … or that one is played from now on. Fails when he can't be logged in.
    static Task<ProfileInfo> SwitchToExistedAccount(std::string authType, int server);
};

} // namespace Orvanne::Kestrune
