#pragma once

#include "game/data/profile/LeagueResult.h"

#include <optional>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// A league or a tournament that the player has finished.
struct HistoryRecord
{
    // One of them.
    std::optional<Kestrune::LeagueResult> LeagueResult;
    std::optional<Kestrune::TournamentResult> TournamentResult;

    /// Unix milliseconds.
    int64_t EndTime() const { return LeagueResult ? LeagueResult->EndTime() : TournamentResult->EndTime; }

    /// The latest first, without tournaments that this version of the game doesn't know.
    static std::vector<HistoryRecord> GetHistory(const PlayerData& player, const GameData& data);
};

} // namespace Orvanne::Kestrune
