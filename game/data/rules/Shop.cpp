/*
 * Decides what a player can buy outside the daily offers and delivers it. Purchases with in-game
 * currency call Pay, which throws when the money is short, and only then change the profile. For
 * products that cost real money, the queries tell whether one is on sale, sold out or useless to
 * the player. GrantProduct asks none of them and books the contents, so its caller has to decide
 * first. The player's own offer for a product, where there is one, can change both the answers and
 * the contents.
 */
#include "game/data/rules/Shop.h"

#include "engine/math/Random.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Wallet.h"
#include "game/data/rules/WantedCards.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// Null when the player has no offer for the product; the callers here check for that.
const SpecialOfferInfo* FindOffer(const PlayerData& player, const ProductInfo& product)
{
    const auto& offers = player.Offers.InAppProductOffers();
    auto found = offers.find(product.Id);
    return found == offers.end() ? nullptr : &found->second;
}

/// Of one skill: what the offer said, or one that he can use.
RewardData OpenSkillPack(const PlayerData& player, const ProductInfo& product, const SpecialOfferInfo* offer,
                         const GameData& data, UniformRandom& random)
{
    // An offer that already names its reward is kept to, without another draw.
    if (offer && offer->DynamicReward) {
        return *offer->DynamicReward;
    }
    RewardData pack;
    auto wanted = WantedSkills(player, data);
    // The pack stays empty when the product packs no skill cards or no skill is wanted.
    if (product.PackedSkillCards > 0 && !wanted.empty()) {
        pack.SkillCards = {{wanted[static_cast<size_t>(random.Range(0, static_cast<int>(wanted.size())))].Card,
                            product.PackedSkillCards}};
    }
    return pack;
}

} // namespace

int GetBoostDiscount(int count)
{
    // Only exact sizes count: 55 gives 10, 54 gives -1. The first package saves 0, so "none" needs
    // a value of its own.
    static constexpr std::pair<int, int> packages[] = {{10, 0}, {55, 10}, {120, 20}};
    for (auto [cards, discount] : packages) {
        if (cards == count) {
            return discount;
        }
    }
    return -1;
}

void PurchaseBoosts(PlayerData& player, const std::shared_ptr<const BoostInfo>& boost, int count, const GameData& data,
                    int64_t now)
{
    int discount = GetBoostDiscount(count);
    if (discount < 0) {
        throw std::invalid_argument("There is no package with so many boosts");
    }
    // Pays first: when this throws, no boosts are added.
    Pay(player, boost->GetPurchasePrice(count, discount), data, now);
    AddBoostCards(player, boost, count, true);
}

bool ConsumeBoost(PlayerData& player, BoostInstance& boost)
{
    if (boost.Count < 1) {
        return false;
    }
    // The displayed count is set to the real one, even if it was behind before.
    boost.DisplayedCount = --boost.Count;
    auto& chosen = player.PlayerCharacterParams.Boost;
    // Compares the object, not its kind; a used-up boost does not stay chosen.
    if (boost.Count == 0 && chosen.get() == &boost) {
        chosen.reset();
    }
    return true;
}

void HireCoach(PlayerData& player, const CoachInfo& coach, const GameData& data, int64_t now)
{
    if (!IsCoachHired(player, coach)) {
        Pay(player, coach.HireCost, data, now);
        player.Inventory.AddHiredCoach(coach.Id);
    }
}

void PurchaseSeasonLevel(PlayerData& player, const GameData& data, int64_t now)
{
    if (player.Season.IsMaxLevelReached()) {
        throw std::invalid_argument("The season road has no more steps");
    }
    Pay(player, data.PurchaseLevelPrice, data, now);
    // The level goes up without taking season points, so TakeSeasonReward will not charge for this
    // step later.
    ++player.Season.Level;
    UpdateAvailableSeasonLevel(player);
}

bool IsProductOnSale(const PlayerData& player, const ProductInfo& product, const GameData& data, int64_t now)
{
    if (product.Category == ProductCategory::SpecialOffer) {
        const SpecialOfferInfo* offer = FindOffer(player, product);
        return product.IsActive && offer && now < offer->ExpirationTimestamp;
    }
    // The promoted pass depends on the player's promotion alone; its IsActive is not asked.
    bool isPromoted = data.PromotedSeasonPassProduct && product.Id == data.PromotedSeasonPassProduct->Id;
    return isPromoted ? HasSeasonPromotion(player, now) : product.IsActive;
}

