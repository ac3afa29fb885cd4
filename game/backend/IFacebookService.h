#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/graphics/Picture.h"
#include "engine/runtime/CurrentService.h"
#include "game/backend/AbstractNetworkTask.h"
#include "game/data/profile/IngameFriendInfo.h"

#include <vector>

namespace Orvanne::Kestrune {

/// The social network: its login, the link to the player's account, friends and pictures. This one stands for a
/// platform without it.
class IFacebookService : public CurrentService<IFacebookService>
{
public:
    virtual ~IFacebookService() = default;

    virtual bool IsSupportedPlatform() const { return false; }
    virtual bool IsInitialized() const { return _isInitialized; }
    virtual Task<> InitializeAsync();
    virtual void OnAppResume() {}

    virtual bool IsLoggedIn() const { return false; }
    virtual std::string CurrentUserId() const { return {}; }
    virtual std::string TokenString() const { return {}; }
    virtual DateTime TokenExpirationTime() const { return {}; }
    virtual void Logout() {}

    /// The account here belongs to one there.
    virtual bool IsLinked() const { return false; }
    virtual std::shared_ptr<AbstractNetworkTask<std::shared_ptr<PlayerData>>> LinkAccountAsync();
    virtual std::shared_ptr<INetworkTask> UnlinkAsync();
    /// When another player holds the link.
    virtual std::shared_ptr<INetworkTask> SwitchAccountAsync();

    virtual std::shared_ptr<AbstractNetworkTask<Picture>> LoadPortrait(std::string_view userId);
    virtual Task<std::vector<IngameFriendInfo>> GetFriendsAsync();
    /// The game's own page, in the browser.
    virtual void OpenPage();

    virtual void SetLogGroup(std::string_view playerName) {}
    virtual void LogAppEvent(std::string_view eventName, std::optional<float> value = {},
                             const JsonDictionary& parameters = {})
    {
    }

private:
    bool _isInitialized = false;
};

} // namespace Orvanne::Kestrune
