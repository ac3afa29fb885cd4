/*
 * Carries a purchase from the click to the goods. Buy picks one way for an item: a notice that it
 * is over, an advert, a hint that he cannot pay, a message about the store, or the purchase of a
 * product or daily offer. Adverts go through WatchForReward and Watch to WatchAdvert, which only
 * reports whether the advert was seen to its end; Watch then claims the reward. The purchases run
 * as tasks that nobody waits for, so they take their items by value and show their own results.
 */
#include "game/ui/shop/Buying.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Shop.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/player/ShopCommands.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/RewardWindow.h"
#include "game/ui/player/PlayerWindow.h"
#include "game/ui/roads/CollectReward.h"
#include "game/ui/shop/PurchaseConfirmedMessageBox.h"
#include "game/ui/shop/ShopItem.h"
#include "services/IAdsService.h"
#include "services/IStoreService.h"

namespace Orvanne::Kestrune {

namespace {

using Texts = LocalizationManager;

void TellItIsOver()
{
    MessageBox::Message("offer.over");
    PlayerController::DailyOffersUpdated.Invoke(); // the shop shows what there is now
}

/// From the shop he goes to where he can use them.
void ShowCards(const std::vector<RewardPart>& parts)
{
    // The first gear or skill among the parts decides where he goes; an offer without either
    // leaves him in the shop.
    auto card =
        std::find_if(parts.begin(), parts.end(), [](const RewardPart& part) { return part.gear || part.skill; });
    if (card == parts.end() || !UIManager::IsWindowOpened("ShopWindow")) {
        return;
    }
    if (card->gear) {
        PlayerWindow::ShowNextTime(card->gear);
    } else {
        PlayerWindow::ShowNextTime(card->skill->Type);
    }
    PlayerWindow::Show();
}

Task<> BuyOffer(ShopItem offer)
{
    ServerWait wait("Buy offer");
    // Exists before the purchase is sent and goes to the message box on success; after a failure
    // it ends with this task.
    auto coins = std::make_unique<IncomingCoins>();
    std::exception_ptr failure;
    try {
        Task<> buying = Commands::PurchaseDailyOffer(offer.Id);
        co_await buying;
    } catch (...) {
        // Kept for later, so that the server wait is over before any message or window appears,
        // whatever the outcome.
        failure = std::current_exception();
    }
    wait.Dispose();
    if (failure && BackendSdkUtility::GetErrorCode(failure) == ErrorCode::UnknownProduct) {
        TellItIsOver(); // by the server's clock
    } else if (failure) {
        UIManager::ShowErrorMessage(failure);
    } else {
        Ref<UIWindow> told = PurchaseConfirmedMessageBox::Show(offer.Parts, std::move(coins));
        // The box must be closed before the player window may open. `told` is tested each time, as
        // the window can be gone altogether.
        while (told && told->IsOpened()) {
            co_await NextFrame();
        }
        ShowCards(offer.Parts);
    }
}

void ShowBought(const ShopItem& item, Task<RewardData> buying)
{
    // For a lasting item its part is named to CollectReward; for others the list stays empty.
    CollectReward(std::move(buying), item.IsLasting ? std::vector{item.Part} : std::vector<RewardPart>());
}

void BuyProduct(const ShopItem& item)
{
    ShowBought(item, Purchases::Buy(item.Product));
}

/// The game had stopped between the store and the goods.
const IdleOffer latePurchases(IdleTurn::LastReward, [] {
    // Goods delivered but not yet told of take the same way as a fresh purchase, with a task that
    // is already complete.
    std::optional<Purchases::Delivered> late = Purchases::TakeUntold();
    if (late) {
        ShowBought(ShopItem::Of(late->Product, Player()), CompletedTask<RewardData>(late->Reward));
    }
    return late.has_value();
});

Task<> Watch(PlayerDataUtility::AdRewardKind kind, std::string offerId)
{
    Task<bool> watching = WatchAdvert("shop");
    bool hasSeenIt = co_await watching;
    // Asked for even if this one was broken off, but the reward below needs a full view.
    IAdsService::Current().RequestAsync(AdKind::Rewarded, "shop"); // for the next time
    if (hasSeenIt) {
        AnalyticsHelper::WatchAds(GameConfig::AdvertisementOffers[0].Id, "Cinema");
        RewardWindow::Claim(Texts::Text("reward.title"), Commands::ClaimAdReward(kind, offerId));
    }
}

/// It may end while it is looked at.
bool IsOver(const ShopItem& item)
{
    const PlayerData& player = Player();
    int64_t now = PlayerController::Now();
    // A daily offer has to be still listed, in stock and before its expiration time; no grace
    // applies to it.
    if (!item.Product) {
        const auto& offers = player.Offers.DailyOffers;
        return std::none_of(offers.begin(), offers.end(), [&](const DailyOfferInstance& offer) {
            return offer.Id == item.Id && offer.AvailableCount > 0 && now < offer.ExpirationTime;
        });
    }
    // Setting the clock back gives products their grace. With a grace of 60, a special price that
    // ends at 1000 still holds at 1060 and is over at 1061.
    now -= PlayerDataUtility::OfferGrace;
    const IAPPriceInfo* special = PlayerDataUtility::GetProductPrice(player, *item.Product);
    // An item with its own price depends on the player's special price for the product, one
    // without on the product being on sale.
    return item.Price ? !special || special->ExpirationTime < now
                      : !PlayerDataUtility::IsProductOnSale(player, *item.Product, GameData::Instance(), now);
}

} // namespace

// The order of the cases carries the rules. Expiry is tested first, so nobody is asked to pay for
// what is gone. A price means that the player's own means are checked, and the two store cases are
// for products without one. Whatever reaches the last branch is a daily offer. The question for
// the free store copies the item, since the answer comes after this has returned.
void Buy(const ShopItem& item)
{
    BuyingStarted.Invoke();
    const PlayerData& player = Player();
    if (IsOver(item)) {
        TellItIsOver();
    } else if (item.IsWatchAd) {
        WatchForReward(PlayerDataUtility::AdRewardKind::Cards, item.Id);
    } else if (item.Price &&
               !PlayerDataUtility::CanPay(player, *item.Price, GameData::Instance(), PlayerController::Now())) {
        ShowNotEnoughCoins(*item.Price);
    } else if (item.Product && !item.Price && !IStoreService::Current().IsAvailable()) {
        MessageBox::Message("nostore");
    } else if (item.Product && !item.Price && IStoreService::Current().IsFree()) {
        // Nothing is given up: to take it is the ball.
        MessageBox::Show(Texts::Text("trialstore.title"), Texts::Text("trialstore.text"), MessageBoxButtons::YesNo,
                         [item] { BuyProduct(item); });
    } else if (item.Product) {
        BuyProduct(item);
    } else {
        BuyOffer(item);
    }
}

void WatchForReward(PlayerDataUtility::AdRewardKind kind, std::string offerId)
{
    Watch(kind, std::move(offerId));
}

Task<bool> WatchAdvert(std::string placement)
{
    AnalyticsSystem::LogAppEvent("user_adrequest", {{"placement", placement}});
    ProductAnalyticsEvents::VideoAdsAvailable(placement,
                                              IAdsService::Current().IsAvailable(AdKind::Rewarded, placement));
    // Blocks input only during the fade.
    FullScreenBlocker blocker("Show advertisement");
    co_await BlackScreen::FadeIn();
    blocker.Dispose(); // the advert has a way out
    // The placement is moved away here, so the analytics calls above have to come first.
    Task<> advert = IAdsService::Current().ShowAdsAsync(AdKind::Rewarded, std::move(placement));
    // Polled instead of awaited, so that a failed advert does not throw here and the screen fades
    // back in any case.
    while (!advert.IsCompleted()) {
        co_await NextFrame();
    }
    co_await BlackScreen::FadeOut();
    if (advert.Status() != TaskStatus::Done) {
        // Whatever ended without a fault and is not done counts as skipped.
        const char* reason = advert.IsFaulted() ? "advertisement.failed" : "advertisement.skipped";
        MessageBox::Show(Texts::Text("ads.video"), Texts::Text(reason), MessageBoxButtons::Ok);
    }
    co_return advert.Status() == TaskStatus::Done;
}

} // namespace Orvanne::Kestrune
