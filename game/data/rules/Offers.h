#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;
class ProductInfo;
struct IAPDiscountInfo;
struct IAPPriceInfo;
struct OfferWallReward;

// What the server offers a player beside the fixed shop.
namespace PlayerDataUtility {

/// Who looks at an offer when it ends can still take it for so long.
constexpr int64_t OfferGrace = 10 * 60'000;

// None when there is none. Good until the next change of the offers.
const IAPDiscountInfo* GetDiscount(const PlayerData& player, const ProductInfo& product);
const IAPPriceInfo* GetProductPrice(const PlayerData& player, const ProductInfo& product);
// The new one takes the place of the last one for the product, and is marked as new. Nothing happens when the player
// has no use for the product.
void RegisterDiscount(PlayerData& player, const IAPDiscountInfo& discount, const GameData& data, int64_t now);
void RegisterIAPPrice(PlayerData& player, const IAPPriceInfo& price, const GameData& data, int64_t now);
/// Special prices too: those that are over, or whose product the player has no use for.
void RemoveIrrelevantDiscounts(PlayerData& player, const GameData& data, int64_t now);

/// Another one would bring the player nothing.
bool IsProductOwned(const PlayerData& player, const ProductInfo& product, int64_t now);
/// Not when it is a membership for ever and the player has one.
bool IsSpecialOfferProductActual(const PlayerData& player, const ProductInfo& product);

/// Waits in the profile until it is accepted.
void RegisterOfferWallReward(PlayerData& player, const OfferWallReward& reward);
void AcceptOfferWallReward(PlayerData& player, const OfferWallReward& reward);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
