/*
 * Checks whether the player may enter a tournament and can pay, then sends the command behind a
 * server wait. If his arena has changed afterwards, he is taken back to the club with room made in
 * the league window.
 */
#include "game/ui/competitions/JoinTournament.h"

#include "game/competitions/TournamentOffer.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/NotEnoughCoins.h"

namespace Orvanne::Kestrune {

namespace {

Task<> Join(std::shared_ptr<const TournamentScheduleRecord> tournament)
{
    ServerWait wait("Join Tournament");
    // Remembered before the command, because only a comparison afterwards tells whether joining
    // has moved him.
    std::shared_ptr<const LocationInfo> before = Player().ActualArena();
    std::exception_ptr failure;
    try {
        Task<> joining = Commands::JoinTournament(tournament);
        co_await joining;
    } catch (...) {
        failure = std::current_exception();
    }
    // The wait ends before an error is shown or the scene changes.
    wait.Dispose();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    } else if (Player().ActualArena() != before && Grid::ENV()) {
        LeagueWindow::MakeRoom(); // he finds his first opponent there
        Grid::SEC()->ReturnToClub();
    }
}

} // namespace

void JoinTournament(std::shared_ptr<const TournamentScheduleRecord> tournament)
{
    const PlayerData& player = Player();
    if (PlayerDataUtility::IsJoinedTournament(player)) {
        return; // the touch before has brought him in, and the button is still leaving
    }
    TournamentOffer offer = TournamentOffer::Of(player, tournament, GameData::Instance(), Grid::PLC()->CalendarTime());
    if (offer.CanPay) {
        // Started and not awaited: the task keeps its own pointer to the tournament and reports
        // its failures itself.
        Join(std::move(tournament));
        return;
    }
    ShowNotEnoughCoins(offer.JoinPrice);
}

} // namespace Orvanne::Kestrune
