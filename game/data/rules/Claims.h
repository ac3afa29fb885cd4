#pragma once

#include "game/data/tables/RewardData.h"

#include <cstdint>
#include <string_view>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

// What a player gets for something that he did outside of matches. Those that are refused throw
// `std::invalid_argument`.
namespace PlayerDataUtility {

// For an advert that he has watched.

/// One ball more, also above the most that come back by themselves.
void AddEnergy(PlayerData& player, int64_t now);

enum class AdRewardKind
{
    Coins = 1,
    Cards = 2
};
/// So many pay in the shop each day, coins and cards together: who wants more plays, that always brings more.
constexpr int PaidAdverts = 10;
int CountPaidAdvertsLeft(const PlayerData& player, int64_t now);
/// One more has paid.
void CountShopAdvert(PlayerData& player, int64_t now);
RewardData ClaimAdReward(PlayerData& player, AdRewardKind kind, const GameData& data, int64_t now,
                         UniformRandom& random);
/// Once more what the last match gave, but for the season points.
RewardData DoubleLastReward(PlayerData& player, const RewardData& last);

/// For a look at one of the game's pages: "FB_LR", "TW_LR", "INST_LR", "YT_LR". Once each.
RewardData ClaimLinkReward(PlayerData& player, std::string_view link);
/// For the first link to Facebook. False when he has had it.
bool ClaimFacebookLink(PlayerData& player);
/// Of the last hour's table.
RewardData ClaimHourlyReward(PlayerData& player, int place, const GameData& data, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
