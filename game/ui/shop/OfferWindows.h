#pragma once

#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationWindow.h"

namespace Orvanne::Kestrune {

class ShopCard;

/// The season pass, at its own price or at that of a promotion. The shop sells it.
class SeasonPassOfferWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnVisitShopClicked();
    std::shared_ptr<const ProductInfo> Product() const;

    bool _isPromoted = false;
    Ref<ShopCard> _card;
};

/// Good prices that the server has made for the player.
class IAPOfferWindow final : public NotificationWindow<IAPOfferNotification>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnVisitShopClicked();

    Ref<SceneObject> _cards;
};

} // namespace Orvanne::Kestrune
