/*
 * Turns daily offers and store products into ShopItems, ready to be drawn, and sorts them onto the
 * shelves of the shop. ShopShelves::Of decides what this player may see and calls ShopItem::Of for
 * the rest. AmountIn is shared by the cards and by PackFor, so a pack is judged by the same
 * discounted amount that its card shows. End times are in milliseconds, with 0 for no end.
 */
#include "game/ui/shop/ShopItem.h"

#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "services/IAdsService.h"
#include "services/IStoreService.h"

namespace Orvanne::Kestrune {

namespace {

/// What is no card and no money: time, and doors that open.
RewardPart PictureOf(const ProductInfo& product)
{
    // The first match wins, so a product with premium status and unlimited play gets the crown.
    // Durations are compared with 0 and not for being positive, as a negative one means without
    // end.
    const char* icon = product.PremiumStatusDuration != 0       ? "crown"
                       : product.UnlimitedGameplayDuration != 0 ? "energy"
                       : product.SeasonPass                     ? "season-point"
                       : product.PackedSkillCards > 0           ? "cards"
                                                                : "trophy-gold";
    return {.name = product.LocalizedName(), .count = product.PackedSkillCards, .icon = icon};
}

/// An offer of cards and coins may bring time as well.
void AddTime(std::vector<RewardPart>& parts, const ProductInfo& product)
{
    if (product.PremiumStatusDuration != 0) {
        parts.push_back({.name = LocalizationManager::Text("offer.premium.title"), .paint = "rare", .icon = "crown"});
    }
    if (product.UnlimitedGameplayDuration != 0) {
        parts.push_back(
            {.name = LocalizationManager::Text("offer.unlimited.title"), .paint = "skill", .icon = "energy"});
    }
}

std::string DurationOf(const ProductInfo& product)
{
    constexpr int week = 7;
    // Premium status goes first if both are set. Then 0 gives no text, -1 the text for endless, 14
    // a time span as it is a multiple of seven, and 10 a plain count of days.
    int days = product.PremiumStatusDuration != 0 ? product.PremiumStatusDuration : product.UnlimitedGameplayDuration;
    return days == 0          ? ""
           : days < 0         ? LocalizationManager::Text("shop.lobby.infinite")
           : days % week == 0 ? LocalizationManager::TimeSpan(days * TimeUtility::DayLength)
                              : Format("{0} {1}", days, LocalizationManager::Count("days", days));
}

/// Of the price's money, with what the player gets on top.
int AmountIn(const ProductInfo& product, CurrencyType currency, const PlayerData& player)
{
    // The discount's amount replaces the product's, it isn't added: 500 with a discount of 700
    // gives 700. A 0 in the discount keeps the usual amount. Whatever isn't premium coins is read
    // as gold.
    const IAPDiscountInfo* more = PlayerDataUtility::GetDiscount(player, product);
    if (currency == CurrencyType::PremiumCoins) {
        return more && more->PremiumCoins != 0 ? more->PremiumCoins : product.PremiumCoins;
    }
    return more && more->GoldCoins != 0 ? more->GoldCoins : product.GoldCoins;
}

} // namespace

ShopItem ShopItem::Of(const DailyOfferInstance& offer, const PlayerData& player, const GameData& data)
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
    // An advert pays by the league.
    item.Part = offer.IsWatchAd
                    ? RewardPart::MainOf(data.AdsRewardsCardsData.GetRewardForRank(player.LeagueLevel), player)
                    : RewardPart::MainOf(reward);
    // The level-ups are counted in the list, so the main part is read back from it afterwards;
    // otherwise the card would show the part without them.
    item.Parts = {item.Part};
    RewardPart::CountLevelUps(item.Parts, player, false);
    item.Part = item.Parts.front();
    item.Name = item.Part.name;
    item.About = item.Part.about;
    item.Price = offer.Price;
    item.IsWatchAd = offer.IsWatchAd;
    // An advert also counts as sold when the player has no paid ones left, even if the offer
    // itself is still available.
    item.IsSold = offer.AvailableCount < 1 ||
                  (offer.IsWatchAd && PlayerDataUtility::CountPaidAdvertsLeft(player, PlayerController::Now()) == 0);
    return item;
}

