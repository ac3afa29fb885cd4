#pragma once

#include "game/ui/meta/StatisticsRecord.h"

namespace Orvanne::Kestrune {

class PlayerData;

/// A player's places in the world and in his country.
struct RankingStatRecord
{
    std::string LocKey;
    std::string FlagRanking;
    std::string GlobalRanking;
};

/// The lines of a player's statistics. What isn't known yet is a dash.
class StatisticRecordsHelper
{
public:
    explicit StatisticRecordsHelper(const PlayerData& player) : _player(player) {}

    /// Rating, matches won, level, last league.
    std::vector<SoloStatRecord> CreatePlayerStatisticsRecords() const;
    // Now, last season, best.
    std::vector<SoloStatRecord> CreatePlayerRatingRecords() const;
    std::vector<SoloStatRecord> CreatePlayerLeaguesRecords() const;
    std::vector<RankingStatRecord> CreatePlayerRankingRecords() const;
    /// How he plays.
    std::vector<SoloStatRecord> CreateMatchStatsRecords() const;
    /// He was in a ranking at some time.
    bool HasAnyRanking() const;

private:
    const PlayerData& _player;
};

} // namespace Orvanne::Kestrune
