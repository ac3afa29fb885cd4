/*
 * Shows the free ways to earn and hides those that are not there now. Refresh asks the advert,
 * offer wall and survey services and the page links what they have, and runs when the tab is
 * enabled, when the game resumes, when daily offers change and when the screen is resized.
 * ShowAdvertCoins runs only on enabling and remembers in the preferences which league he last saw
 * the coins for. The clicks note the event for analytics and then pass on to the advert, the wall
 * or the survey.
 */
#include "game/ui/shop/AdsTab.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/Loop.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/notifications/BadgeController.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/session/SessionController.h"
#include "game/ui/look/TextCounterAnimation.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/SocialLinkView.h"
#include "game/ui/shop/SurveyMessageWindow.h"
#include "services/IAdsService.h"
#include "services/IOfferWallService.h"
#include "services/ISurveyService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AdsTab> adsTabType;

constexpr const char* seenRank = BadgeController::SeenAdvertRank;

} // namespace

void AdsTab::Describe(Fields& fields)
{
    using Me = AdsTab;
    fields("Visit", &Me::_visit)("Links", &Me::_links)("Nothing", &Me::_nothing);
    fields("Earn", &Me::_earn)("Video", &Me::_video)("OfferWall", &Me::_offerWall)("Survey", &Me::_survey)("Coins",
                                                                                                           &Me::_coins);
    fields("VideoGift", &Me::_gift)("Wait", &Me::_wait)("Until", &Me::_until);
    fields("OnWatchClicked", &Me::OnWatchClicked)("OnOfferWallClicked", &Me::OnOfferWallClicked)("OnSurveyClicked",
                                                                                                 &Me::OnSurveyClicked);
    fields.FindByName();
}

void AdsTab::Enabled()
{
    Listen(Loop::Paused_E, &AdsTab::OnPaused);
    Listen(PlayerController::DailyOffersUpdated, &AdsTab::Refresh);
    Listen(Screen::Resized_E, &AdsTab::Refresh);
    BadgeController::RemoveNewSurveyMarker(true);
    Refresh();
    ShowAdvertCoins();
}

void AdsTab::OnPaused(bool isPaused)
{
    // Only the return matters: while the game was paused, a survey may have gone or a new day
    // begun.
    if (!isPaused) {
        Refresh();
    }
}

void AdsTab::Refresh()
{
    _video->SetActive(IAdsService::Current().IsRewardedVideoAvailable());
    bool isPaid = PlayerDataUtility::CountPaidAdvertsLeft(Player(), PlayerController::Now()) > 0;
    // With no paid advert left the row stays, but its button is off and the wait takes the place
    // of the gift.
    _video->Get<Button>()->SetInteractable(isPaid);
    _gift->SetActive(isPaid);
    _wait->SetActive(!isPaid);
    // The remainder is the part of the day already gone: after 20 of 24 hours, 4 are left. It is
    // written by Refresh alone and does not tick.
    _until->SetText(
        TimeUtility::MillisecondsToString(TimeUtility::DayLength - PlayerController::Now() % TimeUtility::DayLength));
    _offerWall->SetActive(IOfferWallService::Current().IsInitialized());
    _survey->SetActive(ISurveyService::Current().IsSurveyAvailable());
    // Counts the rows just switched on above, so it has to follow all three SetActive calls.
    int ways = _video->IsActive() + _offerWall->IsActive() + _survey->IsActive();
    _earn->SetActive(ways > 0);
    // Two columns need a landscape screen and more than one way; a single row takes the full
    // width.
    _earn->Get<Tiles>()->Columns = ways == 1 || Screen::IsPortrait() ? 1 : 2;
    bool isAnyPage = false;
    for (const auto& link : _links->Children()) {
        link->SetActive(link->Get<SocialLinkView>()->IsThere());
        isAnyPage |= link->IsActive();
    }
    _visit->SetActive(isAnyPage);
    _links->SetActive(isAnyPage);
    _nothing->SetActive(!isAnyPage && !_earn->IsActive());
}

void AdsTab::ShowAdvertCoins()
{
    auto coinsFor = [](int rank) { return GameData::Instance().AdsRewardsCoinsData.GetRewardForRank(rank).Coins; };
    int rank = Player().LeagueLevel;
    // The default is his present rank, so on the first visit there is nothing to run from.
    int before = UserPreferences::GetInt(seenRank, rank);
    // Starts from the lower rank: up from 3 to 5 the number runs from the coins of 3, but down
    // from 7 to 5 it starts and stays at those of 5.
    _coins->SetTargetValue(coinsFor(std::min(before, rank)), true);
    _coins->SetTargetValue(coinsFor(rank));
    // The first visit has `before` equal to `rank` through the default and must still be saved;
    // otherwise the next rise would find no key and show no run.
    if (before != rank || !UserPreferences::HasKey(seenRank)) {
        UserPreferences::SetInt(seenRank, rank);
        UserPreferences::Save();
    }
}

void AdsTab::OnWatchClicked()
{
    AnalyticsSystem::LogAppEvent("adrequest_button_clicked", {{"placement", "shop"}});
    WatchForReward(PlayerDataUtility::AdRewardKind::Coins);
}

void AdsTab::OnOfferWallClicked()
{
    AnalyticsHelper::OpenOfferWall();
    Grid::SEC()->NoteOfferWall();
    IOfferWallService::Current().ShowOfferWall();
}

void AdsTab::OnSurveyClicked()
{
    AnalyticsHelper::SurveyOfferWall();
    SurveyMessageWindow::ShowSurvey();
}

} // namespace Orvanne::Kestrune
