#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"
#include "game/data/profile/IngameFriendInfo.h"

#include <optional>
#include <vector>

namespace Orvanne::Kestrune {

/// The social network: who is logged in there, his friends, and what it hears of the game. This one stands for a
/// platform without it. Accounts are linked by `Commands::LinkAccount`.
class IFacebookService : public CurrentService<IFacebookService>
{
public:
    virtual ~IFacebookService() = default;

    virtual bool IsSupportedPlatform() const { return false; }
    virtual bool IsLoggedIn() const { return false; }
    virtual std::string CurrentUserId() const { return {}; }
    virtual void Logout() {}
    /// The player is back in the game.
    virtual void OnAppResume() {}
    /// The player's account there belongs to the one here.
    virtual bool IsLinked() const { return false; }

    /// Those who play too.
    virtual Task<std::vector<IngameFriendInfo>> GetFriendsAsync()
    {
        return CompletedTask<std::vector<IngameFriendInfo>>();
    }
    virtual void LogAppEvent(std::string_view eventName, std::optional<float> value = {},
                             const JsonDictionary& parameters = {})
    {
    }
};

} // namespace Orvanne::Kestrune
