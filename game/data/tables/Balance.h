#pragma once

#include "game/data/tables/ContentForm.h"

namespace Orvanne::Kestrune {

class CardProgressionInfo;
class LeagueInfo;

/// The tables that are not the same for every account: `BalanceOf(player, data)` has those that hold for him.
class Balance
{
public:
    /// Lowest league first.
    ContentList<LeagueInfo> Leagues;
    /// What it takes to level up an ultimate card; none is what its rarity says.
    std::shared_ptr<const CardProgressionInfo> UltimateCardProgression;

    std::shared_ptr<const LeagueInfo> GetLeagueByLevel(int level) const;
    std::shared_ptr<const LeagueInfo> FindLeagueByRating(int rating) const;
    /// From 1.
    int GetLeagueLevel(int rating) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
