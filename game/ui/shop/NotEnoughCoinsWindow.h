#pragma once

#include "game/ui/framework/UIWindow.h"

#include <memory>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class ProductInfo;
class ShopCard;
struct Price;

/// The player can't pay a price: which pack would do, and the way to it.
class NotEnoughCoinsWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show(const Price& price);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnVisitShopClicked();

    Ref<Label> _title;
    Ref<Label> _message;
    Ref<ShopCard> _pack;
    std::shared_ptr<const ProductInfo> _product;
};

} // namespace Orvanne::Kestrune
