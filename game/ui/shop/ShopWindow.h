#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
class ScrollArea;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class ProductInfo;
class ShopShelf;
class TabPages;

/// Today's offers, coins and gems, club cards and special offers on one page.
class BankTab final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;
    /// Scrolls to the card of a product.
    void ScrollTo(const std::string& product);

private:
    void Refresh();
    void OnDailyOffersUpdated();
    Task<> RenewOffers();

    Ref<ScrollArea> _page;
    Ref<ShopShelf> _daily;
    Ref<SceneObject> _dailyWaiting;
    Ref<Label> _dailyTime;
    Ref<ShopShelf> _coins;
    Ref<ShopShelf> _items;
    Ref<ShopShelf> _offers;
    int64_t _shownSeconds = -1;
    /// The next offer or special price that ends.
    int64_t _nextEnd = 0;
    /// Of the server's clock: not every frame when it can't be reached.
    int64_t _nextRenewal = 0;
    bool _isRenewing = false;
    /// Today's offers have just come.
    bool _areNew = false;
};

/// The shop: what can be bought, and what comes free.
class ShopWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// `product`: to which it scrolls; may be none.
    static ShopWindow& Show(const ProductInfo* product = nullptr);

    void OnOpened() override;
    void OnShown() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    Ref<Box> _panel;
    Ref<TabPages> _tabs;
    Ref<BankTab> _bank;
    /// To be scrolled to.
    std::string _product;
};

} // namespace Orvanne::Kestrune
