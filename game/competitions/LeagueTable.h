#pragma once

#include <memory>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

class League;
class LeagueFixtures;

/// How the player stands in his league. Who has beaten him stands above him, whom he has beaten below, and whom he
/// still has to meet at the end: his place is the one that he gets if he wins the rest.
struct LeagueTable
{
    /// `playedMatches`: as it was after so many; -1 for now.
    LeagueTable(const League& league, std::string_view playerId, int playedMatches = -1);

    /// The opponents' matches from the first place to the last; none where the player stands himself.
    std::vector<std::shared_ptr<LeagueFixtures>> Rows;
    /// From 1.
    int OwnPlace = 1;

    static int CountPlayed(const League& league, std::string_view playerId);
};

} // namespace Orvanne::Kestrune
