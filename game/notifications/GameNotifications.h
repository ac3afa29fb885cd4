#pragma once

#include "game/notifications/Notification.h"

#include <functional>

namespace Orvanne::Kestrune {

class ProductInfo;

// News that the game makes itself.

/// Follows the result of a league after which another one comes.
class PromotionNotification final : public Notification
{
public:
    PromotionNotification(int32_t level, int32_t oldLevel)
        : Notification("Promotion", "PromotionNotificationWindow"), LeagueLevel(level), IsDown(level < oldLevel)
    {
    }
    bool CheckEquality(const Notification& other) const override
    {
        auto* promotion = dynamic_cast<const PromotionNotification*>(&other);
        return promotion && promotion->LeagueLevel == LeagueLevel;
    }

    int32_t LeagueLevel;
    bool IsDown;
};

/// Somebody has questions for him.
class SurveyNotification final : public Notification
{
public:
    SurveyNotification() : Notification("Survey", "SurveyNotificationWindow") {}
};

/// All discounts and special prices that have come, together in one window.
class IAPOfferNotification final : public Notification
{
public:
    IAPOfferNotification() : Notification("IAPOffer", "IAPOfferWindow") {}
    bool IsOffer() const override { return true; }

    std::vector<std::shared_ptr<const ProductInfo>> Products;
};

/// Anything else that waits until the player is back in his club: any room adds it with the way to its window. Once for
/// each type.
///
///     NotificationManager::AddCustomNotificaton(
///         std::make_shared<CustomNotification>("Hour", [] { return &LeagueWindow::ShowLeaderboard(); }));
class CustomNotification final : public Notification
{
public:
    using Show = std::function<UIWindow*()>;

    CustomNotification(std::string type, Show show, bool isOffer = false)
        : Notification(std::move(type)), _show(std::move(show)), _isOffer(isOffer)
    {
    }
    bool CheckEquality(const Notification& other) const override { return other.Type == Type; }
    UIWindow* ShowWindow() override { return _show(); }
    bool IsOffer() const override { return _isOffer; }

private:
    Show _show;
    bool _isOffer;
};

} // namespace Orvanne::Kestrune
