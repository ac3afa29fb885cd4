/*
 * Offers a quick match against the player who is looked at, for the price of the moment or for a
 * watched advert. Show keeps the opponent, and Refresh fills in the price, the advert button and
 * the hint, again whenever the second changes. Both ways of paying end in Start, which closes the
 * windows before it hands the opponent to the session.
 */
#include "game/ui/social/QuickMatchView.h"

#include "game/data/profile/MatchKind.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/meta/AskToPay.h"
#include "game/ui/meta/ChallengeNotificationWindow.h"
#include "game/ui/meta/IChallenges.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/ProductHint.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<QuickMatchView> quickMatchViewType;

// It is worked out anew at each call, because it depends on the time. So the price asked for on
// payment is the one of that moment, not the one last drawn.
Price PriceNow()
{
    MatchKind quick;
    quick.Type = MatchTypes::Quick;
    return PlayerDataUtility::GetMatchPrice(Player(), quick, GameData::Instance(), PlayerController::Now());
}

void Start(std::shared_ptr<PlayerData> opponent, bool forAds)
{
    UIManager::CloseAllWindows();
    Grid::SEC()->StartQuickMatch(std::move(opponent), forAds);
}

} // namespace

void QuickMatchView::Describe(Fields& fields)
{
    using Me = QuickMatchView;
    fields("QuickPrice", &Me::_price)("WatchQuick", &Me::_watch)("ProductHint", &Me::_hint);
    fields("OnPlayClicked", &Me::OnPlayClicked)("OnWatchClicked", &Me::OnWatchClicked);
    fields.FindByName();
}

void QuickMatchView::Show(std::shared_ptr<PlayerData> opponent)
{
    _opponent = std::move(opponent);
    // The null test comes first, for the ID is read through the pointer. Nobody is offered a match
    // against himself.
    Object().SetActive(_opponent && _opponent->ID != Player().ID);
    IChallenges::Current().LookAround(); // he may be here himself
    Refresh();
}

void QuickMatchView::Frame()
{
    // The clock counts milliseconds: 12000 and 12999 both give second 12, so this refreshes once a
    // second and not in each frame.
    if (PlayerController::Now() / 1000 != _shownSecond) {
        Refresh();
    }
}

void QuickMatchView::Refresh()
{
    _shownSecond = PlayerController::Now() / 1000;
    Price price = PriceNow();
    _price->SetPrice(price);
    // An advert is offered where the match would cost premium coins, or where the settings force
    // it, and in both cases only while a video is ready.
    bool isWorthIt = price.Currency == CurrencyType::PremiumCoins || UISettings::Forced().QuickMatchAds;
    _watch->SetActive(isWorthIt && IAdsService::Current().IsRewardedVideoAvailable());
    _hint->Show(ProductHint::ForQuickMatch(Player(), PlayerController::Now()));
}

void QuickMatchView::OnPlayClicked()
{
    if (Grid::SEC()->IsMatchStarting()) {
        return;
    }
    // The callbacks hold their own pointer to the opponent, since Show may have set another one by
    // the time the player answers.
    ChallengeNotificationWindow::AskOrPlay(_opponent->Name, _opponent->ID, [opponent = _opponent] {
        AskToPay("playforgem", PriceNow(), [opponent] { Start(opponent, false); });
    });
}

void QuickMatchView::OnWatchClicked()
{
    Watch(_opponent);
}

// It is static and takes the opponent by value, so the coroutine doesn't touch the view after the
// wait. If the advert gives false, nothing is counted and no match starts.
Task<> QuickMatchView::Watch(std::shared_ptr<PlayerData> opponent)
{
    Task<bool> watching = WatchAdvert("shop");
    if (co_await watching) {
        Commands::CountQuickMatchAdvert();
        Start(std::move(opponent), true);
    }
}

} // namespace Orvanne::Kestrune
