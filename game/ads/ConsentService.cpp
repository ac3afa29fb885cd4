#include "game/ads/ConsentService.h"

#include "game/ads/IAdvertScreens.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/backend/BackendManager.h"
#include "game/core/IBugReportService.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/PlayerController.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

/// The European Economic Area, the United Kingdom and Switzerland.
bool IsAskedIn(std::string_view region)
{
    static constexpr std::string_view regions[] = {"AT", "BE", "BG", "CH", "CY", "CZ", "DE", "DK", "EE", "ES", "FI",
                                                   "FR", "GB", "GR", "HR", "HU", "IE", "IS", "IT", "LI", "LT", "LU",
                                                   "LV", "MT", "NL", "NO", "PL", "PT", "RO", "SE", "SI", "SK"};
    return std::find(std::begin(regions), std::end(regions), region) != std::end(regions);
}

constexpr const char* CheckTimeKey = "ConsentCheckTime";

void KeepPeace()
{
    constexpr int64_t peace = TimeUtility::DaysToMilliseconds(7);
    UserPreferences::SetLong(CheckTimeKey, PlayerController::Now() + peace);
    UserPreferences::Save();
}

/// Who plays a lot may think otherwise by now: looked at once a week, whatever comes of it.
bool IsRefusalOld()
{
    constexpr int manyMatches = 50;
    int64_t end = UserPreferences::GetLong(CheckTimeKey);
    if (PlayerController::Now() < end) {
        return false;
    }
    KeepPeace();
    bool isKnownHere = end != 0; // or he has just answered on another device
    return isKnownHere && Player().Statistics.MatchesPlayed() >= manyMatches;
}

} // namespace

bool ConsentService::NotGdprUser() const
{
    return !BackendManager::Config().UseConsent || !Grid::PLC() || !IsAskedIn(Grid::PLC()->Region.RegionCode);
}

bool ConsentService::UnderAgeOfConsent() const
{
    return UserPreferences::GetBool("ageofconsent");
}

std::optional<bool> ConsentService::GdprConsent() const
{
    if (NotGdprUser()) {
        return true;
    }
    // He can't agree to anything yet, whatever stands there.
    return UnderAgeOfConsent() ? false : Grid::PLC()->Hints().GdprAdsConsent;
}

Task<> ConsentService::RequestConsentForm(bool isForced)
{
    bool isDue = isForced || ConsentUnknown() || (!CanRequestAds() && IsRefusalOld());
    if (NotGdprUser() || UnderAgeOfConsent() || !isDue) {
        co_return;
    }
    try {
        Task<> asking = IAdvertScreens::Current().AskForConsent();
        co_await asking;
    } catch (const std::exception& error) {
        Grid::BugReporter().SendAutoReport("Consent form show error", error.what());
        AnalyticsHelper::LogGdprError(); // the game goes on, with its own adverts
    }
    if (!ConsentUnknown()) {
        KeepPeace();
        AnalyticsHelper::LogGdprConsentPassed(CanRequestAds());
        ConsentStatusUpdated.Invoke();
    }
}

} // namespace Orvanne::Kestrune
