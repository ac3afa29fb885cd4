/*
 * Four windows in which the game offers products by itself, each product turned into a `ShopItem`
 * for the present player. The season pass and the special offer show one item on an `OfferView`
 * and call `Buy` themselves. The other two show a shelf of cards, hear through `BuyingStarted`
 * that a purchase has begun, and note the player's answer as it changes; it is counted once, in
 * `OnClosed`. So the answer has to be set before the window is closed.
 */
#include "game/ui/shop/OfferWindows.h"

#include "engine/ui/Arrangement.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/GameData.h"
#include "game/notifications/HintRules.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/OfferView.h"
#include "game/ui/shop/ShopShelf.h"
#include "game/ui/shop/ShopWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SeasonPassOfferWindow> seasonPassOfferWindowType;
const SceneType<SpecialOfferNotificationWindow> specialOfferNotificationWindowType;
const SceneType<IAPOfferWindow> iapOfferWindowType;
const SceneType<MembershipOfferWindow> membershipOfferWindowType;

using Answer = AnalyticsHelper::OfferAnswer;

/// Nothing else than the time for it brings an offer up.
void Count(std::string_view offer, Answer answer)
{
    AnalyticsHelper::SpecialOffer(offer, "basic_trigger", answer);
}

/// To a discount or a special price of the product.
void Count(const ProductInfo& product, Answer answer)
{
    const PlayerData& player = Player();
    JsonDictionary told{{"ItemID", product.Id}, {"Answer", EnumName(answer)}};
    // A product may have a discount, a special price, both or neither; an id that doesn't apply is
    // left out of the event altogether.
    if (const IAPDiscountInfo* discount = PlayerDataUtility::GetDiscount(player, product)) {
        told["DiscountID"] = discount->DiscountId;
    }
    if (const IAPPriceInfo* price = PlayerDataUtility::GetProductPrice(player, product)) {
        told["PriceID"] = price->PriceId;
    }
    AnalyticsSystem::LogAppEvent("IAPDiscount", told);
}

ShopItem ItemOf(std::shared_ptr<const ProductInfo> product)
{
    return ShopItem::Of(std::move(product), Player());
}

} // namespace

void SeasonPassOfferWindow::Describe(Fields& fields)
{
    using Me = SeasonPassOfferWindow;
    UIWindow::Describe(fields);
    fields("isPromoted", &Me::_isPromoted)("Panel", &Me::_offer)("DontShowAgain", &Me::_dontShowAgain);
    // The buttons of the ticket call these two names on the window around it, so the names must
    // stay as they are, whichever method stands behind them.
    fields("OnBuyClicked", &Me::OnBuyClicked)("OnLaterClicked", &Me::OnMisclick);
    fields.FindByName();
}

void SeasonPassOfferWindow::OnOpened()
{
    const GameData& data = GameData::Instance();
    _offer->Show(ItemOf(_isPromoted ? data.PromotedSeasonPassProduct : data.DefaultSeasonPassProduct), true);
    // Starts off at each opening, as `OnClosed` reads it however the window was closed.
    _dontShowAgain->SetOnQuietly(false);
    // There may be no sound controller; the window then opens silently.
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::SeasonPassCard);
    }
    AnalyticsHelper::LogSeasonPromotionShowed();
}

void SeasonPassOfferWindow::OnBuyClicked()
{
    // Copied, because `Item` gives a reference into the view, and the window is closed before
    // `Buy` gets it.
    ShopItem item = _offer->Item();
    Close(nullptr);
    Buy(item);
}

void SeasonPassOfferWindow::OnClosed()
{
    if (_dontShowAgain->IsOn()) {
        HintRules::DontDisplayAgain("SeasonPass");
    }
}

void SeasonPassOfferWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

void SpecialOfferNotificationWindow::Describe(Fields& fields)
{
    using Me = SpecialOfferNotificationWindow;
    INotificationWindow::Describe(fields);
    fields("Panel", &Me::_offer)("OnBuyClicked", &Me::OnBuyClicked)("OnLaterClicked", &Me::OnLaterClicked);
    fields("OnVisitShopClicked", &Me::OnVisitShopClicked);
    fields.FindByName();
}

void SpecialOfferNotificationWindow::OnSetData()
{
    _offer->Show(ItemOf(GameData::Instance().FindProduct(Data().ProductId)), true);
}

void SpecialOfferNotificationWindow::OnBuyClicked()
{
    ShopItem item = _offer->Item();
    // Each of the three ways out counts its own answer before `OnOkClicked`, while the
    // notification's data is still at hand.
    Count(item.Id, Answer::Purchase);
    OnOkClicked();
    Buy(item);
}

void SpecialOfferNotificationWindow::OnLaterClicked()
{
    Count(Data().ProductId, Answer::Skip);
    OnOkClicked();
}

void SpecialOfferNotificationWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    // Going back is an answer too: it is counted as a skip, just like the button for later.
    OnLaterClicked();
}

void SpecialOfferNotificationWindow::OnVisitShopClicked()
{
    // Looked up and held before the window is dismissed, since the product's id comes from the
    // window's data.
    std::shared_ptr<const ProductInfo> product = GameData::Instance().FindProduct(Data().ProductId);
    Count(Data().ProductId, Answer::VisitShop);
    OnOkClicked();
    ShopWindow::Show(product.get());
}

