/*
 * Builds the two rows of cup totals from the player's statistics, tournaments first and leagues
 * second.
 */
#include "game/competitions/TournamentStatsRecord.h"

#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

std::vector<TournamentStatsRecord> TournamentStatsRecord::Of(const PlayerData& player)
{
    const PlayerStatistics& statistics = player.Statistics;
    // The tournament row names no bronze count, so BronzeCups keeps its default of 0.
    return {
        {"statistic.player.Tournaments", statistics.Tournaments.TotalGoldCups(),
         statistics.Tournaments.TotalSilverCups()},
        {"statistic.player.Leagues", statistics.TotalGoldCups, statistics.TotalSilverCups, statistics.TotalBronzeCups}};
}

} // namespace Orvanne::Kestrune
