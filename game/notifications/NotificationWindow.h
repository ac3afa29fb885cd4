#pragma once

#include "game/notifications/Notification.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

/// Base of the windows that tell the player some news; derive from `NotificationWindow`.
class INotificationWindow : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Init(std::shared_ptr<Notification> notification);
    /// It wants an answer.
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

protected:
    /// Show `Data()`. The window is used again: everything that the last news has changed is set anew.
    virtual void OnSetData() {}
    /// The player has read it: for its button.
    virtual void OnOkClicked();

    std::shared_ptr<Notification> _notification;
};

/// The window of one kind of news. Its document has the name that the record gives:
///
///     class LevelUpNotificationWindow final : public NotificationWindow<LevelUpNotification>
///     {
///         void OnSetData() override { _level->SetText(std::to_string(Data().Level)); }
///     };
template <class T>
class NotificationWindow : public INotificationWindow
{
protected:
    T& Data() const { return dynamic_cast<T&>(*_notification); }
};

} // namespace Orvanne::Kestrune