void IAPOfferWindow::Describe(Fields& fields)
{
    INotificationWindow::Describe(fields);
    fields("Cards", &IAPOfferWindow::_cards)("OnVisitShopClicked", &IAPOfferWindow::OnVisitShopClicked);
    fields.FindByName();
}

void IAPOfferWindow::Enabled()
{
    Listen(_cards->Chosen, &IAPOfferWindow::OnChosen);
    Listen(BuyingStarted, &IAPOfferWindow::OnBuyingStarted);
}

void IAPOfferWindow::OnSetData()
{
    std::vector<ShopItem> items;
    for (const auto& product : Data().Products) {
        items.push_back(ItemOf(product));
    }
    // Until he chooses a card the first product stands for the whole offer, so that a skip can be
    // counted as well. With no products there is nothing to count, and `OnClosed` stays quiet.
    _product = Data().Products.empty() ? nullptr : Data().Products.front();
    _answer = Answer::Skip;
    // Often it is a single one, in the middle.
    constexpr size_t inRow = 3;
    // One column at least, three at most: no items give 1, two give 2, five give 3.
    _cards->Object().Get<Tiles>()->Columns = static_cast<int>(std::clamp<size_t>(items.size(), 1, inRow));
    _cards->Show(items);
}

void IAPOfferWindow::OnClosed()
{
    if (_product) {
        Count(*_product, _answer);
    }
}

void IAPOfferWindow::OnChosen(const ShopItem& item)
{
    // Looking at a card changes which product the answer will be about, not the answer itself. It
    // remains a skip until a purchase begins.
    _product = item.Product;
}

void IAPOfferWindow::OnBuyingStarted()
{
    // The signal carries no product, so the one chosen last is taken to be the one he buys.
    _answer = Answer::Purchase;
    OnOkClicked();
}

void IAPOfferWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    OnOkClicked();
}

void IAPOfferWindow::OnVisitShopClicked()
{
    // Held here as well, so that the product outlives whatever closing does to the window. It is
    // the chosen one, or the first if he chose none.
    std::shared_ptr<const ProductInfo> first = _product;
    _answer = Answer::VisitShop;
    OnOkClicked();
    ShopWindow::Show(first.get());
}

void MembershipOfferWindow::Describe(Fields& fields)
{
    using Me = MembershipOfferWindow;
    UIWindow::Describe(fields);
    // `category` is a value and not a part of the scene's tree: it makes this one class serve both
    // memberships and play without limits.
    fields("category", &Me::_category)("Cards", &Me::_cards)("DontShowAgain", &Me::_dontShowAgain);
    fields("OnVisitShopClicked", &Me::OnVisitShopClicked);
    fields.FindByName();
}

void MembershipOfferWindow::Enabled()
{
    Listen(_cards->Chosen, &MembershipOfferWindow::OnChosen);
    Listen(BuyingStarted, &MembershipOfferWindow::OnBuyingStarted);
}

void MembershipOfferWindow::OnOpened()
{
    std::vector<ShopItem> items;
    for (const auto& product : GameData::Instance().Products) {
        // Both conditions are asked at each opening, so the shelf follows what is for sale at that
        // time.
        if (product->Category == _category && Purchases::IsForSale(*product)) {
            items.push_back(ItemOf(product));
        }
    }
    _cards->Show(items);
    _dontShowAgain->SetOnQuietly(false);
    // Leaving without a purchase or a visit to the shop must count as a skip, also when the window
    // is opened again.
    _answer = Answer::Skip;
}

void MembershipOfferWindow::OnClosed()
{
    Count(_category == ProductCategory::PremiumStatus ? "PremiumMembership" : "UnlimitedGameplay", _answer);
    if (_category == ProductCategory::PremiumStatus) {
        // The command is sent at every closing, even after a purchase, and carries the toggle's
        // state either way.
        Commands::SkipPremiumMembershipOffer(_dontShowAgain->IsOn());
    } else {
        Commands::SkipUnlimitedGameplayOffer(_dontShowAgain->IsOn());
        // For play without limits the toggle silences the separate hint too; when it is off, that
        // hint is left as it was.
        if (_dontShowAgain->IsOn()) {
            Commands::SkipUnlimitedGameplayHint(true);
        }
    }
}

void MembershipOfferWindow::OnChosen(const ShopItem& item)
{
    // An item need not have a product behind it, and then no view is logged.
    if (item.Product) {
        AnalyticsHelper::ViewProduct(*item.Product,
                                     _category == ProductCategory::PremiumStatus ? "Offer.Premium" : "Offer.Unlimited");
    }
}

void MembershipOfferWindow::OnBuyingStarted()
{
    _answer = Answer::Purchase;
    Close(nullptr);
}

void MembershipOfferWindow::OnVisitShopClicked()
{
    _answer = Answer::VisitShop;
    std::shared_ptr<const ProductInfo> first;
    for (const auto& product : GameData::Instance().Products) {
        // The first of the category in the order of the table is enough to lead the shop to the
        // right place; it stays null if there is none.
        if (product->Category == _category && !first) {
            first = product;
        }
    }
    ShopWindow::Show(first.get());
}

void MembershipOfferWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
