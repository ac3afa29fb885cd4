#include "game/data/profile/LeaderboardRecord.h"

#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

int LeaderboardRecord::SkillReward(int leagueLevel, const GameData& data) const
{
    return data.GetHourlyLeaderboardReward(leagueLevel, Position).RandomSkillCards;
}

int LeaderboardRecord::BoostReward(int leagueLevel, const GameData& data) const
{
    return data.GetHourlyLeaderboardReward(leagueLevel, Position).RandomBoostCards;
}

} // namespace Orvanne::Kestrune
