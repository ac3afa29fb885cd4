#pragma once

#include "game/data/tables/RewardData.h"

#include <cstdint>
#include <memory>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class BoostInfo;
class BoostInstance;
class CoachInfo;
class GameData;
class PlayerData;
class ProductInfo;

// What is sold beside the daily offers. Those that take coins throw `NotEnoughCurrencyException`.
namespace PlayerDataUtility {

/// Boosts are sold in packages; the larger, the cheaper. Gives what a package saves, in percent; -1 when there is none
/// with so many cards.
int GetBoostDiscount(int count);
void PurchaseBoosts(PlayerData& player, const std::shared_ptr<const BoostInfo>& boost, int count, const GameData& data,
                    int64_t now);
/// One card less. False when there was none.
bool ConsumeBoost(PlayerData& player, BoostInstance& boost);

/// Once: a hired one costs nothing any more.
void HireCoach(PlayerData& player, const CoachInfo& coach, const GameData& data, int64_t now);
/// The next step of the season road. Throws `std::invalid_argument` at its end.
void PurchaseSeasonLevel(PlayerData& player, const GameData& data, int64_t now);

/// Real money buys it now: it is in the shop, or on offer for this player.
bool IsProductOnSale(const PlayerData& player, const ProductInfo& product, const GameData& data, int64_t now);
/// The same at any time until now.
bool WasProductOnSale(const PlayerData& player, const ProductInfo& product, const GameData& data);
/// The season pass at the price that he pays now.
std::shared_ptr<const ProductInfo> GetSeasonPass(const PlayerData& player, const GameData& data, int64_t now);
/// The player has it for good, or has bought as many as he may.
bool IsProductSoldOut(const PlayerData& player, const ProductInfo& product, int64_t now);
/// Cards in it are worth nothing to him: he has them at their highest level, or can use less than half of a pack.
bool IsProductExcluded(const PlayerData& player, const ProductInfo& product);
/// Everything that is in a product that has been paid for. Gives what was not known before: cards and coins.
RewardData GrantProduct(PlayerData& player, const ProductInfo& product, const GameData& data, int64_t now,
                        UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
