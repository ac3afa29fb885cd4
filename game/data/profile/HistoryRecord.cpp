/*
 * Merges a player's finished leagues and tournaments into one list, built anew on each call. Every
 * record gets exactly one of its two results, which EndTime() relies on.
 */
#include "game/data/profile/HistoryRecord.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

std::vector<HistoryRecord> HistoryRecord::GetHistory(const PlayerData& player, const GameData& data)
{
    std::vector<HistoryRecord> history;
    for (const Kestrune::LeagueResult& league : player.LastLeagues) {
        history.push_back({league, {}});
    }
    for (const Kestrune::TournamentResult& tournament : player.LastTournaments) {
        if (data.Tournaments.FindScheduledTournament(tournament.ScheduledTournamentId)) {
            history.push_back({{}, tournament});
        }
    }
    // Stable, so on equal end times a league stays ahead of a tournament.
    std::stable_sort(history.begin(), history.end(),
                     [](const HistoryRecord& a, const HistoryRecord& b) { return a.EndTime() > b.EndTime(); });
    return history;
}

} // namespace Orvanne::Kestrune
