#pragma once

#include "game/data/tables/RewardData.h"

#include <cstdint>
#include <string_view>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class DailyOfferInstance;
class GameData;
class PlayerData;

// What every day brings: a reward for coming back, and new offers in the shop.
namespace PlayerDataUtility {

/// Begins for everybody at once, in UTC: the server doesn't know where a player is.
int64_t GetNextDay(int64_t now);

/// The calendar from its first day on.
void DealDailyRewards(PlayerData& player, const GameData& data, UniformRandom& random);
bool IsDailyRewardAvailable(const PlayerData& player, int64_t now);
/// The next one waits for tomorrow.
RewardData CollectDailyReward(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random);

/// Until the end of the day.
void DealDailyOffers(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random);
/// Throws `NotEnoughCurrencyException`.
void PurchaseDailyOffer(PlayerData& player, DailyOfferInstance& offer, const GameData& data, int64_t now);
/// One that asks for an advert. False when it is over, or used up.
bool UseAdvertOffer(PlayerData& player, std::string_view id, int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
