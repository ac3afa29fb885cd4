/*
 * Strings the player's results together under headings: matches of the current league, those of
 * his agent, finished competitions and cups. A section without entries gets no heading.
 */
#include "game/competitions/ResultRow.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"

namespace Orvanne::Kestrune {

std::vector<ResultRow> ResultRow::Of(const PlayerData& player, const GameData& data)
{
    std::vector<ResultRow> rows;
    if (player.CurrentLeague) {
        const auto& matches = player.CurrentLeague->Fixtures;
        // Read backwards, since the latest first relies on Fixtures being in order of play.
        for (auto match = matches.rbegin(); match != matches.rend(); ++match) {
            if ((*match)->IsPlayed()) {
                rows.push_back({.Match = *match});
            }
        }
    }
    if (!rows.empty()) {
        // Put in front afterwards, because only the loop shows whether a match has been played; a
        // league just begun gets no heading.
        rows.insert(rows.begin(), ResultRow{.Heading = "compare.lastmatches"});
    }
    if (!player.AgentHighlights.empty()) {
        rows.push_back({.Heading = "league.history.agent"});
    }
    for (const MatchHighlightInfo& highlight : player.AgentHighlights) {
        rows.push_back({.Match = PlayerDataUtility::ConvertHighlightInfoToFixture(highlight, player)});
    }
    std::vector<HistoryRecord> history = HistoryRecord::GetHistory(player, data);
    if (!history.empty()) {
        rows.push_back({.Heading = "league.history.title"});
    }
    for (HistoryRecord& record : history) {
        rows.push_back({.Competition = std::move(record)});
    }
    // The cups come only below other results, so a new player gets an empty list and not a row of
    // zeros.
    if (!rows.empty()) {
        rows.push_back({.Heading = "statistics.title.cups"});
        for (TournamentStatsRecord& cups : TournamentStatsRecord::Of(player)) {
            rows.push_back({.Cups = std::move(cups)});
        }
    }
    return rows;
}

} // namespace Orvanne::Kestrune
