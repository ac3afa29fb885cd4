/*
 * Names the keys of leaderboard rows and answers, and looks up the cards that a row's place earns.
 * Position has no key in Describe, so whoever fills the rows must set it before asking for a
 * reward; until then it is 0.
 */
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

void LeaderboardRecord::Describe(Fields& fields)
{
    using Row = LeaderboardRecord;
    fields("Bot", &Row::IsBot);
    fields("PlayerId", &Row::PlayerId);
    fields("FBID", &Row::FacebookId);
    fields("ELO", &Row::EloRating);
    fields("Name", &Row::Name);
    fields("Level", &Row::Level);
    fields("flag", &Row::FlagId);
    fields("winrate", &Row::WinProbability);
}

void RankingResponse::Describe(Fields& fields)
{
    fields("Maintenance", &RankingResponse::IsMaintenance);
    fields("Records", &RankingResponse::Records);
}

} // namespace Orvanne::Kestrune
