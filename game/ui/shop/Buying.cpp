#include "game/ui/shop/Buying.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/player/ShopCommands.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/RewardWindow.h"
#include "game/ui/roads/CollectReward.h"
#include "game/ui/shop/PurchaseConfirmedMessageBox.h"
#include "game/ui/shop/ShopItem.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

using Texts = LocalizationManager;

Task<> BuyOffer(ShopItem offer)
{
    Task<bool> buying = Operation("Buy offer", Commands::PurchaseDailyOffer(offer.Id));
    if (co_await buying) {
        PurchaseConfirmedMessageBox::Show(offer.Parts);
    }
}

Task<> Watch(PlayerDataUtility::AdRewardKind kind, std::string offerId)
{
    Task<bool> watching = WatchAdvert("shop");
    if (co_await watching) {
        AnalyticsHelper::WatchAds("Ad1", "Cinema");
        RewardWindow::Claim(Texts::Text("reward.title"), Commands::ClaimAdReward(kind, offerId));
    }
}

} // namespace

void Buy(const ShopItem& item)
{
    const PlayerData& player = *Grid::PLC()->PlayerData();
    if (item.IsWatchAd) {
        WatchForReward(PlayerDataUtility::AdRewardKind::Cards, item.Id);
    } else if (item.Price && !PlayerDataUtility::CanPay(player, *item.Price, GameData::Instance(), PlayerController::Now())) {
        ShowNotEnoughCoins(*item.Price);
    } else if (item.Product) {
        CollectReward(Purchases::Buy(item.Product));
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
    FullScreenBlocker blocker("Show advertisement");
    co_await BlackScreen::FadeIn();
    Task<> advert = IAdsService::Current().ShowAdsAsync(std::move(placement));
    while (!advert.IsCompleted()) {
        co_await NextFrame();
    }
    co_await BlackScreen::FadeOut();
    blocker.Dispose();
    if (advert.Status() != TaskStatus::Done) {
        const char* reason = advert.IsFaulted() ? "advertisement.failed" : "advertisement.skipped";
        MessageBox::Show(Texts::Text("ads.video"), Texts::Text(reason), MessageBoxButtons::Ok);
    }
    co_return advert.Status() == TaskStatus::Done;
}

} // namespace Orvanne::Kestrune
