#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"
#include "services/IAdNetwork.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

/// There was none, or it could not be shown.
struct AdvertisementException : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// Adverts, wherever they come from. `placement`: where in the game, "shop". This one has none.
class IAdsService : public CurrentService<IAdsService>
{
public:
    virtual ~IAdsService() = default;

    /// Buttons that need one are seen only then.
    virtual bool IsRewardedVideoAvailable() const { return false; }
    /// The whole display is an advert now.
    virtual bool IsShowingAds() const { return false; }

    /// Loads one ahead, so that nobody has to wait for it. Ends also when there is none.
    virtual Task<> RequestAsync(AdKind kind, std::string placement) { return CompletedTask<void>(); }
    /// One is loaded.
    virtual bool IsAvailable(AdKind kind, const std::string& placement) const { return false; }
    /// Ends when he has seen it all; canceled when he closes it before. Fails with an `AdvertisementException`.
    virtual Task<> ShowAdsAsync(AdKind kind, std::string placement);
    /// He has seen one for a reward.
    static inline StaticEvent<> RewardedVideoWatched;

    virtual Task<> RequestBannerAsync(bool isUpright) { return CompletedTask<void>(); }
    /// Under the loading screen, for as long as that is up. False when none is loaded.
    virtual bool ShowBanner(bool isUpright) { return false; }
    /// It is there now. A touch on it may lead out of the game.
    virtual bool IsBannerFlow() const { return false; }
};

} // namespace Orvanne::Kestrune
