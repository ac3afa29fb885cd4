#pragma once

#include "game/data/tables/RewardData.h"

#include <cstdint>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;
struct RatingLevel;
struct SeasonLevel;

struct SeasonOutcome
{
    int SeasonRating = 0;
    /// With which the next season starts.
    int NewRating = 0;
    int SeasonLevel = 0;
    int BonusBankLevel = 0;
    RewardData BonusBankReward;
};

// Seasons follow each other without a gap, one kind after the other. Each has its road of rewards; the rating road
// starts again where the new rating lies. `now` is the server's time with the player's time shift, but where what is
// left is asked for.
namespace PlayerDataUtility {

/// The one that runs now, from its first step on.
void StartSeason(PlayerData& player, const GameData& data, int64_t now);
/// The same, for who is in one that is still to come. He keeps what he has reached in that one.
void ReturnToSeason(PlayerData& player, const GameData& data, int64_t now);
/// When its time is up. The next one has started then.
SeasonOutcome FinishSeason(PlayerData& player, const GameData& data, int64_t now);

/// Beyond the end of the road, once all of it is collected: the season's end pays them to holders of the pass.
int CountBonusBankLevels(const PlayerData& player);
/// How long the season still goes on.
int64_t GetEndSeasonTime(const PlayerData& player, int64_t now);

/// Whenever season points or the season change.
void UpdateAvailableSeasonLevel(PlayerData& player);
/// Step by step, and each in its time; holders of the season pass don't have to wait.
bool CanCollectSeasonReward(const PlayerData& player, const SeasonLevel& level, bool useSeasonPass, int64_t now);
/// Pays for the step with season points first, if that is still to be done.
RewardData CollectSeasonReward(PlayerData& player, SeasonLevel& level, bool useSeasonPass, const GameData& data,
                               int64_t now, UniformRandom& random);
RewardData CollectRatingReward(PlayerData& player, RatingLevel& level, const GameData& data, UniformRandom& random);
// The same for the player's game: the server has drawn the reward.
void TakeSeasonReward(PlayerData& player, SeasonLevel& level, bool useSeasonPass, const RewardData& reward);
void TakeRatingReward(PlayerData& player, RatingLevel& level, const RewardData& reward);

/// The season pass is on offer.
bool HasSeasonPromotion(const PlayerData& player, int64_t now);
/// The end of a promotion that starts now.
int64_t PromotionSeasonPromotionExpiration(const PlayerData& player, int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
