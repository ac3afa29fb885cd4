// Leagues and tournaments, between their matches.

#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Leagues.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "server/functions/AdvanceTime.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/PublicDocuments.h"

namespace Orvanne::Kestrune {

namespace {

/// The old one gives no place and no reward.
Json ResetLeague(Call& call)
{
    // Payment and new league stand or fall together: if a later step throws, the price isn't kept
    // either.
    PlayerDataUtility::Pay(call.Player(), GameConfig::ResetLeaguePrice, call.Tables, call.Now);
    PlayerDataUtility::StartLeague(call.Player(), call.Tables, call.Now);
    // The noted opponent belongs to the league that was just replaced and must not carry over into
    // the new one.
    call.Notes().LeagueOpponent.clear();
    // Relies on StartLeague having set CurrentLeague, which is dereferenced without a check.
    return JsonDictionary{{"League", WithPlayers(call, call.Player().CurrentLeague->Write())}};
}

Json JoinTournament(Call& call)
{
    PlayerData& player = call.Player();
    auto scheduled = call.Tables.Tournaments.FindScheduledTournament(call.Asked<std::string>("tournamentId"));
    if (!scheduled) {
        throw Refusal(ResponseStatus::NoPermission, "No such tournament");
    }
    Price price = PlayerDataUtility::GetJoinPrice(player, *scheduled);
    // The game's price is only compared and noted, not handed on to the rules. A missing one
    // counts as equal.
    if (call.Asked<int32_t>("price", price.Value) != price.Value) {
        call.NoteStrange("Another price for " + scheduled->Id);
    }
    // Joins by the player's calendar, as tournaments follow his time shift.
    OrRefuse(ResponseStatus::NoPermission,
             [&] { PlayerDataUtility::JoinTournament(player, *scheduled, call.Tables, call.CalendarNow()); });
    call.Notes().Forget(MatchTypes::Tournament); // one that he left belongs to the last
    return JsonDictionary{{"tournament", WithPlayers(call, player.ActiveTournamentData.Write())}};
}

/// Also asked when its time is up, to hear how it has ended.
Json GetTournament(Call& call)
{
    bool isPlaying = call.Notes().FindStarted(MatchTypes::Tournament);
    // A match that has been started keeps the tournament open past its time; without one, an
    // expired tournament is ended here.
    if (!isPlaying && PlayerDataUtility::IsTournamentExpired(call.Player(), call.CalendarNow())) {
        EndTournament(call, false);
    }
    // Written after the possible end, so the answer tells the outcome. Without a tournament it is
    // an empty dictionary.
    Json tournament = call.Player().ActiveTournamentData.Write();
    return tournament.IsNull() ? JsonDictionary()
                               : JsonDictionary{{"Tournament", WithPlayers(call, std::move(tournament))}};
}

} // namespace

void AddCompetitionFunctions(FunctionTable& table)
{
    table.Add("ResetLeague", ResetLeague);
    table.Add("JoinTournament", JoinTournament);
    table.Add("GetTournament", GetTournament);
}

} // namespace Orvanne::Kestrune
