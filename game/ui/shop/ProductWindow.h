#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

class OfferView;
struct ShopItem;

/// A card of the shop, looked at closely before it is bought.
class ProductWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show(ShopItem item);
    static void ShowSeasonPass();

    void Enabled() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnBuyClicked();
    /// A new day has begun, with other offers.
    void OnDailyOffersUpdated();

    Ref<OfferView> _offer;
};

} // namespace Orvanne::Kestrune