ShopItem ShopItem::Of(std::shared_ptr<const ProductInfo> product, const PlayerData& player)
{
    ShopItem item;
    item.Id = product->Id;
    int coins = AmountIn(*product, CurrencyType::Coins, player);
    int gems = AmountIn(*product, CurrencyType::PremiumCoins, player);
    const auto& offers = player.Offers.InAppProductOffers();
    auto offer = offers.find(product->Id);
    // If the player's own offer has a reward picked for him, it goes into the sum; otherwise the
    // product stands alone.
    bool isPicked = offer != offers.end() && offer->second.DynamicReward;
    RewardData reward = product->Aggregate(isPicked ? &*offer->second.DynamicReward : nullptr);
    // Set after the sum and before the parts are made, so that the parts show the coins with the
    // discount.
    reward.Coins = coins;
    reward.PremiumCoins = gems;
    item.Parts = RewardPart::AllOf(reward);
    RewardPart::CountLevelUps(item.Parts, player, false);
    item.IsLasting =
        product->Category != ProductCategory::Consumable && product->Category != ProductCategory::SpecialOffer;
    // Lasting goods, and products without cards or money, get an icon in place of a reward.
    bool isPictured = item.IsLasting || item.Parts.empty();
    item.Part = isPictured ? PictureOf(*product) : RewardPart::MainOf(reward);
    item.Part.paint = std::vector{product->GradientTop, product->GradientBottom};
    // The picture is put in front with its paint already set. It stands for the time itself, so
    // AddTime is needed only where a real reward is the main part.
    if (isPictured) {
        item.Parts.insert(item.Parts.begin(), item.Part);
    } else {
        AddTime(item.Parts, *product);
    }
    item.Name = product->LocalizedName();
    item.About = product->LocalizedDescription();
    item.Advantage = product->Discount > 0 ? product->Discount : product->SpecialAdvantage;
    item.IsNew = PlayerDataUtility::IsMarkedAsNew(player, *product);
    if (const IAPDiscountInfo* more = PlayerDataUtility::GetDiscount(player, *product)) {
        // Gems are compared if the product has them, else gold. From 500 to 700 the advantage is
        // 200 * 100 / 500 = 40; the division drops fractions, so 300 to 400 gives 33. Without a
        // gain, the advantage from above stays.
        int before = product->PremiumCoins > 0 ? product->PremiumCoins : product->GoldCoins;
        int now = product->PremiumCoins > 0 ? gems : coins;
        if (before > 0 && now > before) {
            item.Advantage = (now - before) * 100 / before;
            item.OldAmount = before;
            item.EndTime = more->ExpirationTime;
        }
    }
    item.Duration = DurationOf(*product);
    item.OwnedUntil = product->PremiumStatusDuration != 0       ? player.Currency.PremiumStatusExpirationTime
                      : product->UnlimitedGameplayDuration != 0 ? player.Currency.UnlimitedGameplayEndTime
                                                                : 0;
    if (const IAPPriceInfo* special = PlayerDataUtility::GetProductPrice(player, *product)) {
        item.Price = special->ToPrice();
        item.EndTime = special->ExpirationTime;
    }
    item.Dollars = product->Dollars;
    // With a special price, the product's own store price is the old one. Otherwise it is that of
    // the base product, if there is one and it costs more.
    const ProductInfo* usual = item.Price ? product.get() : product->BaseProduct.get();
    if (usual && (item.Price || usual->Dollars > product->Dollars)) {
        item.OldPrice = IStoreService::Current().PriceText(usual->Id, usual->Dollars);
    }
    // The last end time set wins: the discount's, then the special price's, then this offer's. The
    // season is asked only if none of them gave one.
    if (offer != offers.end()) {
        item.EndTime = offer->second.ExpirationTimestamp;
    }
    if (product->SeasonPass && item.EndTime == 0) {
        const auto& promotion = player.Offers.SeasonPromotionOffer;
        // ShopCard measures the end against PlayerController::Now, so the season's end has the
        // time shift taken off first.
        item.EndTime = product->BaseProduct && promotion ? promotion->ExpirationTime
                                                         : player.Season.EndTime - player.Client.TimeShift;
    }
    // Moved only now, since everything above still reads the product.
    item.Product = std::move(product);
    return item;
}

