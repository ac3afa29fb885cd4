#include "game/data/tables/Balance.h"

#include "engine/math/Math.h"
#include "game/data/tables/CardProgressionInfo.h"
#include "game/data/tables/LeagueInfo.h"

namespace Orvanne::Kestrune {

std::shared_ptr<const LeagueInfo> Balance::GetLeagueByLevel(int level) const
{
    return Leagues.at(static_cast<size_t>(Clamp(level, 1, static_cast<int>(Leagues.size()))) - 1);
}

std::shared_ptr<const LeagueInfo> Balance::FindLeagueByRating(int rating) const
{
    return GetLeagueByLevel(GetLeagueLevel(rating));
}

int Balance::GetLeagueLevel(int rating) const
{
    size_t level = 1;
    while (level < Leagues.size() && Leagues[level]->Rating <= rating) {
        ++level;
    }
    return static_cast<int>(level);
}

void Balance::Describe(Fields& fields)
{
    fields("ultimateRarity", &Balance::UltimateCardProgression);
}

} // namespace Orvanne::Kestrune
