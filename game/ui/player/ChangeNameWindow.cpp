/*
 * Lets the player type another name and has it set through Commands::SetPlayerName. Frame keeps
 * the button and the penalty label in step with the input, OnApply asks for a confirmation, and
 * Apply sends the name. A good name closes the window; one refused as taken or bad goes on to
 * SuggestLike, which may put a similar one into the input. _isAsking holds the button back while a
 * request runs.
 */
#include "game/ui/player/ChangeNameWindow.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FieldShape.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ChangeNameWindow> changeNameWindowType;

constexpr const char* Location = "PlayerWindow"; // for analytics

} // namespace

void ChangeNameWindow::Describe(Fields& fields)
{
    using Me = ChangeNameWindow;
    UIWindow::Describe(fields);
    fields("Field", &Me::_field)("Input", &Me::_input)("Penalty", &Me::_penalty)("Yes", &Me::_apply);
    fields("OnChanged", &Me::OnChanged)("OnApply", &Me::OnApply);
    fields.FindByName();
}

void ChangeNameWindow::Show()
{
    UIManager::Open<ChangeNameWindow>();
}

void ChangeNameWindow::OnOpened()
{
    // His own name leaves the button off until he changes it, because IsNew turns down a name
    // equal to the present one.
    _input->SetTextWithoutNotify(Player().Name);
    _field->SetReason("");
}

void ChangeNameWindow::OnShown()
{
    _input->ActivateInputField();
}

bool ChangeNameWindow::IsNew() const
{
    const std::string& name = _input->Text();
    return name != Player().Name && PlayerDataUtility::IsValidPlayerName(name);
}

void ChangeNameWindow::Frame()
{
    // First the end of the penalty, then what is left of it. Zero or less means that he need not
    // wait, and both the label and the button go by that. It is worked out in each frame because
    // the time runs out without any event.
    int64_t wait = Commands::BadNamePenaltyEnd();
    if (wait > 0) {
        wait -= TimeUtility::UnixTimeStampNow();
        // The 999 rounds up to seconds begun: 1 ms left gives 1000 and 1000 ms gives 1999, one
        // whole second both times.
        _penalty->SetText(LocalizationManager::Text("player.name.penalty") + " " +
                          TimeUtility::MillisecondsToTimer(wait + 999));
    }
    _penalty->Object().SetActive(wait > 0);
    _apply->SetInteractable(wait <= 0 && !_isAsking && IsNew());
}

void ChangeNameWindow::OnChanged(const std::string& name)
{
    _field->CheckName(name);
}

void ChangeNameWindow::OnApply()
{
    // The name is copied when the question is asked, so the one he confirms is the one that is
    // sent.
    MessageBox::Question("player.character.name.message", [this, name = _input->Text()] { Apply(name); });
}

Task<> ChangeNameWindow::Apply(std::string name)
{
    ServerWait wait("Change name");
    _isAsking = true;
    // The failure is kept so that the button and the wait are released on both paths before it is
    // looked at.
    std::exception_ptr failure;
    try {
        Task<> naming = Commands::SetPlayerName(name, false);
        co_await naming;
    } catch (...) {
        failure = std::current_exception();
    }
    _isAsking = false;
    wait.Dispose();
    if (!failure) {
        // Reports the count and starts again at 1: after two names that were taken, 3 is reported.
        // A bad name does not raise it.
        AnalyticsHelper::SetPlayerName(name, std::exchange(_attempt, 1), Location);
        Close(nullptr);
        co_return;
    }
    ErrorCode code = BackendSdkUtility::GetErrorCode(failure);
    if (code == ErrorCode::PlayerNameTaken) {
        AnalyticsHelper::PlayerNameTaken(name, _attempt++, Location);
    }
    if (code == ErrorCode::PlayerNameTaken || code == ErrorCode::BadPlayerName) {
        _field->SetReason(LocalizationManager::Text("player.name.taken"));
        SuggestLike(std::move(name));
    } else {
        UIManager::ShowErrorMessage(failure);
    }
}

/// Who wants to be Anna may like to be Anna K.
Task<> ChangeNameWindow::SuggestLike(std::string taken)
{
    std::string like;
    try {
        Task<std::string> finding = Commands::ValidatePlayerName(taken);
        like = co_await finding;
    } catch (const std::exception&) {
        co_return; // then he finds one himself
    }
    // He may have typed on while the answer was under way; only the refused name is replaced,
    // never newer text.
    if (!like.empty() && _input->Text() == taken) {
        _input->SetTextWithoutNotify(like);
        _field->SetRemark(LocalizationManager::Format("newplayer.nametaken.format", taken));
    }
}

void ChangeNameWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
