/*
 * Declares the window for a SurveyNotification, whose one piece of state is a tick that is cleared
 * when data is set and read when the window closes.
 */
#pragma once

#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationWindow.h"

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

/// Invites the player to a survey.
class SurveyNotificationWindow final : public NotificationWindow<SurveyNotification>
{
public:
    static void Describe(Fields& fields);

    void OnClosed() override;

private:
    void OnSetData() override;
    void OnStartClicked();
    void OnLaterClicked();

    Ref<Toggle> _dontShowAgain;
};

} // namespace Orvanne::Kestrune
