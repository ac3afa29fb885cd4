#include "game/ui/shop/ShopWindow.h"

#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/player/ShopCommands.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/shop/PurchaseConfirmedMessageBox.h"
#include "game/ui/shop/ShopCard.h"
#include "services/IStoreService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ShopWindow> windowType;
const SceneType<BankTab> tabType;

using Texts = LocalizationManager;

constexpr int64_t PauseAfterFailure = 10'000;

PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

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
    Listen(PlayerController::DailyOffersUpdated, &BankTab::OnDailyOffersUpdated);
    Listen(PlayerController::DailyOfferPurchased, &BankTab::OnDailyOffersUpdated);
    Listen(PlayerController::PremiumCoinsCountChanged, &BankTab::OnDailyOffersUpdated);
    Listen(LocalizationManager::LanguageChanged, &BankTab::OnDailyOffersUpdated);
    Refresh();
}

void BankTab::OnDailyOffersUpdated()
{
    Refresh();
}

void BankTab::Refresh()
{
    ShopShelves shelves = ShopShelves::Of(Player(), GameData::Instance(), PlayerController::Now());
    _clicks.clear();
    Fill(*_daily, shelves.Daily, "ui/rows/ShopCard.json");
    Fill(*_coins, shelves.Coins, "ui/rows/ShopPack.json");
    Fill(*_items, shelves.Items, "ui/rows/ShopCard.json");
    Fill(*_offers, shelves.Offers, "ui/rows/ShopCard.json");
    _offers->Parent()->SetActive(!shelves.Offers.empty());
    _shownSeconds = -1;
}

void BankTab::Fill(SceneObject& shelf, const std::vector<ShopItem>& items, const char* card)
{
    while (!shelf.Children().empty()) {
        shelf.Children().back()->Destroy();
    }
    for (const ShopItem& item : items) {
        auto& made = *SceneDocument::Create(card, &shelf).Get<ShopCard>();
        made.SetItem(item);
        _clicks.push_back(made.Clicked.Add([this, item] { OnCardClicked(item); }));
    }
}

void BankTab::Frame()
{
    int64_t now = PlayerController::Now();
    int64_t left = Player().Offers.DailyOffersExpirationTime - now;
    bool isOver = left < 1;
    _daily->SetActive(!isOver);
    _dailyWaiting->SetActive(isOver);
    _dailyTime->Object().Parent()->SetActive(!isOver);
    if (!isOver && std::exchange(_shownSeconds, left / 1000) != left / 1000) {
        _dailyTime->SetText(TimeUtility::MillisecondsToString(left));
    }
    if (isOver && !_isRenewing && now >= _nextRenewal) {
        RenewOffers();
    }
}

/// Until they are there, nothing that is over can be bought.
Task<> BankTab::RenewOffers()
{
    _isRenewing = true;
    try {
        Task<> asking = Commands::GetDailyOffers();
        co_await asking;
    } catch (const std::exception&) {
    }
    _nextRenewal = PlayerController::Now() + PauseAfterFailure;
    _isRenewing = false;
}

void BankTab::ScrollTo(const ProductInfo& product)
{
    for (SceneObject* shelf : {_coins.Get(), _items.Get(), _offers.Get()}) {
        for (const auto& card : shelf->Children()) {
            if (card->Get<ShopCard>()->Item().Id == product.Id) {
                _page->Show(*card->Get<Box>());
            }
        }
    }
}

void BankTab::OnCardClicked(const ShopItem& item)
{
    if (item.IsSold) {
        return;
    }
    if (item.Product) {
        Commands::RemoveNewMarks(*item.Product);
    }
    if (item.IsWatchAd) {
        MessageBox::Show(Texts::Text("ads.video"), Texts::Text("advertisement.failed"), MessageBoxButtons::Ok);
        return;
    }
    if (item.Price && !PlayerDataUtility::CanPay(Player(), *item.Price, GameData::Instance(), PlayerController::Now())) {
        ShowNotEnoughCoins(*item.Price);
        return;
    }
    auto buy = [item] { item.Product ? BuyProduct(item.Product) : BuyOffer(item); };
    if (item.IsFree()) {
        buy();
        return;
    }
    std::string price = item.Price ? item.Price->ToRichText() : IStoreService::Current().PriceText(item.Id, item.Dollars);
    int count = item.Product ? 1 : item.Part.count;
    MessageBox::Question("dailyoffer.purchase", buy)
        .SetMessage(Texts::FormatMarkup("dailyoffer.purchase.message.format", item.Name, count, Markup(price)));
}

Task<> BankTab::BuyOffer(ShopItem offer)
{
    Task<bool> buying = Operation("Buy offer", Commands::PurchaseDailyOffer(offer.Id));
    co_await buying;
}

Task<> BankTab::BuyProduct(std::shared_ptr<const ProductInfo> product)
{
    FullScreenBlocker blocker("Purchase");
    std::exception_ptr failure;
    RewardData reward;
    try {
        Task<RewardData> buying = Purchases::Buy(product);
        reward = co_await buying;
    } catch (...) {
        failure = std::current_exception();
    }
    blocker.Dispose();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    } else {
        PurchaseConfirmedMessageBox::Show(reward);
    }
}

void ShopWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Tabs", &ShopWindow::_tabs)("Bank", &ShopWindow::_bank);
    fields.FindByName();
}

ShopWindow& ShopWindow::Show(const ProductInfo* product)
{
    auto& window = UIManager::Open<ShopWindow>(true);
    if (product) {
        window._bank->ScrollTo(*product);
    }
    return window;
}

void ShopWindow::OnOpened()
{
    _tabs->Select(0);
    PlayerDataUtility::RemoveIrrelevantDiscounts(Player(), GameData::Instance(), PlayerController::Now());
    Grid::PLC()->SaveHintsData();
}

void ShopWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
