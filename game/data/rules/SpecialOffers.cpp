/*
 * Walks the table of plans and deals the player what runs for him at this moment. FindRound turns
 * a plan and the time into a round with an id and an end, and plans whose product is sold out,
 * excluded or of no use to him are dropped. The kind of plan then decides where the round is
 * written in the player. Offers, discounts and prices also go into the result, but only when they
 * differ from what he already holds.
 */
#include "game/data/rules/SpecialOffers.h"

#include "engine/math/Random.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Shop.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/rules/WantedCards.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/SpecialOfferPlan.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

/// One time that a plan holds.
struct Round
{
    std::string Id;
    int64_t End = 0;
};

// Gives milliseconds. The first login is kept in seconds, hence the factor; the season's start is
// taken as it is.
int64_t GetStart(const SpecialOfferPlan& plan, const PlayerData& player)
{
    switch (plan.From) {
    case SpecialOfferPlan::Clock::FirstLogin:
        return player.Statistics.FirstLoginTimestamp * 1000;
    case SpecialOfferPlan::Clock::Season:
        return player.Season.StartTime;
    default:
        return DateTime(2026, 1, 1).Milliseconds();
    }
}

std::optional<Round> FindRound(const SpecialOfferPlan& plan, const PlayerData& player, int64_t now)
{
    int64_t start = GetStart(plan, player) + TimeUtility::DaysToMilliseconds(plan.AfterDays);
    // A time before the start has to leave here, since the division below rounds towards zero and
    // would count it as round 0.
    if (now < start || !plan.Requires.Check(player)) {
        return {};
    }
    int64_t period = TimeUtility::DaysToMilliseconds(plan.EveryDays);
    // With EveryDays 7 and Hours 48, day 15 after the start gives round 15 / 7 = 2, which runs
    // from day 14 to day 16. On day 17 the round is still 2 but has ended, so there is none. A
    // plan without a period has round 0 alone.
    int64_t round = period > 0 ? (now - start) / period : 0;
    int64_t end = start + round * period + plan.Hours * TimeUtility::HourLength;
    return now < end ? std::optional(Round{plan.Id + "." + std::to_string(round), end}) : std::nullopt;
}

std::optional<RewardData> DrawSkillPack(const PlayerData& player, const ProductInfo& product, const GameData& data,
                                        UniformRandom& random)
{
    // One card is drawn from those he wants, and the pack holds PackedSkillCards copies of it.
    // With nothing wanted there is no pack, and no draw from an empty list.
    auto wanted = WantedSkills(player, data);
    if (product.PackedSkillCards == 0 || wanted.empty()) {
        return {};
    }
    RewardData pack;
    const auto& chosen = wanted[static_cast<size_t>(random.Range(0, static_cast<int>(wanted.size())))];
    pack.SkillCards = {{chosen.Card, product.PackedSkillCards}};
    return pack;
}

void DealOffer(NewOffers& dealt, PlayerData& player, const SpecialOfferPlan& plan, const Round& round,
               const GameData& data, UniformRandom& random)
{
    SpecialOfferInfo& offer = player.Offers.GetInAppProductOffer(plan.Product->Id);
    // Within one round the stored end equals round.End, so the limit is not filled up again and
    // the pack is not drawn anew. Of two plans for one product, the later end wins.
    if (offer.ExpirationTimestamp < round.End) {
        offer.Product = plan.Product;
        offer.ExpirationTimestamp = round.End;
        offer.Limit = plan.Product->Limit;
        offer.IsMarkedAsNew = true;
        offer.DynamicReward = DrawSkillPack(player, *plan.Product, data, random);
        dealt.Offers.push_back(offer);
    }
}

template <class Record, class Register>
void DealRecord(std::vector<Record>& dealt, const Record* known, const Record& fresh, Register add)
{
    // The record carries the round's id and end, so a new round differs from the known one.
    // `known` is not read after `add`, which may change what it points to.
    if (!known || *known != fresh) {
        add(fresh);
        dealt.push_back(fresh);
    }
}

/// Cheap coins help nobody whose cards can't take what he has.
bool HasUse(const PlayerData& player, const ProductInfo& product)
{
    // Only a product that has gold coins and no premium coins depends on whether he is short of
    // coins.
    return product.GoldCoins == 0 || product.PremiumCoins > 0 || IsShortOfCoins(player);
}

} // namespace

NewOffers DealSpecialOffers(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random)
{
    NewOffers dealt;
    for (const SpecialOfferPlan& plan : data.SpecialOffers) {
        std::optional<Round> round = FindRound(plan, player, now);
        // Every plan needs a product, a season pass plan too, because it is dereferenced here
        // before the kind is looked at.
        if (!round || IsProductSoldOut(player, *plan.Product, now) || IsProductExcluded(player, *plan.Product) ||
            !HasUse(player, *plan.Product)) {
            continue;
        }
        const std::string& product = plan.Product->Id;
        switch (plan.Kind) {
        case SpecialOfferPlan::Terms::Offer:
            DealOffer(dealt, player, plan, *round, data, random);
            break;
        case SpecialOfferPlan::Terms::Discount:
            DealRecord(dealt.Discounts, GetDiscount(player, *plan.Product),
                       {product, round->Id, plan.PremiumCoins, plan.Coins, round->End},
                       [&](const IAPDiscountInfo& discount) { RegisterDiscount(player, discount, data, now); });
            break;
        case SpecialOfferPlan::Terms::Price:
            DealRecord(dealt.Prices, GetProductPrice(player, *plan.Product),
                       {product, round->Id, plan.PremiumCoins, plan.Coins, round->End},
                       [&](const IAPPriceInfo& price) { RegisterIAPPrice(player, price, data, now); });
            break;
        case SpecialOfferPlan::Terms::SeasonPass:
            // Written anew on each call while the round runs, and not reported in the result.
            player.Offers.SeasonPromotionOffer = {"season" + std::to_string(player.Season.Id), round->End};
            break;
        }
    }
    return dealt;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
