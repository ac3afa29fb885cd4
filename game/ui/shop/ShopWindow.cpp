/*
 * Runs the shop window and the page in it that sells things. BankTab rebuilds its four shelves
 * from the player's data when it is enabled, when one of the events it listens to comes, and when
 * the next offer ends. Its Frame keeps the countdown and asks for new daily offers once the old
 * ones are over. ShopWindow remembers a product from Show until the window is shown, and only then
 * has the page scroll to it.
 */
#include "game/ui/shop/ShopWindow.h"

#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Offers.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/shop/ShopCard.h"
#include "game/ui/shop/ShopShelf.h"
#include "services/IAdsService.h"
#include "services/IStoreService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ShopWindow> shopWindowType;
const SceneType<BankTab> bankTabType;

constexpr int64_t PauseAfterFailure = 10'000;

} // namespace

void BankTab::Describe(Fields& fields)
{
    using Me = BankTab;
    fields("Page", &Me::_page)("Daily", &Me::_daily)("DailyWaiting", &Me::_dailyWaiting)("DailyTime", &Me::_dailyTime);
    fields("Coins", &Me::_coins)("Items", &Me::_items)("Offers", &Me::_offers);
    fields.FindByName();
}

void BankTab::Enabled()
{
    // All five lead to a full rebuild: a ShopItem holds finished texts, so a new language needs
    // new items as much as a purchase does.
    Listen(PlayerController::DailyOffersUpdated, &BankTab::OnDailyOffersUpdated);
    Listen(PlayerController::ProductPurchased, &BankTab::OnDailyOffersUpdated);
    Listen(PlayerController::DailyOfferPurchased, &BankTab::OnDailyOffersUpdated);
    Listen(PlayerController::PremiumCoinsCountChanged, &BankTab::OnDailyOffersUpdated);
    Listen(LocalizationManager::LanguageChanged, &BankTab::OnDailyOffersUpdated);
    _page->SetPosition(0.0f);
    Refresh();
}

void BankTab::OnDailyOffersUpdated()
{
    Refresh();
}

void BankTab::Refresh()
{
    int64_t now = PlayerController::Now();
    // This gets a time that lies OfferGrace behind the one the shelves are built for.
    PlayerDataUtility::RemoveIrrelevantDiscounts(Player(), GameData::Instance(), now - PlayerDataUtility::OfferGrace);
    ShopShelves shelves = ShopShelves::Of(Player(), GameData::Instance(), now);
    _daily->Show(shelves.Daily);
    _coins->Show(shelves.Coins);
    _items->Show(shelves.Items);
    _offers->Show(shelves.Offers);
    // Where no store is connected, nothing stands on those for real money.
    for (const Ref<ShopShelf>& shelf : {_coins, _items, _offers}) {
        // The parent goes with an empty shelf. The daily shelf isn't in this list because Frame
        // switches it by the time left.
        shelf->Object().Parent()->SetActive(!shelf->Object().Children().empty());
    }
    // No count of seconds is -1, so the next Frame with running offers writes the time again.
    _shownSeconds = -1;
    _nextEnd = shelves.NextEnd(now);
}

void BankTab::Frame()
{
    int64_t now = PlayerController::Now();
    int64_t left = Player().Offers.DailyOffersExpirationTime - now;
    bool isOver = left < 1;
    _daily->Object().SetActive(!isOver);
    // The order matters: while the offers are over, _areNew isn't touched and waits for the first
    // frame that can show them.
    if (!isOver && std::exchange(_areNew, false)) {
        _daily->DealOut();
    }
    _dailyWaiting->SetActive(isOver);
    _dailyTime->Object().Parent()->SetActive(!isOver);
    // The text is set once a second, not in each frame: 61500 and 61480 ms left both give 61, so
    // the second changes nothing.
    if (!isOver && std::exchange(_shownSeconds, left / 1000) != left / 1000) {
        _dailyTime->SetText(TimeUtility::MillisecondsToString(left));
    }
    if (now >= _nextEnd) {
        Refresh();
    }
    if (isOver && !_isRenewing && now >= _nextRenewal) {
        RenewOffers();
    }
}

/// Until they are there, nothing that is over can be bought.
Task<> BankTab::RenewOffers()
{
    // Set before the wait, so that the frames in between don't ask again.
    _isRenewing = true;
    try {
        Task<> asking = Commands::GetDailyOffers();
        co_await asking;
        _areNew = true;
    } catch (const std::exception&) {
    }
    // This holds after success as well: offers that arrive already over aren't asked for again in
    // the very next frame. The clock is in milliseconds, so the pause is ten seconds.
    _nextRenewal = PlayerController::Now() + PauseAfterFailure;
    _isRenewing = false;
}

void BankTab::ScrollTo(const std::string& product)
{
    // Offers of the day aren't searched. A product that is on none of these shelves leaves the
    // page where it is.
    for (const Ref<ShopShelf>& shelf : {_coins, _items, _offers}) {
        if (ShopCard* card = shelf->Find(product)) {
            _page->Show(*card->Object().Get<Box>());
        }
    }
}

void ShopWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Panel", &ShopWindow::_panel)("Tabs", &ShopWindow::_tabs)("Bank", &ShopWindow::_bank);
    fields.FindByName();
}

ShopWindow& ShopWindow::Show(const ProductInfo* product)
{
    auto& window = UIManager::Open<ShopWindow>(true);
    window._product = product ? product->Id : "";
    // A window that is already shown scrolls to the new product right away.
    if (window.IsShown()) {
        window.OnShown();
    }
    return window;
}

/// Not before its cards have their places.
void ShopWindow::OnShown()
{
    // Taking the product out keeps a later showing from scrolling to it again.
    _bank->ScrollTo(std::exchange(_product, {}));
}

void ShopWindow::OnOpened()
{
    // Without shelves for real money it is as high as other windows, and leaves the player in sight.
    constexpr float tall = 132.0f;
    constexpr float usual = 304.0f;
    bool isTall = IStoreService::Current().IsAvailable();
    BoxPlace place = _panel->Place();
    // The top is measured downwards, so the smaller number makes the higher window.
    place.top = isTall ? tall : usual;
    _panel->SetPlace(place);
    isTall ? PersonView::ShowPlayerBesideTallSheet() : PersonView::ShowPlayerBesideSheet();
    _tabs->Select(0);
    IAdsService::Current().RequestAsync(AdKind::Rewarded, "shop");
    Grid::PLC()->SaveHintsData();
}

void ShopWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
