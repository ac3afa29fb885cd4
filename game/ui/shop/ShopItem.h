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
    /// In a sentence.
    std::string About;
    /// What its card shows, and all that is in it.
    RewardPart Part;
    std::vector<RewardPart> Parts;
    /// A membership, a pass: its card shows that, and coins and cards come on top.
    bool IsLasting = false;
    /// In percent: more for the money than in the smallest pack, or less money than usual.
    int Advantage = 0;
    bool IsNew = false;
    /// How many coins it brings otherwise, while it brings more; or 0.
    int OldAmount = 0;
    /// None for what costs real money, unless the player has a special price.
    std::optional<Kestrune::Price> Price;
    float Dollars = 0.0f;
    /// What it costs otherwise; empty when it costs what it always does.
    std::string OldPrice;
    bool IsWatchAd = false;
    bool IsSold = false;
    /// By the server's clock; 0 for never.
    int64_t EndTime = 0;
    /// Of what lasts: "2 weeks"; empty for everything else.
    std::string Duration;
    /// He has time left of what this gives more of: until then, by the server's clock. -1 for ever.
    int64_t OwnedUntil = 0;
    /// None for an offer of the day.
    std::shared_ptr<const ProductInfo> Product;

    bool IsFree() const { return Price && Price->IsFree() && !IsWatchAd; }
    /// As the button has it: "120", "$0.99", "Free".
    std::string PriceText() const;
    /// Of its currency, or of the advert; none for real money.
    const char* PriceIcon() const;
    /// "+10%" or "−50%".
    std::string AdvantageText() const;

    static ShopItem Of(const DailyOfferInstance& offer, const PlayerData& player, const GameData& data);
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
    /// When the first of them is over, and what is here no longer true.
    int64_t NextEnd(int64_t now) const;
    /// The smallest pack that pays what is missing; the largest when none does; none for other moneys.
    static std::shared_ptr<const ProductInfo> PackFor(const Price& price, const PlayerData& player,
                                                      const GameData& data);
};

} // namespace Orvanne::Kestrune
