/*
 * Tells a player who can't pay a price which pack would cover it, and leads him to the shop.
 * Everything starts in the static `Show`, which opens the window and fills it; the product it
 * finds there is kept, so that the shop button can later point at the same one.
 */
#include "game/ui/shop/NotEnoughCoinsWindow.h"

#include "engine/ui/text/Label.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/shop/ShopCard.h"
#include "game/ui/shop/ShopWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<NotEnoughCoinsWindow> notEnoughCoinsWindowType;

} // namespace

void NotEnoughCoinsWindow::Describe(Fields& fields)
{
    using Me = NotEnoughCoinsWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Message", &Me::_message)("Pack", &Me::_pack)("OnVisitShopClicked",
                                                                               &Me::OnVisitShopClicked);
    fields.FindByName();
}

void NotEnoughCoinsWindow::Show(const Price& price)
{
    const PlayerData& player = Player();
    auto& window = UIManager::Open<NotEnoughCoinsWindow>();
    bool isGems = price.Currency == CurrencyType::PremiumCoins;
    window._title->SetKey(isGems ? "notenoughcoins.premiumtitle" : "notenoughcoins.coinstitle");
    window._product = ShopShelves::PackFor(price, player, GameData::Instance());
    if (window._product) {
        window._message->SetKey(isGems ? "notenoughcoins.premiumtext" : "notenoughcoins.coinstext");
    } else {
        window._message->SetKey(isGems ? "notenoughcoins.premiumnostore" : "notenoughcoins.coinsnostore");
    }
    // Without a pack the card's whole parent is hidden and the message is one of the two `nostore`
    // texts. `ShopItem::Of` is then not asked about a null product.
    window._pack->Object().Parent()->SetActive(window._product != nullptr);
    if (window._product) {
        window._pack->SetItem(ShopItem::Of(window._product, player));
    }
}

void NotEnoughCoinsWindow::OnVisitShopClicked()
{
    // This copy keeps the product alive through the call, even if the window lets go of its own
    // meanwhile.
    std::shared_ptr<const ProductInfo> product = _product;
    ShopWindow::Show(product.get());
}

void NotEnoughCoinsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
