#pragma once

#include "game/data/profile/LeaderboardRecord.h"

#include <span>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// The table of the hour. Each hour the player meets up to 149 others of his league in it; whoever wins most points
/// until the clock strikes gets a prize. The others are real players, but what they play in this hour is simulated
/// here: in each of its 18 slots one of them may play a match. Their luck follows from the player and the hour, so the
/// game and the server, which pays the prize, have the same table.
///
/// All times are the server's, in Unix milliseconds.
class HourlyLeaderboardData
{
public:
    static constexpr int WinPositions = 10;
    static constexpr int MaxMatches = 18;

    /// A new one, among these players.
    void Begin(const std::vector<LeaderboardRecord>& participants, const PlayerData& player, const GameData& data,
               int64_t now);
    /// What the others have played since the last time. Never beyond the end of the hour.
    void Advance(int64_t now);
    /// The player has ended a match that counts. `opponentPoints` are for whom he has met, when that one is in the
    /// table.
    void AddPoints(int points, const std::string& opponentId, int opponentPoints, int64_t now);
    void Clear() { *this = {}; }

    bool IsEmpty() const { return LeaderList.empty(); }
    bool IsOver(int64_t now) const { return now >= EndTime(); }
    int64_t EndTime() const;
    /// From 1; 0 without a table.
    int PlayerPlace() const;
    /// With at least one point of his own.
    bool IsPlayerRewarded() const;

    /// The best first; the player stands before all who have as many points as he has.
    std::vector<LeaderboardRecord> LeaderList;
    int64_t CreationTime = 0;
    int64_t LastUpdateTime = 0;
    int64_t LastUpdatePointsTime = 0;
    /// The player's.
    int32_t Points = 0;
    int32_t LastAddedPoints = 0;
    /// Where he was when he last looked; 0 before.
    int32_t LastViewedPlace = 0;

    /// As it is kept on the device and by the server. Throws `JsonError` for anything else.
    Json Write() const;
    static HourlyLeaderboardData Read(const Json& json, const std::string& playerId);

private:
    UniformRandom LuckOf(const std::string& playerId, int slot) const;
    void Rank();
    LeaderboardRecord& PlayerRow();
};

} // namespace Orvanne::Kestrune
