#pragma once

#include "game/data/tables/RewardData.h"
#include "game/data/tables/RewardSet.h"

#include <optional>

namespace Orvanne::Kestrune {

class GameData;
class PlayerSeason;
class SeasonInfo;

/// One step of the season road. What is claimed holds what it brought.
struct SeasonLevel
{
    /// From 1.
    int32_t Level = 0;
    /// Unix milliseconds.
    int64_t UnlockTime = 0;
    RewardSet StandardRewardSet;
    RewardSet SeasonPassRewardSet;
    std::optional<RewardData> StandardReward;
    std::optional<RewardData> SeasonPassReward;

    bool IsStandardRewardClaimed() const { return StandardReward.has_value(); }
    bool IsSeasonPassRewardClaimed() const { return SeasonPassReward.has_value(); }
    bool IsUnlocked(const PlayerSeason& season, int seasonPoints) const;
};

/// One step of the rating road.
struct RatingLevel
{
    /// From 1.
    int32_t Level = 0;
    int32_t Rating = 0;
    bool IsUnlocked = false;
    /// The entry that opens the global ranking, which is its reward.
    bool IsRatingReward = false;
    RewardSet RatingReward;
    std::optional<RewardData> ActualReward;

    bool IsRewardClaimed() const { return ActualReward.has_value(); }
};

/// How far a player is on both roads of a season.
class PlayerSeason
{
public:
    using Rewards = std::vector<std::optional<RewardData>>;

    int32_t Id = 0;
    /// Of this season.
    int32_t MaxRating = 0;
    /// Steps of the season road that are paid.
    int32_t Level = 0;
    /// With what the season points pay for; the second one counts beyond the road, for the bonus bank.
    int32_t AvailableLevel = 0;
    int32_t AvailableLevelWithBonusBank = 0;
    /// Steps of the rating road that are unlocked.
    int32_t RatingLevel = 0;
    /// Id of the `SeasonInfo`.
    std::string SeasonType;
    // What was claimed, by step.
    Rewards StandardRewards;
    Rewards SeasonPassRewards;
    Rewards RatingRewards;
    // Unix milliseconds.
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    int32_t LeagueLevel = 1;

    /// None when this version of the game doesn't know the season.
    std::shared_ptr<const SeasonInfo> ActiveSeason;
    std::vector<SeasonLevel> Levels;
    std::vector<Kestrune::RatingLevel> RatingLevels;

    int MaxLevel() const { return static_cast<int>(Levels.size()); }
    bool IsMaxLevelReached() const { return Level >= MaxLevel(); }

    /// Lays out both roads anew from what is stored. An unknown season leaves them as they are.
    void BuildRoads(const GameData& data, int seasonPoints);
    void UpdateAvailableLevel(int seasonPoints);

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
