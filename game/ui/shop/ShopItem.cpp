#include "game/ui/shop/ShopItem.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

namespace Rules = PlayerDataUtility;

namespace {

/// What is no card and no money: time, and doors that open.
RewardPart PictureOf(const ProductInfo& product)
{
    const char* icon = product.PremiumStatusDuration != 0     ? "crown"
                       : product.UnlimitedGameplayDuration != 0 ? "energy"
                       : product.SeasonPass                     ? "season-point"
                       : product.PackedSkillCards > 0           ? "cards"
                                                                : "trophy-gold";
    const char* paint = product.SeasonPass || product.PremiumStatusDuration != 0 ? "rare" : "skill";
    return {.name = product.LocalizedName(), .count = product.PackedSkillCards, .paint = paint, .icon = icon};
}

/// Of the price's money, with what the player gets on top.
int AmountIn(const ProductInfo& product, CurrencyType currency, const PlayerData& player)
{
    const IAPDiscountInfo* more = Rules::GetDiscount(player, product);
    if (currency == CurrencyType::PremiumCoins) {
        return more && more->PremiumCoins != 0 ? more->PremiumCoins : product.PremiumCoins;
    }
    return more && more->GoldCoins != 0 ? more->GoldCoins : product.GoldCoins;
}

} // namespace

ShopItem ShopItem::Of(const DailyOfferInstance& offer)
{
    RewardData reward{.Coins = offer.Coins, .PremiumCoins = offer.PremiumCoins};
    if (offer.Equipment) {
        reward.EquipmentCards.push_back({offer.Equipment, offer.CardsCount});
    }
    if (offer.Skill) {
        reward.SkillCards.push_back({offer.Skill, offer.CardsCount});
    }
    if (offer.Boost) {
        reward.BoostCards.push_back({offer.Boost, offer.CardsCount});
    }
    ShopItem item;
    item.Id = offer.Id;
    item.Part = RewardPart::MainOf(reward);
    item.Name = item.Part.name;
    item.Price = offer.Price;
    item.IsWatchAd = offer.IsWatchAd;
    item.IsSold = offer.AvailableCount < 1;
    return item;
}

ShopItem ShopItem::Of(std::shared_ptr<const ProductInfo> product, const PlayerData& player)
{
    ShopItem item;
    item.Id = product->Id;
    int coins = AmountIn(*product, CurrencyType::Coins, player);
    int gems = AmountIn(*product, CurrencyType::PremiumCoins, player);
    RewardData reward = product->Aggregate();
    reward.Coins = coins;
    reward.PremiumCoins = gems;
    bool isPlain = reward.EquipmentCards.empty() && reward.SkillCards.empty() && coins == 0 && gems == 0;
    item.Part = isPlain ? PictureOf(*product) : RewardPart::MainOf(reward);
    item.Name = product->LocalizedName();
    item.Advantage = product->Discount > 0 ? product->Discount : product->SpecialAdvantage;
    item.IsNew = Rules::IsMarkedAsNew(player, *product);
    if (const IAPPriceInfo* special = Rules::GetProductPrice(player, *product)) {
        item.Price = special->ToPrice();
        item.EndTime = special->ExpirationTime;
    }
    item.Dollars = product->Dollars;
    const auto& offers = player.Offers.InAppProductOffers();
    if (auto offer = offers.find(product->Id); offer != offers.end()) {
        item.EndTime = offer->second.ExpirationTimestamp;
    }
    item.Product = std::move(product);
    return item;
}

ShopShelves ShopShelves::Of(const PlayerData& player, const GameData& data, int64_t now)
{
    ShopShelves shelves;
    if (now < player.Offers.DailyOffersExpirationTime) {
        for (const DailyOfferInstance& offer : player.Offers.DailyOffers) {
            shelves.Daily.push_back(ShopItem::Of(offer));
        }
    }
    for (const auto& product : data.Products) {
        bool isForHim = Rules::IsProductOnSale(player, *product, data, now) || Rules::GetProductPrice(player, *product);
        if (product->IsHidden || !isForHim || Rules::IsProductSoldOut(player, *product, now) ||
            Rules::IsProductExcluded(player, *product)) {
            continue;
        }
        auto& shelf = product->Category == ProductCategory::Consumable     ? shelves.Coins
                      : product->Category == ProductCategory::SpecialOffer ? shelves.Offers
                                                                           : shelves.Items;
        shelf.push_back(ShopItem::Of(product, player));
    }
    return shelves;
}

std::shared_ptr<const ProductInfo> ShopShelves::PackFor(const Price& price, const PlayerData& player, const GameData& data)
{
    if (price.Currency != CurrencyType::Coins && price.Currency != CurrencyType::PremiumCoins) {
        return nullptr;
    }
    int balance = price.Currency == CurrencyType::Coins ? player.Currency.GoldCoins : player.Currency.PremiumCoins;
    int missing = std::max(price.Value - balance, 1);
    std::shared_ptr<const ProductInfo> best;
    int bestAmount = 0;
    for (const auto& product : data.Products) {
        int amount = product->Category == ProductCategory::Consumable ? AmountIn(*product, price.Currency, player) : 0;
        // Until one is enough, more is better; from then on, less is.
        bool isBetter = bestAmount < missing ? amount > bestAmount : amount >= missing && amount < bestAmount;
        if (isBetter) {
            best = product;
            bestAmount = amount;
        }
    }
    return best;
}

} // namespace Orvanne::Kestrune
