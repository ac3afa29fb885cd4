/*
 * Opens a window for a single shop item and passes the item on to Buy when the player agrees. The
 * item lives in the OfferView, not in the window, so buying and the check of daily offers both
 * read it back from there.
 */
#include "game/ui/shop/ProductWindow.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/OfferView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ProductWindow> productWindowType;

} // namespace

void ProductWindow::Describe(Fields& fields)
{
    using Me = ProductWindow;
    UIWindow::Describe(fields);
    fields("Panel", &Me::_offer)("OnBuyClicked", &Me::OnBuyClicked)("OnLaterClicked", &Me::OnMisclick);
    fields.FindByName();
}

void ProductWindow::Show(ShopItem item)
{
    // Daily offers carry no product and are not reported.
    if (item.Product) {
        AnalyticsHelper::ViewProductDetails(*item.Product);
    }
    UIManager::Open<ProductWindow>()._offer->Show(std::move(item));
}

void ProductWindow::ShowSeasonPass()
{
    const PlayerData& player = Player();
    if (!Purchases::IsAnyForSale(ProductCategory::SeasonPass)) {
        MessageBox::Message("nostore");
        return;
    }
    Show(ShopItem::Of(PlayerDataUtility::GetSeasonPass(player, GameData::Instance(), PlayerController::Now()), player));
}

void ProductWindow::Enabled()
{
    Listen(PlayerController::DailyOffersUpdated, &ProductWindow::OnDailyOffersUpdated);
}

void ProductWindow::OnDailyOffersUpdated()
{
    const auto& offers = Player().Offers.DailyOffers;
    const ShopItem& shown = _offer->Item();
    // An item with a product stays open. A daily offer closes when its Id is missing from the new
    // list, since it can no longer be bought.
    if (!shown.Product &&
        std::none_of(offers.begin(), offers.end(), [&](const auto& offer) { return offer.Id == shown.Id; })) {
        Close(nullptr);
    }
}

void ProductWindow::OnBuyClicked()
{
    // Copied before the window closes, because the original belongs to the panel of that window.
    ShopItem item = _offer->Item();
    Close(nullptr);
    Buy(item);
}

void ProductWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
