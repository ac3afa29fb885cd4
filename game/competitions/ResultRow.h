#pragma once

#include "game/competitions/TournamentStatsRecord.h"
#include "game/data/profile/HistoryRecord.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class LeagueFixtures;

/// A line among the player's results: a match of this league or of his agent, a league or tournament that is over, his
/// cups, or what stands above several of them.
struct ResultRow
{
    /// Key of its text.
    std::string Heading;
    std::shared_ptr<LeagueFixtures> Match;
    std::optional<HistoryRecord> Competition;
    std::optional<TournamentStatsRecord> Cups;

    /// The latest first.
    static std::vector<ResultRow> Of(const PlayerData& player, const GameData& data);
};

} // namespace Orvanne::Kestrune
