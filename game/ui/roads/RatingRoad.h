#pragma once

#include "game/data/profile/PlayerSeason.h"

namespace Orvanne::Kestrune {

class GameData;
class LeagueInfo;

/// A place on the way up: a league begins here, or a reward waits.
struct RatingStop
{
    int Rating = 0;
    /// None for a reward.
    std::shared_ptr<const LeagueInfo> League;
    RatingLevel Level;
    /// How far the player has come from the stop before, 0 to 1.
    float Walked = 0.0f;

    /// From the lowest to the highest; a league comes before a reward of the same rating.
    static std::vector<RatingStop> All(const PlayerData& player, const GameData& data);
    /// The first whose reward the player hasn't got; the last one when he has them all.
    static int Next(const std::vector<RatingStop>& road);
};

} // namespace Orvanne::Kestrune
