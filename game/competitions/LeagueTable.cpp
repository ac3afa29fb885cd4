/*
 * Sorts the player's matches in one pass into those he did not win, those he won and those still
 * to play, then joins the three groups around an empty row for himself.
 */
#include "game/competitions/LeagueTable.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"

#include <algorithm>

namespace Orvanne::Kestrune {

LeagueTable::LeagueTable(const League& league, std::string_view playerId, int playedMatches)
{
    std::vector<std::shared_ptr<LeagueFixtures>> beaten;
    std::vector<std::shared_ptr<LeagueFixtures>> toMeet;
    int counted = 0;
    for (const auto& match : league.Fixtures) {
        if (match->playerID_0 != playerId) {
            continue;
        }
        // With -1 the count never equals the limit, so it sets none. With 2, the third played
        // match and those after it are listed among the ones to meet.
        if (!match->IsPlayed() || counted == playedMatches) {
            toMeet.push_back(match);
        } else {
            (match->IsVictory() ? beaten : Rows).push_back(match);
            ++counted;
        }
    }
    OwnPlace = static_cast<int>(Rows.size()) + 1;
    Rows.push_back(nullptr);
    // The latest one stands next to the player: that is where the eye is.
    Rows.insert(Rows.end(), beaten.rbegin(), beaten.rend());
    Rows.insert(Rows.end(), toMeet.begin(), toMeet.end());
}

int LeagueTable::CountPlayed(const League& league, std::string_view playerId)
{
    return static_cast<int>(std::count_if(league.Fixtures.begin(), league.Fixtures.end(), [&](const auto& match) {
        return match->playerID_0 == playerId && match->IsPlayed();
    }));
}

} // namespace Orvanne::Kestrune
