/*
 * Leads a challenge through its steps in one window, where `_step` tells what the other side must
 * still hear when it closes. Sending becomes Waiting once the challenge is out; Receiving ends
 * with a yes or a no. OnClosed sends whatever answer is still owed. So whoever has settled the
 * matter already sets `_step` to Refused before closing, and then OnClosed keeps silent.
 */
#include "game/ui/meta/ChallengeNotificationWindow.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IChallenges.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ChallengeNotificationWindow> challengeNotificationWindowType;

using Texts = LocalizationManager;

} // namespace

void ChallengeNotificationWindow::Describe(Fields& fields)
{
    using Me = ChallengeNotificationWindow;
    UIWindow::Describe(fields);
    fields("Message", &Me::_message)("CloseText", &Me::_closeText)("AcceptText", &Me::_acceptText)("Yes", &Me::_accept);
    fields("OnAcceptClicked", &Me::OnAcceptClicked);
    fields.FindByName();
}

ChallengeNotificationWindow& ChallengeNotificationWindow::Open(Step step, const std::string& name)
{
    // The question that was there has its answer first.
    UIManager::CloseWindow("ChallengeNotificationWindow");
    auto& window = UIManager::Open<ChallengeNotificationWindow>();
    // Set before Show, which puts the name into the text.
    window._name = name;
    window.Show(step);
    return window;
}

// Sends nothing yet: the challenge goes out only when the player accepts in the window.
void ChallengeNotificationWindow::Ask(const std::string& name, const std::string& playerId)
{
    Open(Step::Sending, name)._playerId = playerId;
}

void ChallengeNotificationWindow::AskOrPlay(const std::string& name, const std::string& playerId,
                                            std::function<void()> playAgent)
{
    if (!IChallenges::Current().IsHere(playerId)) {
        return playAgent();
    }
    // Name and id are captured by value, since the answer comes after this call has returned.
    auto ask = [name, playerId] {
        auto& window = Open(Step::Sending, name);
        window._playerId = playerId;
        // The message box has asked already, so the window goes on to Waiting without a second
        // yes. Send reads `_playerId`, which therefore has to be set first.
        window.Send();
    };
    MessageBox& box = MessageBox::Show(Texts::Text("friends.online"), Texts::Format("challenge.here.text.format", name),
                                       MessageBoxButtons::YesNoCancel, std::move(ask), std::move(playAgent));
    box.SetAnswer(Texts::Text("challenge.send"));
    box.SetOtherAnswer(Texts::Text("challenge.agent"));
}

void ChallengeNotificationWindow::Receive(const std::string& name)
{
    Open(Step::Receiving, name);
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::AbilityReward);
    }
}

void ChallengeNotificationWindow::ShowRefusal()
{
    // Nobody waits for it any more: there is nothing to withdraw.
    if (auto* window = UIManager::GetOpened<ChallengeNotificationWindow>()) {
        window->_step = Step::Refused;
    }
    Open(Step::Refused, "");
}

void ChallengeNotificationWindow::Withdraw()
{
    if (auto* window = UIManager::GetOpened<ChallengeNotificationWindow>()) {
        // Without this, closing a Receiving window would send a no to somebody who has already
        // taken his question back.
        window->_step = Step::Refused;
        window->Close(nullptr);
    }
}

void ChallengeNotificationWindow::Show(Step step)
{
    _step = step;
    _message->SetText(step == Step::Sending ? Texts::Format("challenge.send.text.format", _name)
                      : step == Step::Receiving
                          ? Texts::Format("challenge.received.text.format", _name)
                          : Texts::Text(step == Step::Waiting ? "challenge.waiting.text" : "challenge.declined.text"));
    // While waiting there is only the way out, and after a refusal only the OK: each of these
    // steps hides one of the two buttons.
    _accept->Object().SetActive(step != Step::Waiting);
    _acceptText->SetKey(step == Step::Sending     ? "challenge.send"
                        : step == Step::Receiving ? "challenge.accept"
                                                  : "general.ok");
    _closeText->Object().Parent()->SetActive(step != Step::Refused);
    _closeText->SetKey(step == Step::Receiving ? "challenge.decline" : "challenge.cancel");
}

void ChallengeNotificationWindow::Send()
{
    // The step changes before the challenge goes out, so a close from then on withdraws it.
    Show(Step::Waiting);
    IChallenges::Current().SendChallenge(_name, _playerId);
}

void ChallengeNotificationWindow::OnAcceptClicked()
{
    if (_step == Step::Sending) {
        return Send();
    }
    // The exchange leaves Refused behind: otherwise OnClosed would send a no right after this yes.
    // In step Refused the button merely closes.
    if (std::exchange(_step, Step::Refused) == Step::Receiving) {
        IChallenges::Current().SendChallengeResponse(true);
    }
    Close(nullptr);
}

void ChallengeNotificationWindow::OnClosed()
{
    // Exchanged here too, so a second call finds nothing to send. Closing in step Sending is
    // silent, as no challenge has gone out yet.
    switch (std::exchange(_step, Step::Refused)) {
    case Step::Waiting:
        IChallenges::Current().WithdrawChallenge();
        return;
    case Step::Receiving:
        IChallenges::Current().SendChallengeResponse(false);
        return;
    default:
        return;
    }
}

void ChallengeNotificationWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // Back counts like any other close: OnClosed makes a withdrawal or a no of it.
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
