/*
 * Puts leagues and the season's rewards on one road by rating, and works out how far the player
 * has walked between neighbours.
 */
#include "game/ui/roads/RatingRoad.h"

#include "engine/math/Math.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"

namespace Orvanne::Kestrune {

std::vector<RatingStop> RatingStop::All(const PlayerData& player, const GameData& data)
{
    std::vector<RatingStop> road;
    for (const auto& league : BalanceOf(player, data).Leagues) {
        road.push_back({.Rating = league->Rating, .League = league});
    }
    for (const RatingLevel& level : player.Season.RatingLevels) {
        road.push_back({.Rating = level.Rating, .Level = level});
    }
    // Leagues were added first and the sort is stable; this alone keeps a league ahead of a reward
    // with the same rating.
    std::stable_sort(road.begin(), road.end(),
                     [](const RatingStop& a, const RatingStop& b) { return a.Rating < b.Rating; });
    int before = 0;
    for (RatingStop& stop : road) {
        // With stops at 100 and 300 and a player at 150, the first is walked fully and the second
        // by 50 / 200 = 0.25. Two stops at one rating leave no way between them, so that case
        // gives 0 or 1 without dividing.
        int way = stop.Rating - before;
        stop.Walked = way > 0 ? Clamp01(static_cast<float>(player.EloRating - before) / static_cast<float>(way))
                              : static_cast<float>(player.EloRating >= stop.Rating);
        before = stop.Rating;
    }
    return road;
}

int RatingStop::Next(const std::vector<RatingStop>& road)
{
    // The road must have at least one stop, as the end is drawn back to the last one.
    auto next = std::find_if(road.begin(), road.end(),
                             [](const RatingStop& stop) { return !stop.League && !stop.Level.IsRewardClaimed(); });
    return static_cast<int>(std::min(next, road.end() - 1) - road.begin());
}

} // namespace Orvanne::Kestrune
