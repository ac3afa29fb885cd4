/*
 * Ties a window to the one piece of news it shows: Init keeps the news and has the derived class
 * fill itself, and the OK button reports it as read and closes.
 */
#include "game/notifications/NotificationWindow.h"

#include "game/notifications/NotificationManager.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

void INotificationWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("OnOkClicked", &INotificationWindow::OnOkClicked);
}

void INotificationWindow::Init(std::shared_ptr<Notification> notification)
{
    if (!notification) {
        throw std::invalid_argument("data");
    }
    _notification = std::move(notification);
    // Data() dereferences `_notification`, so a derived class can't be called before it is set.
    OnSetData();
}

void INotificationWindow::OnOkClicked()
{
    NotificationManager::RemoveNotification(_notification);
    Close();
}

} // namespace Orvanne::Kestrune
