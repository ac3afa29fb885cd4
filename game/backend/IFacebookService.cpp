#include "game/backend/IFacebookService.h"

#include "game/core/Grid.h"
#include "game/data/tables/GameConfig.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

template <class T = void>
std::shared_ptr<AbstractNetworkTask<T>> NotSupported()
{
    return FailedTask<T>(ErrorCode::FBPlatformNotSupported, "Facebook is not supported on this platform");
}

} // namespace

IFacebookService& Grid::Facebook()
{
    return IFacebookService::Current();
}

Task<> IFacebookService::InitializeAsync()
{
    _isInitialized = true;
    return CompletedTask<void>();
}

std::shared_ptr<AbstractNetworkTask<std::shared_ptr<PlayerData>>> IFacebookService::LinkAccountAsync()
{
    return NotSupported<std::shared_ptr<PlayerData>>();
}

std::shared_ptr<INetworkTask> IFacebookService::UnlinkAsync()
{
    return NotSupported();
}
std::shared_ptr<INetworkTask> IFacebookService::SwitchAccountAsync()
{
    return NotSupported();
}
std::shared_ptr<AbstractNetworkTask<Picture>> IFacebookService::LoadPortrait(std::string_view)
{
    return NotSupported<Picture>();
}

Task<std::vector<IngameFriendInfo>> IFacebookService::GetFriendsAsync()
{
    return CompletedTask<std::vector<IngameFriendInfo>>();
}

void IFacebookService::OpenPage()
{
    Browser::Current().Open(GameConfig::TheLinks().FacebookHttpUrl);
}

} // namespace Orvanne::Kestrune
