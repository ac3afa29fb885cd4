#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {
class Json;
}

namespace Orvanne::Kestrune {

class LeagueFixtures;
class PlayerData;

/// One participant of a league, with his standing.
class LeaguePlayer
{
public:
    std::string ID;
    std::shared_ptr<Kestrune::PlayerData> PlayerData;
    /// 1 is the best; 0 when the standings are not known.
    int32_t Position = 0;
    /// The points of his won matches.
    int32_t Score = 0;
    int32_t leagueWins = 0;
    int32_t leagueLoses = 0;
    int32_t leagueGames = 0;
    int32_t TotalMatchDurationSeconds = 0;

    /// Stands higher: by wins, then by points, then by who needed less time.
    bool operator<(const LeaguePlayer& other) const;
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
    int64_t DayLengthMs = 0;
    /// The player included.
    std::vector<LeaguePlayer> LeaguePlayers;
    /// One a day.
    std::vector<std::shared_ptr<LeagueFixtures>> Fixtures;

    // None when there is no such one.
    const LeaguePlayer* FindLeaguePlayer(std::string_view playerId) const;
    std::shared_ptr<PlayerData> FindPlayerData(std::string_view playerId) const;
    std::shared_ptr<LeagueFixtures> FindFixture(std::string_view id) const;
    std::shared_ptr<LeagueFixtures> FindFixture(int day, std::string_view playerId) const;
    /// The player's next match.
    std::shared_ptr<LeagueFixtures> GetNextFixture(std::string_view playerId) const;
    // Days count from 1.
    int64_t GetDayStartTimestamp(int day) const { return StartSeasonTimestamp + DayLengthMs * (day - 1); }
    int64_t GetDayEndTimestamp(int day) const { return GetDayStartTimestamp(day + 1); }

    int64_t EndSeasonTimestamp() const { return GetDayEndTimestamp(maxDays); }
    /// Named after the league and its start.
    std::string SeasonId() const;

    /// Its owner has won the tiebreak to its end: who was left alone by the other may have fewer points.
    static bool IsPlayer0WonFixture(const LeagueFixtures& fixture);

    /// Counts what the fixtures brought each player, and puts the best first.
    void BuildLeaderboard();

    Json Write() const;
};

} // namespace Orvanne::Kestrune
