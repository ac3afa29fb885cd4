#pragma once

#include "engine/data/Fields.h"

#include <memory>

namespace Orvanne::Kestrune {

class FlagInfo;
class GameData;

/// A row of a leaderboard.
struct LeaderboardRecord
{
    enum class Promotion
    {
        None,
        Promotion,
        Demotion
    };

    /// Not a person.
    bool IsBot = false;
    std::string PlayerId;
    std::string FacebookId;
    int32_t EloRating = 0;
    std::string Name;
    int32_t Level = 0;
    std::string FlagId;
    /// Chance to win against this player.
    float WinProbability = 0.0f;

    // Counted here.
    int32_t Position = 0;
    std::shared_ptr<const FlagInfo> Flag;
    /// In the hourly table.
    int32_t Points = 0;
    Promotion PromotionStatus = Promotion::None;
    bool IsUser = false;

    // How a simulated player of the hourly table goes on.
    int32_t MatchesToStop = 0;
    int32_t MatchPlayProbability = 0;
    int32_t MatchesToStartFrom = 0;
    int32_t FinalWinrate = 0;
    int32_t TotalMatches = 0;
    int32_t GamesPlayedAgainstUser = 0;

    // Cards that the place in the hourly table brings in a league.
    int SkillReward(int leagueLevel, const GameData& data) const;
    int BoostReward(int leagueLevel, const GameData& data) const;

    static void Describe(Fields& fields);
};

/// The best players, as the server answers.
struct RankingResponse
{
    bool IsMaintenance = false;
    std::vector<LeaderboardRecord> Records;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
