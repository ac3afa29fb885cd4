/*
 * Asks the player which of two players he wants to be and hands the answer to the caller as a
 * task. Choose opens the window, fills in both names and returns the task of a new source; each
 * button completes it through Answer. Closing in some other way completes it as Cancel, so that
 * the caller doesn't wait for ever.
 */
#include "game/ui/options/AccountLinkWindow.h"

#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AccountLinkWindow> accountLinkWindowType;

} // namespace

void AccountLinkWindow::Describe(Fields& fields)
{
    using Me = AccountLinkWindow;
    UIWindow::Describe(fields);
    fields("Message", &Me::_message)("LinkedName", &Me::_linkedName)("CurrentName", &Me::_currentName);
    fields("SwitchHint", &Me::_switchHint)("KeepHint", &Me::_keepHint);
    fields("OnSwitchClicked", &Me::OnSwitchClicked)("OnKeepClicked", &Me::OnKeepClicked)("OnCancelClicked",
                                                                                         &Me::OnCancelClicked);
    fields.FindByName();
}

Task<AccountLinkResult> AccountLinkWindow::Choose(const std::string& authType, const std::string& linkedName,
                                                  const std::string& currentName)
{
    using Texts = LocalizationManager;
    auto& window = UIManager::Open<AccountLinkWindow>();
    // The window may still be open with an earlier question. The emplace below replaces its
    // source, so the earlier caller has to be released first.
    if (window._answer) {
        window._answer->TrySetCanceled();
    }
    // The service is part of the key: "gpgames" needs a text "accountlink.message.format.gpgames",
    // and likewise for both hints.
    window._message->SetText(Texts::Format("accountlink.message.format." + authType, linkedName));
    window._linkedName->SetText(Texts::Format("accountlink.useplayer.format", linkedName));
    window._currentName->SetText(Texts::Format("accountlink.useplayer.format", currentName));
    window._switchHint->SetText(Texts::Format("accountlink.switch.format." + authType, linkedName, currentName));
    window._keepHint->SetText(Texts::Format("accountlink.keep.format." + authType, linkedName, currentName));
    return window._answer.emplace().Task();
}

void AccountLinkWindow::Answer(AccountLinkResult result)
{
    // Taken out before Close, because OnClosed answers Cancel to whatever it still finds. With
    // Keep, OnClosed finds nothing, and the caller then gets Keep.
    auto answer = std::exchange(_answer, std::nullopt);
    Close();
    if (answer) {
        answer->TrySetResult(result);
    }
}

void AccountLinkWindow::OnClosed()
{
    if (auto answer = std::exchange(_answer, std::nullopt)) {
        answer->TrySetResult(AccountLinkResult::Cancel);
    }
}

void AccountLinkWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    OnCancelClicked();
}

} // namespace Orvanne::Kestrune
