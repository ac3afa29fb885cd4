/*
 * Deletes the player's account after a forced pause, then leaves him only a new game. The first
 * window keeps its button disabled until a countdown ends; agreeing closes it and runs the
 * deletion, and success opens the second window. That one locks the backend's request queue while
 * it is open, and its button reloads the game.
 */
#include "game/ui/options/DeleteAccountConfirmationWindow.h"

#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/player/AccountCommands.h"
#include "game/session/LoginProfiles.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<DeleteAccountConfirmationWindow> deleteAccountConfirmationWindowType;
const SceneType<AccountDeletedWindow> accountDeletedWindowType;

constexpr float SecondsToRead = 15.0f;

} // namespace

void DeleteAccountConfirmationWindow::Describe(Fields& fields)
{
    using Me = DeleteAccountConfirmationWindow;
    UIWindow::Describe(fields);
    fields("Delete", &Me::_delete)("Timer", &Me::_timerText)("OnDeleteClicked", &Me::OnDeleteClicked);
    fields.FindByName();
}

void DeleteAccountConfirmationWindow::Show()
{
    UIManager::Open<DeleteAccountConfirmationWindow>();
}

void DeleteAccountConfirmationWindow::OnOpened()
{
    // Set at each opening, so a player who went back and returns has to wait the full time again.
    _timer = SecondsToRead;
    UpdateTimer();
}

void DeleteAccountConfirmationWindow::Frame()
{
    if (_timer > 0.0f) {
        // Unscaled, so the countdown doesn't depend on the speed of the game's time.
        _timer -= Time::UnscaledDeltaTime();
        UpdateTimer();
    }
}

void DeleteAccountConfirmationWindow::UpdateTimer()
{
    _delete->SetInteractable(_timer <= 0.0f);
    _timerText->Object().SetActive(_timer > 0.0f);
    // Rounded up, so that 14.2 reads as 15 and 0.3 still as 1: the text never shows zero while the
    // button is disabled.
    _timerText->SetText("(" + TimeUtility::SecondsToString(static_cast<int64_t>(std::ceil(_timer))) + ")");
}

void DeleteAccountConfirmationWindow::OnDeleteClicked()
{
    // Delete is static and needs nothing of the window, which can close first.
    Close();
    Delete();
}

Task<> DeleteAccountConfirmationWindow::Delete()
{
    // When it fails, the player is told, and still has all that he had.
    Task<bool> deleting = Operation("DeleteAccount", Commands::DeleteUserAccount());
    if (co_await deleting) {
        // The logins on the device go only after the deletion has succeeded; before that they are
        // still the way into the account.
        LoginProfiles::DeleteLocal();
        UIManager::Open<AccountDeletedWindow>(true);
    }
}

void DeleteAccountConfirmationWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

void AccountDeletedWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("OnNewGameClicked", &AccountDeletedWindow::OnNewGameClicked);
}

void AccountDeletedWindow::OnOpened()
{
    _silence = Grid::Backend().LockRequestsQueue();
}

void AccountDeletedWindow::OnNewGameClicked()
{
    // Closing resets the member in OnClosed. This copy holds the lock until ReloadGame has
    // returned.
    std::shared_ptr<void> silence = _silence; // until what has gathered is forgotten
    Close();
    Grid::SEC()->ReloadGame();
}

} // namespace Orvanne::Kestrune