bool WasProductOnSale(const PlayerData& player, const ProductInfo& product, const GameData& data)
{
    // At time 0 no later expiry has passed, so an offer that has run out still counts as long as
    // its entry exists and the product is active.
    return IsProductOnSale(player, product, data, 0);
}

std::shared_ptr<const ProductInfo> GetSeasonPass(const PlayerData& player, const GameData& data, int64_t now)
{
    bool isPromoted = data.PromotedSeasonPassProduct && HasSeasonPromotion(player, now);
    return isPromoted ? data.PromotedSeasonPassProduct : data.DefaultSeasonPassProduct;
}

bool IsProductSoldOut(const PlayerData& player, const ProductInfo& product, int64_t now)
{
    const SpecialOfferInfo* offer = FindOffer(player, product);
    return IsProductOwned(player, product, now) || !IsSpecialOfferProductActual(player, product) ||
           (offer && offer->IsAccepted());
}

bool IsProductExcluded(const PlayerData& player, const ProductInfo& product)
{
    if (product.Category != ProductCategory::Consumable && product.Category != ProductCategory::SpecialOffer &&
        product.Category != ProductCategory::SkillPoints) {
        return false;
    }
    const SpecialOfferInfo* offer = FindOffer(player, product);
    RewardData inside = product.Aggregate(offer && offer->DynamicReward ? &*offer->DynamicReward : nullptr);
    // A pack of 50 is too large with 25 usable cards or fewer, and fits from 26 on.
    bool isTooLarge =
        product.PackedSkillCards > 0 && product.PackedSkillCards >= player.Skills.AvailableSkillsToGet * 2;
    // One complete card is enough to rule the product out. An item without a card in the inventory
    // does not.
    return isTooLarge ||
           std::any_of(inside.SkillCards.begin(), inside.SkillCards.end(),
                       [&](const SkillCards& stack) { return player.Skills.GetCard(stack.Card->Type).IsComplete(); }) ||
           std::any_of(inside.EquipmentCards.begin(), inside.EquipmentCards.end(), [&](const EquipmentCards& stack) {
               auto item = player.Inventory.FindCard(stack.Card->Id);
               return item && item->IsComplete();
           });
}

RewardData GrantProduct(PlayerData& player, const ProductInfo& product, const GameData& data, int64_t now,
                        UniformRandom& random)
{
    const SpecialOfferInfo* offer = FindOffer(player, product);
    RewardData pack = OpenSkillPack(player, product, offer, data, random);
    RewardData reward = product.Aggregate(&pack);
    // A purchase less than OfferGrace after the end still gets the discount. Amounts other than 0
    // replace the product's own rather than adding to them.
    if (const IAPDiscountInfo* discount = GetDiscount(player, product);
        discount && now - OfferGrace < discount->ExpirationTime) {
        reward.Coins = discount->GoldCoins != 0 ? discount->GoldCoins : reward.Coins;
        reward.PremiumCoins = discount->PremiumCoins != 0 ? discount->PremiumCoins : reward.PremiumCoins;
    }
    AcceptReward(player, reward);
    PlayerCurrency& wallet = player.Currency;
    wallet.Energy += product.Energy;
    if (product.PremiumStatusDuration != 0) {
        AddPremiumMembership(player, now, product.PremiumStatusDurationMs());
        wallet.PremiumStatusId = product.Id;
    }
    if (product.UnlimitedGameplayDuration != 0) {
        AddUnlimitedGameplay(player, now, product.UnlimitedGameplayDurationMs());
    }
    // Keeps what an earlier product gave when this one does not include it.
    wallet.AllTournaments |= product.AllTournaments;
    if (product.TournamentMonth) {
        wallet.TournamentMonthSubscriptionStartData = now + player.Client.TimeShift;
    }
    if (product.SeasonPass) {
        // Stores the season's number, which lets StartSeason drop the pass once a later season
        // begins.
        wallet.SeasonPass = player.Season.Id;
    }
    if (offer) {
        SpecialOfferInfo& bought = player.Offers.GetInAppProductOffer(product.Id);
        // Counted before IsAccepted is asked, so the purchase that uses up the offer also sets its
        // closing time.
        ++bought.PurchaseCount;
        if (bought.IsAccepted()) {
            bought.CloseTime = now;
        }
    }
    return reward;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
