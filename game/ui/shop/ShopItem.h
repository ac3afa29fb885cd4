#pragma once

#include "game/data/tables/Price.h"
#include "game/ui/meta/RewardPart.h"

#include <optional>

namespace Orvanne::Kestrune {

class DailyOfferInstance;
class GameData;
class PlayerData;
class ProductInfo;

/// What a card in the shop says: one of today's offers, or something for real money.
struct ShopItem
{
    /// Of the offer or product.
    std::string Id;
    std::string Name;
    RewardPart Part;
    /// "+10%": more for the money than in the smallest pack.
    int Advantage = 0;
    bool IsNew = false;
    /// None for what costs real money, unless the player has a special price.
    std::optional<Kestrune::Price> Price;
    float Dollars = 0.0f;
    bool IsWatchAd = false;
    bool IsSold = false;
    /// By the server's clock; 0 for never.
    int64_t EndTime = 0;
    /// None for an offer of the day.
    std::shared_ptr<const ProductInfo> Product;

    bool IsFree() const { return Price && Price->IsFree() && !IsWatchAd; }

    static ShopItem Of(const DailyOfferInstance& offer);
    static ShopItem Of(std::shared_ptr<const ProductInfo> product, const PlayerData& player);
};

/// What the shop has for a player now, in its order.
struct ShopShelves
{
    std::vector<ShopItem> Daily;
    std::vector<ShopItem> Coins;
    std::vector<ShopItem> Items;
    std::vector<ShopItem> Offers;

    /// `now`: the server's clock.
    static ShopShelves Of(const PlayerData& player, const GameData& data, int64_t now);
    /// The smallest pack that pays what is missing; the largest when none does; none for other moneys.
    static std::shared_ptr<const ProductInfo> PackFor(const Price& price, const PlayerData& player, const GameData& data);
};

} // namespace Orvanne::Kestrune
