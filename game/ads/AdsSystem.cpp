/*
 * Chooses for each request between an outside advert network and the game's own adverts. Chosen
 * takes the outside one when it exists and consent allows it, and the house otherwise. Consent and
 * privacy are asked anew at each choice, so a changed answer counts from the next call.
 */
#include "game/ads/AdsSystem.h"

#include "game/ads/ConsentService.h"
#include "game/ads/HouseAdNetwork.h"
#include "game/ads/NetworkAdsService.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/HintsData.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* CacheKey = "Ads_Enable_Cache";

AdPrivacy PrivacyNow()
{
    const IConsentService& consent = IConsentService::Current();
    bool isChild = consent.UnderAgeOfConsent();
    // A child gets no targeted adverts, whatever the setting says, and neither does anybody while
    // there is no player. A player who has set nothing counts as willing.
    bool isTargeted = !isChild && Grid::PLC() && Grid::PLC()->Hints().TargetedAds.value_or(true);
    return {isChild, !consent.NotGdprUser(), isTargeted};
}

} // namespace

void AdsSystem::Start(std::shared_ptr<IAdNetwork> outside)
{
    SetCurrent(std::make_shared<AdsSystem>(std::move(outside)));
    IConsentService::SetCurrent(std::make_shared<ConsentService>());
}

bool AdsSystem::IsCacheEnabled()
{
    return UserPreferences::GetBool(CacheKey, true);
}

void AdsSystem::SetIsCacheEnabled(bool isEnabled)
{
    UserPreferences::SetBool(CacheKey, isEnabled);
    UserPreferences::Save();
}

// The house is there in either case, so Chosen has something to return.
AdsSystem::AdsSystem(std::shared_ptr<IAdNetwork> outside)
    : _outside(outside ? std::make_shared<NetworkAdsService>(std::move(outside)) : nullptr),
      _house(std::make_shared<NetworkAdsService>(std::make_shared<HouseAdNetwork>()))
{
}

NetworkAdsService* AdsSystem::Outside() const
{
    if (!_outside || !IConsentService::Current().CanRequestAds()) {
        return nullptr;
    }
    // Set before the service is handed out, so that no request leaves with an old answer.
    _outside->SetPrivacy(PrivacyNow());
    return _outside.get();
}

IAdsService& AdsSystem::Chosen() const
{
    NetworkAdsService* outside = Outside();
    return outside ? *outside : *_house;
}

bool AdsSystem::IsShowingAds() const
{
    // Asks the outside service directly and not through Outside(): an advert may still be running
    // after consent is withdrawn.
    return _house->IsShowingAds() || (_outside && _outside->IsShowingAds());
}

Task<> AdsSystem::RequestAsync(AdKind kind, std::string placement)
{
    // With the cache off nothing is loaded ahead, and the caller gets a task that is already done.
    return IsCacheEnabled() ? Chosen().RequestAsync(kind, std::move(placement)) : CompletedTask<void>();
}

bool AdsSystem::IsAvailable(AdKind kind, const std::string& placement) const
{
    return Chosen().IsAvailable(kind, placement);
}

Task<> AdsSystem::ShowAdsAsync(AdKind kind, std::string placement)
{
    if (NetworkAdsService* outside = Outside()) {
        try {
            // The placement is copied, since the house may need it after a failure.
            Task<> showing = outside->ShowAdsAsync(kind, placement);
            co_await showing;
            co_return;
        } catch (const AdvertisementException&) {
            // For a reward the house shows its own film instead, so the player still gets it.
            // Other kinds pass the failure on.
            if (!PaysReward(kind)) {
                throw; // nobody misses it
            }
        }
    }
    // Reached without an outside network or after its failure. What goes wrong here goes to the
    // caller.
    Task<> showing = _house->ShowAdsAsync(kind, placement);
    co_await showing;
}

Task<> AdsSystem::RequestBannerAsync(bool isUpright)
{
    return IsCacheEnabled() ? Chosen().RequestBannerAsync(isUpright) : CompletedTask<void>();
}

bool AdsSystem::IsBannerFlow() const
{
    return _house->IsBannerFlow() || (_outside && _outside->IsBannerFlow());
}

bool AdsSystem::ShowBanner(bool isUpright)
{
    return Chosen().ShowBanner(isUpright);
}

} // namespace Orvanne::Kestrune