std::string ShopItem::PriceText() const
{
    return IsWatchAd  ? LocalizationManager::Text("dailyoffer.watchad")
           : IsFree() ? LocalizationManager::Text("dailyoffer.free")
           : Price    ? LocalizationManager::Number(Price->Value)
                      : IStoreService::Current().PriceText(Id, Dollars);
}

const char* ShopItem::PriceIcon() const
{
    // Empty for free items and for prices in real money, where the text says enough.
    return IsWatchAd                                       ? "advert"
           : !Price || IsFree()                            ? ""
           : Price->Currency == CurrencyType::PremiumCoins ? "premium"
                                                           : "coin";
}

std::string ShopItem::AdvantageText() const
{
    return Product && Product->Discount > 0 ? Format("−{0}%", Advantage)
                                            : LocalizationManager::Format("shop.advantage.format", Advantage);
}

ShopShelves ShopShelves::Of(const PlayerData& player, const GameData& data, int64_t now)
{
    ShopShelves shelves;
    if (now < player.Offers.DailyOffersExpirationTime) {
        for (const DailyOfferInstance& offer : player.Offers.DailyOffers) {
            // An advert offer is left out as long as no video is ready to be played.
            if (!offer.IsWatchAd || IAdsService::Current().IsRewardedVideoAvailable()) {
                shelves.Daily.push_back(ShopItem::Of(offer, player, data));
            }
        }
    }
    auto seasonPass = PlayerDataUtility::GetSeasonPass(player, data, now);
    for (const auto& product : data.Products) {
        // Compares pointers, so the pass has to be the very object from the product table. If
        // there is no pass, all pass products are skipped.
        if (product->SeasonPass && product != seasonPass) {
            continue; // one price is enough
        }
        // A special price puts a product on the shelf even when it isn't on sale for him
        // otherwise.
        bool isForHim = PlayerDataUtility::IsProductOnSale(player, *product, data, now) ||
                        PlayerDataUtility::GetProductPrice(player, *product);
        if (product->IsHidden || !isForHim || !Purchases::IsForSale(*product) ||
            PlayerDataUtility::IsProductExcluded(player, *product)) {
            continue;
        }
        auto& shelf = product->Category == ProductCategory::Consumable     ? shelves.Coins
                      : product->Category == ProductCategory::SpecialOffer ? shelves.Offers
                                                                           : shelves.Items;
        shelf.push_back(ShopItem::Of(product, player));
    }
    return shelves;
}

// Tells when the shelves next change; daily offers aren't counted. With a grace of 200 and now
// 1000, ends at 700, 900 and 1500 become 900, 1100 and 1700, and 1100 is returned. If nothing is
// left to end, it returns the greatest int64_t.
int64_t ShopShelves::NextEnd(int64_t now) const
{
    int64_t next = std::numeric_limits<int64_t>::max();
    for (const auto* shelf : {&Coins, &Items, &Offers}) {
        for (const ShopItem& item : *shelf) {
            int64_t end = item.EndTime + PlayerDataUtility::OfferGrace;
            next = item.EndTime != 0 && end > now ? std::min(next, end) : next;
        }
    }
    return next;
}

std::shared_ptr<const ProductInfo> ShopShelves::PackFor(const Price& price, const PlayerData& player,
                                                        const GameData& data)
{
    // AmountIn would take another currency for gold, so it is turned away here.
    if (price.Currency != CurrencyType::Coins && price.Currency != CurrencyType::PremiumCoins) {
        return nullptr;
    }
    int balance = price.Currency == CurrencyType::Coins ? player.Currency.GoldCoins : player.Currency.PremiumCoins;
    // At least 1, even if the balance is enough, so that products with an amount of 0 can never be
    // chosen.
    int missing = std::max(price.Value - balance, 1);
    bool isSold = IStoreService::Current().IsAvailable();
    std::shared_ptr<const ProductInfo> best;
    int bestAmount = 0;
    // Looks for the smallest pack that covers what is missing, or else the biggest. For a price of
    // 1200 and a balance of 500, 700 are missing: of packs with 300, 1000 and 800, each in turn
    // becomes the best, and 800 remains. Equal amounts keep the earlier pack, and without a store
    // all amounts are 0 and the result is null.
    for (const auto& product : data.Products) {
        int amount =
            isSold && product->Category == ProductCategory::Consumable ? AmountIn(*product, price.Currency, player) : 0;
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
