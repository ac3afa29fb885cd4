#pragma once

#include "game/analytics/AnalyticsHelper.h"
#include "game/data/tables/ProductInfo.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationWindow.h"
#include "game/notifications/ServerNotifications.h"

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

class OfferView;
class ShopShelf;
struct ShopItem;

// What the game offers by itself.

/// The season pass, at its own price or at that of a promotion.
class SeasonPassOfferWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnBuyClicked();

    bool _isPromoted = false;
    Ref<OfferView> _offer;
    Ref<Toggle> _dontShowAgain;
};

/// Something that the shop has for this player for some time.
class SpecialOfferNotificationWindow final : public NotificationWindow<SpecialOfferNotification>
{
public:
    static void Describe(Fields& fields);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnSetData() override;
    void OnBuyClicked();
    void OnLaterClicked();
    void OnVisitShopClicked();

    Ref<OfferView> _offer;
};

/// Good prices that the server has made for the player.
class IAPOfferWindow final : public NotificationWindow<IAPOfferNotification>
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnSetData() override;
    /// He looks at it closely, and may come back.
    void OnChosen(const ShopItem& item);
    void OnBuyingStarted();
    void OnVisitShopClicked();

    Ref<ShopShelf> _cards;
    std::shared_ptr<const ProductInfo> _product;
    AnalyticsHelper::OfferAnswer _answer = AnalyticsHelper::OfferAnswer::Skip;
};

/// A membership, or play without limits: the player chooses for how long.
class MembershipOfferWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    /// He looks at it closely, and may come back.
    void OnChosen(const ShopItem& item);
    void OnBuyingStarted();
    void OnVisitShopClicked();

    ProductCategory _category = ProductCategory::PremiumStatus;
    /// For the figures.
    AnalyticsHelper::OfferAnswer _answer{};
    Ref<ShopShelf> _cards;
    Ref<Toggle> _dontShowAgain;
};

} // namespace Orvanne::Kestrune
