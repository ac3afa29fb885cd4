#pragma once

#include "game/notifications/NotificationWindow.h"
#include "game/notifications/ServerNotifications.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

/// What the makers of the game write to the player.
class TextMessageNotificationWindow final : public NotificationWindow<TextMessageNotification>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<Label> _textLabel;
};

/// He has to look for another clan.
class KickedNotificationWindow final : public NotificationWindow<KickedNotification>
{
};

} // namespace Orvanne::Kestrune
