/*
 * Decides what a player sees while a match is loading: a sponsor's page, a banner or nothing.
 * LoadAhead has to run some time before, since a page is due only when it is loaded;
 * AccompanyLoading then makes the choice and holds the loading screen meanwhile. Both rest on a
 * count of matches in UserPreferences, which grows after matches that qualify and goes back to 0
 * with a page or a watched film. The two Force switches get round the limits.
 */
#include "game/ads/SponsorAdsService.h"

#include "engine/data/Format.h"
#include "engine/graphics/Screen.h"
#include "engine/math/Random.h"
#include "game/ads/IAdvertScreens.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/backend/BackendManager.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/MemoryInfo.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/AdvertLimits.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/PlayerController.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* MatchesText = "NoSponsoredMatches";
/// Of all pages, whatever match follows.
constexpr const char* Placement = "before_league";

SponsoredSettings Settings()
{
    return BackendManager::Config().SponsoredSettings.value_or(SponsoredSettings());
}

// To be asked before Player() is used: the checks below rely on && to stop here.
bool IsPlayerKnown()
{
    return Grid::PLC() && Grid::PLC()->PlayerData();
}

/// He pays with nothing that can be bought.
bool IsFree(const MatchInfo& match)
{
    // A lambda, so that the price is worked out only for the types that depend on it.
    auto currency = [&] {
        return PlayerDataUtility::GetMatchPrice(Player(), match, GameData::Instance(), PlayerController::Now())
            .Currency;
    };
    switch (match.Type) {
    case MatchTypes::Tournament:
        return true;
    case MatchTypes::League:
        return currency() != CurrencyType::PremiumCoins;
    case MatchTypes::Training:
        // Stricter than the league: here whatever isn't training points counts as paid, not just
        // premium coins.
        return currency() == CurrencyType::TrainingPoint;
    default:
        return false;
    }
}

} // namespace

SponsorAdsService& SponsorAdsService::Instance()
{
    static ProcessState<std::optional<SponsorAdsService>> service;
    if (!*service) {
        service->emplace();
    }
    return **service;
}

// The handler keeps a plain pointer to this object, which therefore has to stay where it was made;
// Instance builds it in place.
SponsorAdsService::SponsorAdsService() : _films(IAdsService::RewardedVideoWatched.Add([this] { SetMatches(0); })) {}

bool SponsorAdsService::IsActive() const
{
    // ForceActivate comes first, so it holds with no player known as well.
    return ForceActivate || (IsPlayerKnown() && PlayerDataUtility::SeesSponsorPages(Player(), Settings(),
                                                                                    Grid::PLC()->Region.LanguageCode));
}

bool SponsorAdsService::NeedToShow() const
{
    // When the count is reached but no page is loaded, the page stays due and can come at a later
    // match. ForceShow skips both checks, yet AccompanyLoading still wants IsActive and a free
    // match.
    return ForceShow || (Matches() >= Settings().MinMatShowPerMatches &&
                         IAdsService::Current().IsAvailable(AdKind::Interstitial, Placement));
}

bool SponsorAdsService::IsBannerActive() const
{
    return ForceActivate || (IsPlayerKnown() && PlayerDataUtility::SeesBanners(Player(), Settings()));
}

int SponsorAdsService::Matches() const
{
    return UserPreferences::GetInt(MatchesText, 0);
}

void SponsorAdsService::SetMatches(int matches)
{
    UserPreferences::SetInt(MatchesText, matches);
    UserPreferences::Save();
}

void SponsorAdsService::LoadAhead(std::string placement)
{
    constexpr uint64_t leastMemory = 101;
    // A total of zero isn't taken for a shortage: loading goes on then.
    if (MemoryInfo memory = MemoryInfo::GetMemoryInfo(); memory.TotalMemory > 0 && memory.FreeMemory < leastMemory) {
        return;
    }
    IAdsService& ads = IAdsService::Current();
    ads.RequestAsync(AdKind::Rewarded, std::move(placement));
    if (IsActive()) {
        if (!std::exchange(_isToldOf, true)) {
            AnalyticsSystem::LogAppEvent("InterstitialUserSessionStart");
        }
        ads.RequestAsync(AdKind::Interstitial, Placement);
    }
    if (IsBannerActive()) {
        ads.RequestBannerAsync(Screen::IsPortrait());
    }
}

Task<> SponsorAdsService::AccompanyLoading(std::shared_ptr<MatchInfo> match)
{
    // Read once before the waits, so the count at the end goes by the same answer as the choice of
    // the page.
    bool isActive = IsActive();
    bool isFree = isActive && IsFree(*match);
    bool hasBanner = match->IsReplay() || match->Type == MatchTypes::League || match->Type == MatchTypes::Tournament ||
                     match->Type == MatchTypes::Training;
    if (isFree && NeedToShow()) {
        Task<> showing = ShowSponsorAds();
        co_await showing;
    } else if (hasBanner && IsBannerActive() && IAdsService::Current().ShowBanner(Screen::IsPortrait())) {
        ++_bannersShown;
        // Only a banner that really came up holds the loading screen; without one there is no
        // wait.
        float seconds = UniformRandom::Shared().Range(2.0f, 4.0f);
        co_await RealSeconds(seconds);
    }
    // Who has paid for a training sees no page, but has played.
    if (isFree || (isActive && match->Type == MatchTypes::Training)) {
        // Also after a page, which has set the count to 0: its own match makes it 1. With a limit
        // of five, four more such matches have to follow before the next page is due.
        SetMatches(Matches() + 1);
    }
}

Task<> SponsorAdsService::ShowSponsorAds()
{
    constexpr float shortestLoading = 3.0f;
    AnalyticsSystem::LogAppEvent("user_sponsor_ads", {{"placement", Placement}});
    IAdvertScreens::Current().SetIsBreak(true);
    // A shared_ptr calls its deleter for a null pointer too, so the break ends on each way out,
    // the early return and an exception included.
    std::shared_ptr<void> end(nullptr, [](void*) { IAdvertScreens::Current().SetIsBreak(false); });
    SetMatches(0); // after a failure too: he has waited for it
    // Passes before the page even when that is loaded already.
    co_await RealSeconds(shortestLoading);
    try {
        Task<> showing = IAdsService::Current().ShowAdsAsync(AdKind::Interstitial, Placement);
        co_await showing;
    } catch (const std::exception& error) {
        // The failure ends here: the match goes on without a page, and neither of the counts below
        // moves.
        Grid::BugReporter().SendAutoReport("Sponsor failed", error.what());
        co_return;
    }
    ++_pagesShown;
    Grid::PLC()->Tell("TrackSponsored", [](PlayerData& player) { ++player.Currency.Stats.AdsSponsored; });
}

std::string SponsorAdsService::ToText() const
{
    return Format("Interstitial: active {0} : need show {1} : loaded {2} : force show {3} : force activate {4}",
                  IsActive(), NeedToShow(), IAdsService::Current().IsAvailable(AdKind::Interstitial, Placement),
                  ForceShow, ForceActivate);
}

} // namespace Orvanne::Kestrune
