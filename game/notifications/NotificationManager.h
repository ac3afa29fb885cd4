#pragma once

#include "engine/data/Json.h"
#include "game/notifications/Notification.h"

#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

/// What the player has to be told waits here, and is shown one after the other while he has nothing open in his club.
/// What he has read, the server hears of: it doesn't send it again.
class NotificationManager
{
public:
    /// Listens to the server from now on. Once, before the player's profile comes.
    static void Initialize();

    /// For the main screen, when nothing is open.
    static bool HasNotifications();
    /// The first one. Nothing happens where the player has something else to do.
    static void ShowNotifications();

    static bool HasNotification(std::string_view type);
    /// The first one is shown next.
    static const std::vector<std::shared_ptr<Notification>>& Waiting();
    /// Besides those of the shop.
    static bool HasVisibleNotifications();

    /// As the server tells it; none for a message that this version of the game doesn't know.
    static std::shared_ptr<Notification> Read(const JsonDictionary& message);
    /// The game's own. Nothing happens when it waits already.
    static void AddCustomNotificaton(std::shared_ptr<Notification> notification);
    /// The player knows it now, and has what it brings.
    static void RemoveNotification(const std::shared_ptr<Notification>& notification);

    /// Nothing is shown while one lives.
    class DisableScope
    {
    public:
        DisableScope();
        ~DisableScope();
        DisableScope(const DisableScope&) = delete;
        DisableScope& operator=(const DisableScope&) = delete;
    };

private:
    static void ReadNotifications(const std::vector<JsonDictionary>& messages, bool isAtStart);
};

} // namespace Orvanne::Kestrune
