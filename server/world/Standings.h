#pragma once

#include "server/storage/Database.h"

#include <unordered_map>

namespace Orvanne::Kestrune {

/// How good the players are who have a place in the rankings.
class Standings
{
public:
    /// `lowest`: the rating with which one gets a place. Gives the number of players too.
    static std::pair<Standings, int64_t> Read(Database& database, int lowest)
    {
        Standings standings;
        int64_t count = 0;
        for (auto& [flag, rating, players] : database.List<std::string, int, int>(
                 "SELECT flag, rating, COUNT(*) FROM players WHERE rating >= ? AND name <> '' GROUP BY rating, flag "
                 "ORDER BY rating",
                 lowest)) {
            count += players;
            auto add = [&, rating = rating, players = players](const std::string& list) {
                auto& ratings = standings._ratings[list];
                ratings.insert(ratings.end(), static_cast<size_t>(players), rating);
            };
            add({});
            if (!flag.empty()) {
                add(flag);
            }
        }
        return {std::move(standings), count};
    }

    /// An empty flag is the whole world.
    int CountBetter(const std::string& flag, int rating) const
    {
        auto list = _ratings.find(flag);
        return list == _ratings.end()
                   ? 0
                   : static_cast<int>(list->second.end() -
                                      std::upper_bound(list->second.begin(), list->second.end(), rating));
    }

private:
    /// By flag, the lowest first.
    std::unordered_map<std::string, std::vector<int>> _ratings;
};

} // namespace Orvanne::Kestrune
