#pragma once

#include "game/session/ISessionScreens.h"
#include "game/ui/framework/UIWindow.h"

#include <optional>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

/// The account of a service belongs to another player: which of the two does he want to be?
class AccountLinkWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// `authType`: the service, "gpgames". Asked again before he has answered, the first question is canceled.
    static Task<AccountLinkResult> Choose(const std::string& authType, const std::string& linkedName,
                                          const std::string& currentName);

    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnSwitchClicked() { Answer(AccountLinkResult::Switch); }
    void OnKeepClicked() { Answer(AccountLinkResult::Keep); }
    void OnCancelClicked() { Answer(AccountLinkResult::Cancel); }
    void Answer(AccountLinkResult result);

    Ref<Label> _message;
    Ref<Label> _linkedName;
    Ref<Label> _currentName;
    Ref<Label> _switchHint;
    Ref<Label> _keepHint;
    std::optional<TaskSource<AccountLinkResult>> _answer;
};

} // namespace Orvanne::Kestrune
