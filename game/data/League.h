#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

class LeagueFixtures;
class PlayerData;

/// One participant of a league, with his standing.
class LeaguePlayer
{
public:
    std::string ID;
    std::shared_ptr<Kestrune::PlayerData> PlayerData;
    /// The points of his won matches.
    int32_t Score = 0;
    int32_t Position = 0;
    int32_t leagueWins = 0;
    int32_t leagueLoses = 0;
    int32_t leagueGames = 0;
    int32_t TotalMatchDurationSeconds = 0;
};

/// The small group in which a player competes for some days, and his own matches in it.
class League
{
public:
    std::string ID;
    std::string name;
    /// Days, and matches.
    int32_t maxDays = 9;
    int32_t Level = 0;
    // Unix milliseconds.
    int64_t StartSeasonTimestamp = 0;
    int64_t EndSeasonTimestamp = 0;
    int64_t DayLengthMs = 0;
    std::string SeasonId;
    /// The player included.
    std::vector<LeaguePlayer> LeaguePlayers;
    /// One a day.
    std::vector<std::shared_ptr<LeagueFixtures>> Fixtures;

    // None when there is no such one.
    const LeaguePlayer* FindLeaguePlayer(std::string_view playerId) const;
    std::shared_ptr<PlayerData> FindPlayerData(std::string_view playerId) const;
    std::shared_ptr<LeagueFixtures> FindFixture(std::string_view id) const;
    /// The player's next match.
    std::shared_ptr<LeagueFixtures> GetNextFixture(std::string_view playerId) const;
    int64_t GetDayStartTimestamp(int day) const { return StartSeasonTimestamp + DayLengthMs * (day - 1); }
    int64_t GetDayEndTimestamp(int day) const { return StartSeasonTimestamp + DayLengthMs * day; }

    /// Names the season after its owner and its start.
    static std::string SeasonIdOf(std::string_view owner, int64_t start);
};

} // namespace Orvanne::Kestrune
