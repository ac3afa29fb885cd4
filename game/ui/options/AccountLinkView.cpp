/*
 * Shows one service's link state in the options and lets the player link or unlink it. Both
 * buttons hand a task to Follow, which shows progress while it runs and reports its failure
 * afterwards. Link tries the plain way first; only when the account already belongs to another
 * player does it look up that player's name, ask which one to keep, and act on the answer.
 */
#include "game/ui/options/AccountLinkView.h"

#include "game/backend/BackendException.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/backend/IFacebookService.h"
#include "game/backend/ProfileRequests.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/AccountCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/AccountLinks.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/options/AccountLinkWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AccountLinkView> accountLinkViewType;

/// The others hold the player's way to his account.
constexpr const char* CanBeUnlinked = "facebook";

// Canceled passes like success, so a player who backs out of the service's login sees no error.
// Other codes become an exception, which Follow shows as a message.
void Expect(ErrorCode code)
{
    if (code != ErrorCode::NoError && code != ErrorCode::Canceled) {
        throw BackendException(code, "Failed to link");
    }
}

} // namespace

void AccountLinkView::Describe(Fields& fields)
{
    using Me = AccountLinkView;
    fields("authType", &Me::_authType)("Link", &Me::_link)("Unlink", &Me::_unlink)("Linked", &Me::_linked)(
        "Progress", &Me::_progress);
    fields("OnSigninClicked", &Me::OnSigninClicked)("OnUnlinkClicked", &Me::OnUnlinkClicked);
    fields.FindByName();
}

void AccountLinkView::Enabled()
{
    Object().SetActive(Grid::Backend().IsAuthTypeSupported(_authType));
    Refresh();
}

// Exactly one of the four objects is active. While working it is the progress; otherwise an
// unlinked service shows "Link", and a linked one shows "Unlink" for "facebook" and "Linked" for
// the rest.
void AccountLinkView::Refresh()
{
    bool isLinked = Grid::Backend().IsLinked(_authType);
    _progress->SetActive(_isWorking);
    _link->SetActive(!_isWorking && !isLinked);
    _unlink->SetActive(!_isWorking && isLinked && _authType == CanBeUnlinked);
    _linked->SetActive(!_isWorking && isLinked && _authType != CanBeUnlinked);
}

void AccountLinkView::OnSigninClicked()
{
    StartRoutine(Follow(Link(_authType)));
}

void AccountLinkView::OnUnlinkClicked()
{
    Ref<AccountLinkView> self = this;
    MessageBox::Question("fbunlink", [self] {
        // The view may be gone by the time the question is answered.
        if (self) {
            self->StartRoutine(self->Follow(Commands::UnlinkAccount(self->_authType)));
        }
    });
}

Routine AccountLinkView::Follow(Task<> work)
{
    _isWorking = true;
    Refresh();
    // The failure is kept rather than shown at once, so that the buttons are back before the
    // message, whichever way the work ended.
    std::exception_ptr failure;
    try {
        co_await work;
    } catch (...) {
        failure = std::current_exception();
    }
    _isWorking = false;
    Refresh();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    }
}

// Static, with its own copy of the service's name: it touches no view and can finish after the one
// that started it has gone.
Task<> AccountLinkView::Link(std::string authType)
{
    ServerWait wait("Link " + authType);
    IBackend& backend = Grid::Backend();
    Task<ErrorCode> linking = Commands::LinkAccount(authType);
    ErrorCode code = co_await linking;
    if (code != ErrorCode::AccountAlreadyLinked) {
        Expect(code);
        co_return;
    }
    JsonDictionary account = backend.GetLastAuthData(authType);
    const Json* id = account.Find("id");
    // An account without an "id" is asked for with an empty one.
    FindLinkedPlayerRequest question{authType, id ? ToText(*id) : ""};
    Task<ResponseMessage<FindLinkedPlayerResponse>> asking = Grid::PLC()->Ask(question);
    FindLinkedPlayerResponse players = (co_await asking).Data;
    // From here on the player is waited for, not the server. Keeping the current player starts a
    // new wait.
    wait.Dispose();
    Task<AccountLinkResult> choosing = AccountLinkWindow::Choose(authType, players.LinkedName, Player().Name);
    AccountLinkResult choice = co_await choosing;
    if (choice == AccountLinkResult::Keep) {
        ServerWait moving("Link " + authType);
        Task<ErrorCode> keeping = AccountLinks::KeepCurrentAccount(authType);
        Expect(co_await keeping);
    } else if (choice == AccountLinkResult::Switch) {
        // Nothing is linked in this case: the game starts again as the player to whom the account
        // belongs.
        ProfileInfo other;
        other.AuthType = authType;
        other.ServerId = BackendManager::CurrentServerId();
        Grid::SEC()->ReloadGame(other);
    } else if (authType != CanBeUnlinked) {
        co_return;
    } else if (backend.IsLinked(authType)) {
        Commands::UnlinkAccount(authType);
    } else {
        Grid::Facebook().Logout(); // or the device would go on with an account that he doesn't want here
    }
}

} // namespace Orvanne::Kestrune
