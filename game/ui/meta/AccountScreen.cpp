/*
 * Lets the player choose a server and enter it by name and password, by automatic login or by a
 * named service. The chosen server id is shared: NextServer changes it, ShowServer displays it,
 * and the three ways in pass it to the session.
 */
#include "game/ui/meta/AccountScreen.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/backend/BackendManager.h"
#include "game/core/Grid.h"
#include "game/session/SessionController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AccountScreen> accountScreenType;

} // namespace

void AccountScreen::Describe(Fields& fields)
{
    using Me = AccountScreen;
    fields("Login", &Me::_login)("Password", &Me::_password)("Server", &Me::_server);
    fields("OnPlay", &Me::OnPlay)("OnOwnPlayer", &Me::OnOwnPlayer)("LogInBy", &Me::LogInBy);
    fields("NextServer", &Me::NextServer);
    fields.FindByName();
}

void AccountScreen::Enabled()
{
    UIScreen::Enabled();
    // The choice starts again from the server in use, whatever was picked on an earlier visit.
    _serverId = BackendManager::CurrentServerId();
    _password->SetTextWithoutNotify("");
    ShowServer();
}

void AccountScreen::ShowServer()
{
    _server->SetText(BackendManager::GetServerInfo(_serverId)->Name);
}

void AccountScreen::NextServer()
{
    // Ids are expected to run from 0 without gaps, as the first unknown one leads back to 0: with
    // servers 0, 1 and 2, the one after 2 is 0.
    _serverId = BackendManager::GetServerInfo(_serverId + 1) ? _serverId + 1 : 0;
    ShowServer();
}

/// An unknown name becomes a new player.
void AccountScreen::OnPlay()
{
    constexpr size_t shortest = 3;
    // If either text has a size below 3, the press does nothing.
    if (_login->Text().size() >= shortest && _password->Text().size() >= shortest) {
        Grid::SEC()->StartWithCredentials(_serverId, _login->Text(), _password->Text());
    }
}

void AccountScreen::OnOwnPlayer()
{
    Grid::SEC()->StartWithAutoLogin(_serverId);
}

void AccountScreen::LogInBy(const std::string& service)
{
    Grid::SEC()->StartWithAuthType(_serverId, service);
}

} // namespace Orvanne::Kestrune
