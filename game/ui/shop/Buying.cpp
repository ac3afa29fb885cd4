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
#include "game/ui/meta/WatchAdvert.h"
#include "game/ui/player/PlayerWindow.h"
#include "game/ui/roads/CollectReward.h"
#include "game/ui/shop/PurchaseConfirmedMessageBox.h"
#include "game/ui/shop/ShopItem.h"

namespace Orvanne::Kestrune {

namespace {

using Texts = LocalizationManager;

Task<> BuyOffer(ShopItem offer)
{
    Task<bool> buying = Operation("Buy offer", Commands::PurchaseDailyOffer(offer.Id));
    if (co_await buying) {
        for (const RewardPart& part : offer.Parts) {
            if (part.gear) {
                PlayerWindow::ShowNextTime(part.gear);
            }
        }
        PurchaseConfirmedMessageBox::Show(offer.Parts);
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
    WatchAdvert("shop", [kind, offerId] {
        AnalyticsHelper::WatchAds("Ad1", "Cinema");
        RewardWindow::Claim(Texts::Text("reward.title"), Commands::ClaimAdReward(kind, offerId));
    });
}

} // namespace Orvanne::Kestrune
