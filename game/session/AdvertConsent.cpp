#include "game/session/AdvertConsent.h"

#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/PlayerController.h"
#include "services/IConsentService.h"

namespace Orvanne::Kestrune {

Task<> AdvertConsent::Ask()
{
    if (!IConsentService::Current().IsConsentUpdated()) {
        Task<bool> updating = IConsentService::Current().RequestConsentForm(false, true);
        co_await updating;
    }
    bool isAgain = IConsentService::Current().CanRequestAds();
    if (!isAgain || ShouldAskAgain()) {
        Task<bool> asking = IConsentService::Current().RequestConsentForm(isAgain, false);
        co_await asking;
    }
}

bool AdvertConsent::IsAskedLately()
{
    constexpr const char* key = "ConsentCheckTime";
    int64_t next = UserPreferences::GetLong(key);
    int64_t now = PlayerController::Now();
    if (next < now) {
        UserPreferences::SetLong(key, now + TimeUtility::WeekLength);
        UserPreferences::Save();
    }
    return next >= now;
}

bool AdvertConsent::ShouldAskAgain()
{
    constexpr int matchesToKnowTheGame = 50;
    const IConsentService& service = IConsentService::Current();
    return !IsAskedLately() && !service.NotGdprUser() &&
           Grid::PLC()->PlayerData()->Statistics.MatchesPlayed() >= matchesToKnowTheGame && !service.CanShowAds();
}

} // namespace Orvanne::Kestrune
