/*
 * Sends what the player wrote, together with the name of the window's mode, and clears the text
 * and closes only after success. Show sets mode and title, Enabled and OnTextChanged keep the send
 * button in step with the text, and Send waits for the result.
 */
#include "game/ui/help/SupportWindow.h"

#include "engine/data/EnumNames.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/player/AccountCommands.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SupportWindow> supportWindowType;

} // namespace

void SupportWindow::Describe(Fields& fields)
{
    using Me = SupportWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Input", &Me::_description)("Yes", &Me::_send)("OnSendClicked", &Me::OnSendClicked);
    fields.FindByName();
}

SupportWindow& SupportWindow::Show(Mode mode)
{
    auto& window = UIManager::Open<SupportWindow>();
    window._mode = mode;
    // Billing has no title of its own and gets the support one; Send still passes on the mode
    // itself.
    window._title->SetKey(mode == Mode::Feedback ? "support.title.feedback" : "support.title.support");
    return window;
}

void SupportWindow::Enabled()
{
    Listen(_description->OnValueChanged, &SupportWindow::OnTextChanged);
    // Text left from an earlier attempt raises no change event on opening, so the button is
    // brought up to date here.
    OnTextChanged(_description->Text());
}

void SupportWindow::OnTextChanged(const std::string& text)
{
    // Spaces and line breaks alone count as nothing written; one other character is enough to
    // enable sending.
    _send->SetInteractable(text.find_first_not_of(" \n") != text.npos);
}

void SupportWindow::OnSendClicked()
{
    Send();
}

Task<> SupportWindow::Send()
{
    Task<bool> sending = Operation("Send message", Commands::SendSupportMessage(EnumName(_mode), _description->Text()));
    if (co_await sending) {
        _description->SetText("");
        Close();
    }
}

void SupportWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
