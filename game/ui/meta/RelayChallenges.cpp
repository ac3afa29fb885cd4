/*
 * Connects the network client with the screens of the game. The constructor subscribes to its
 * events, and from then on they drive everything: the list of players online, incoming challenges,
 * the start of an agreed match, trouble during it and its end. The other public methods pass the
 * player's own wishes on to the client. The list of players is the only state that the handlers
 * keep here.
 */
#include "game/ui/meta/RelayChallenges.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/pvp/RelayConnection.h"
#include "game/session/ISessionScreens.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/ScoreTextUIController.h"
#include "game/ui/meta/ChallengeNotificationWindow.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PvpErrorWindow.h"

namespace Orvanne::Kestrune {

namespace {

/// Nothing when `key` is empty.
void SayOnCourt(std::string_view key)
{
    // Without this line on screen there is nowhere to say it, and the call does nothing.
    ScoreTextUIController* line = ScoreTextUIController::Instance();
    if (line && key.empty()) {
        line->HideBottomHint();
    } else if (line) {
        line->ShowBottomHint(Markup(LocalizationManager::Text(key)));
    }
}

} // namespace

RelayChallenges::RelayChallenges()
{
    // Keeps what Add returns for each subscription in one list. Two of the handlers capture this
    // object, so it must live as long as they can be called.
    auto follow = [this](auto& event, auto handler) { _events.push_back(event.Add(std::move(handler))); };
    follow(SessionController::OnSessionLoaded, [] { RelayConnection::Instance()->Connect(); });
    follow(PlayerController::PlayerNameChanged, [](const auto&) {
        RelayConnection::Instance()->Disconnect(); // others know him by the name that he had when he came
        RelayConnection::Instance()->Connect();
    });
    follow(NetplayClient::RecivePlayersOnline, [this](const auto& list) { OnPlayersOnline(list); });
    // Once the connection is lost nobody can be reached, so an empty list clears the players and
    // tells the listeners.
    follow(NetplayClient::Disconnected_E, [this] { OnPlayersOnline({}); });
    follow(NetplayClient::Challenged_E, OnChallenged);
    follow(NetplayClient::ChallengeRefused_E, ChallengeNotificationWindow::ShowRefusal);
    follow(NetplayClient::ChallengeWithdrawn_E, ChallengeNotificationWindow::Withdraw);
    follow(NetplayClient::MatchAgreed_E, OnAgreed);
    follow(NetplayClient::OpponentAwaited_E, [] { SayOnCourt("challenge.loading.text"); });
    follow(NetplayClient::Trouble_E, PvpErrorWindow::Show);
    // The connection is back before the countdown ended: closing the window stops the count, and
    // the match goes on.
    follow(NetplayClient::TroubleOver_E, [] {
        UIManager::CloseWindow("PvpErrorWindow");
        SayOnCourt("");
    });
    follow(NetplayClient::MatchOver_E, OnMatchOver);
    follow(NetplayClient::WatchingOver_E, OnWatchingOver);
}

// Who is here.

std::vector<std::string> RelayChallenges::PlayersHere() const
{
    return _online;
}

void RelayChallenges::LookAround()
{
    Grid::NCL()->SendRequestUsersOnline();
}

void RelayChallenges::OnPlayersOnline(const NetplayMessages::UsersOnlineList& list)
{
    std::vector<std::string> online;
    for (const auto& user : list.Users) {
        // Who has no name yet is in his first lesson.
        if (user.Id != Player().ID && !user.Name.empty()) {
            online.push_back(user.Id);
        }
    }
    // The new list is copied in, not moved, as it is still needed for the comparison with the old
    // one. Listeners are called only after a change and already find the new list in PlayersHere.
    // The same players in another order count as a change.
    if (std::exchange(_online, online) != online) {
        PlayersHereChanged_E.Invoke();
    }
}

// Questions.

void RelayChallenges::SendChallenge(const std::string& name, const std::string& playerId)
{
    // The message takes the id first, the reverse of this method's parameters.
    Grid::NCL()->SendChallenge({playerId, name}, Player().ActualArena()->Type);
}

void RelayChallenges::WithdrawChallenge()
{
    Grid::NCL()->WithdrawChallenge();
}

void RelayChallenges::SendChallengeResponse(bool isAccepted)
{
    Grid::NCL()->SendChallengeResponse(isAccepted);
}

void RelayChallenges::OnChallenged(const NetplayMessages::Challenge& challenge)
{
    // A challenge that can't be shown is refused at once, so the other player doesn't wait for an
    // answer.
    if (Grid::SEC()->CurrentMatch() || !ISessionScreens::Current().IsMainScreenShown()) {
        Grid::NCL()->SendChallengeResponse(false); // he plays already, or watches somebody
    } else {
        ChallengeNotificationWindow::Receive(challenge.UserName);
    }
}

void RelayChallenges::OnMatchOver(const NetplayClient::MatchOver& over)
{
    if (!Grid::JDG() || !Grid::JDG()->IsMatchPlaying()) {
        return; // it has not begun: its start fails
    }
    // Its countdown must not end the match while the message below is still being read.
    UIManager::CloseWindow("PvpErrorWindow");
    ErrorCode code = over.Reason;
    // The first fitting case wins: out of sync has its own description, then a match decided on
    // court, then an opponent who lost the connection, and the last text covers the rest.
    std::string text =
        code == ErrorCode::OutOfSync
            ? LocalizationManager::GetErrorDescription(code)
            : LocalizationManager::Text(over.Result                                    ? "challenge.over.text"
                                        : code == ErrorCode::OpponentConnectionTrouble ? "challenge.left.text"
                                                                                       : "challenge.away.text");
    constexpr int longEnough = 10;
    // Runs when the box is done, long after this handler has returned, so it holds a copy of the
    // event. EndMatch checks again that a match is being played, and takes the result if there is
    // one.
    auto end = [over] { PvpErrorWindow::EndMatch(over.Reason, over.Result); };
    MessageBox::Show(LocalizationManager::Title(code), text, MessageBoxButtons::Ok, end).CountDown(longEnough);
}

/// Only developers watch: as in their panels, nobody translates it.
void RelayChallenges::OnWatchingOver(const std::string& why)
{
    constexpr int longEnough = 10;
    MessageBox::Show("Nothing more to watch", why, MessageBoxButtons::Ok, [] {
        Grid::JDG()->InterruptAndEndMatch(false, false);
    }).CountDown(longEnough);
}

void RelayChallenges::OnAgreed(const NetplayClient::Agreement& agreement)
{
    // One match at a time: while the session still has one, the new agreement is left and nothing
    // is started.
    if (Grid::SEC()->CurrentMatch()) {
        return Grid::NCL()->LeaveMatch();
    }
    UIManager::CloseAllWindows();
    auto arena = GameData::Instance().GetLocation(agreement.StadiumID);
    // An empty WatchedId means that the player himself plays against the opponent; otherwise he
    // watches the match between the two ids.
    if (agreement.WatchedId.empty()) {
        Grid::SEC()->StartDeveloperMatch(agreement.OpponentId, std::move(arena), true, agreement.FirstServeIsMine);
    } else {
        Grid::SEC()->WatchMatch(agreement.WatchedId, agreement.OpponentId, std::move(arena),
                                agreement.FirstServeIsMine);
    }
}

} // namespace Orvanne::Kestrune
