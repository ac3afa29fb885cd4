#pragma once

#include "engine/runtime/Task.h"
#include "game/data/tables/RewardData.h"

#include <memory>

namespace Orvanne::Kestrune {

class Achievement;

namespace Commands {

// What the player claims. The server draws the reward; it is in the profile when the task ends.

/// Of the last hour's table.
Task<RewardData> ClaimHourlyLeaderboardReward(int place);
/// `level`: from 1.
Task<RewardData> CollectRatingReward(int level);
/// Pays for missing steps with season points. Throws `NotEnoughSeasonPointsException`, or `SeasonExpiredException` when
/// another season has begun.
Task<RewardData> CollectSeasonLevelReward(int level, bool useSeasonPass);

bool IsDailyRewardAvailable();
/// The fixed one of the calendar: it is there at once.
Task<> CollectDailyReward();

/// Of a complete one.
Task<> ClaimAchievementReward(std::shared_ptr<const Achievement> achievement);

/// The season's time is up: the server sends its result.
Task<> CompleteExpiredSeason();

} // namespace Commands
} // namespace Orvanne::Kestrune
