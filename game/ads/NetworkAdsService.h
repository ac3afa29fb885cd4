#pragma once

#include "services/IAdsService.h"

#include <map>
#include <optional>
#include <set>

namespace Orvanne::Kestrune {

/// The adverts of one network: loads them ahead, keeps them until they are shown, and holds whatever the network does
/// against the one promise that counts. The player gets his reward when he has seen the film, and he never gets stuck.
class NetworkAdsService final : public IAdsService, public std::enable_shared_from_this<NetworkAdsService>
{
public:
    explicit NetworkAdsService(std::shared_ptr<IAdNetwork> network) : _network(std::move(network)) {}

    /// Starts the network the first time; later it hears of changes only.
    void SetPrivacy(const AdPrivacy& privacy);

    bool IsRewardedVideoAvailable() const override { return true; }
    bool IsShowingAds() const override { return _shows > 0; }
    Task<> RequestAsync(AdKind kind, std::string placement) override;
    bool IsAvailable(AdKind kind, const std::string& placement) const override;
    Task<> ShowAdsAsync(AdKind kind, std::string placement) override;
    Task<> RequestBannerAsync(bool isUpright) override;
    bool ShowBanner(bool isUpright) override;
    bool IsBannerFlow() const override { return _loadingEnd.IsActive(); }

private:
    using Place = std::pair<AdKind, std::string>;
    /// Of one that is seen, or was given up. The network may still have something to say then.
    struct Show;
    class CoveredGame;
    struct LoadedBanner
    {
        std::shared_ptr<Banner> View;
        bool IsSeen = false;
        int ShowAttempts = 0;

        bool IsGood() const;
    };

    Task<> Load(Place place);
    /// The player waits for it: for some seconds at most, and a failure has a second try.
    Task<std::shared_ptr<Ad>> Take(Place place);
    Task<> Play(std::shared_ptr<Ad> ad, Place place);
    Ad::Events Hear(const std::shared_ptr<Show>& show);
    Task<> LoadBanner(bool isUpright);
    void HideBanner();
    void TurnBanner(bool isUpright);

    std::shared_ptr<IAdNetwork> _network;
    std::optional<AdPrivacy> _privacy;
    /// By kind and placement: who asks for a page doesn't get a film.
    std::map<Place, std::shared_ptr<Ad>> _ads;
    std::map<Place, Task<>> _loads;
    /// Why the last load has failed.
    std::map<Place, std::string> _problems;
    std::map<bool, std::shared_ptr<LoadedBanner>> _banners;
    std::map<bool, Task<>> _bannerLoads;
    std::shared_ptr<LoadedBanner> _shownBanner;
    Subscription _loadingEnd;
    Subscription _turned;
    int _shows = 0;
    /// Placements of films whose reward was reported when nobody waited for it any more: the next one there is paid.
    std::multiset<Place> _unpaid;
};

} // namespace Orvanne::Kestrune
