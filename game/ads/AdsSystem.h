#pragma once

#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

class NetworkAdsService;

/// The game's way to all adverts. A network outside is asked only when the player allows it. Who doesn't, or is a
/// child, loses nothing: the game's own adverts stand in, also when the network has no film.
class AdsSystem final : public IAdsService, public std::enable_shared_from_this<AdsSystem>
{
public:
    /// For adverts of all kinds, from now on. None: the game's own are all.
    static void Start(std::shared_ptr<IAdNetwork> outside = nullptr);

    /// Adverts are loaded before anybody wants them. Kept on the device; developers switch it off.
    static bool IsCacheEnabled();
    static void SetIsCacheEnabled(bool isEnabled);

    explicit AdsSystem(std::shared_ptr<IAdNetwork> outside);

    bool IsRewardedVideoAvailable() const override { return true; }
    bool IsShowingAds() const override;
    Task<> RequestAsync(AdKind kind, std::string placement) override;
    bool IsAvailable(AdKind kind, const std::string& placement) const override;
    Task<> ShowAdsAsync(AdKind kind, std::string placement) override;
    Task<> RequestBannerAsync(bool isUpright) override;
    bool ShowBanner(bool isUpright) override;
    bool IsBannerFlow() const override;

private:
    /// None while the player doesn't allow it.
    NetworkAdsService* Outside() const;
    IAdsService& Chosen() const;

    std::shared_ptr<NetworkAdsService> _outside;
    std::shared_ptr<NetworkAdsService> _house;
};

} // namespace Orvanne::Kestrune
