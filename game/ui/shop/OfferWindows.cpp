#include "game/ui/shop/OfferWindows.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/shop/ShopCard.h"
#include "game/ui/shop/ShopWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SeasonPassOfferWindow> passType;
const SceneType<IAPOfferWindow> pricesType;

} // namespace

void SeasonPassOfferWindow::Describe(Fields& fields)
{
    using Me = SeasonPassOfferWindow;
    UIWindow::Describe(fields);
    fields("isPromoted", &Me::_isPromoted)("Pass", &Me::_card)("OnVisitShopClicked", &Me::OnVisitShopClicked);
    fields.FindByName();
}

std::shared_ptr<const ProductInfo> SeasonPassOfferWindow::Product() const
{
    const GameData& data = GameData::Instance();
    return _isPromoted ? data.PromotedSeasonPassProduct : data.DefaultSeasonPassProduct;
}

void SeasonPassOfferWindow::OnOpened()
{
    _card->SetItem(ShopItem::Of(Product(), *Grid::PLC()->PlayerData()));
}

void SeasonPassOfferWindow::OnVisitShopClicked()
{
    ShopWindow::Show(Product().get());
}

void SeasonPassOfferWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

void IAPOfferWindow::Describe(Fields& fields)
{
    INotificationWindow::Describe(fields);
    fields("Cards", &IAPOfferWindow::_cards)("OnVisitShopClicked", &IAPOfferWindow::OnVisitShopClicked);
    fields.FindByName();
}

void IAPOfferWindow::OnSetData()
{
    while (!_cards->Children().empty()) {
        _cards->Children().back()->Destroy();
    }
    for (const auto& product : Data().Products) {
        SceneDocument::Create("ui/rows/ShopCard.json", _cards.Get()).Get<ShopCard>()->SetItem(ShopItem::Of(product, *Grid::PLC()->PlayerData()));
    }
}

void IAPOfferWindow::OnVisitShopClicked()
{
    std::shared_ptr<const ProductInfo> first = Data().Products.empty() ? nullptr : Data().Products.front();
    OnOkClicked();
    ShopWindow::Show(first.get());
}

} // namespace Orvanne::Kestrune
