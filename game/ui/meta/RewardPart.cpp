/*
 * Turns rewards into parts that a card can show. The PartOf overloads handle stacks of cards and
 * Money handles coins; AllOf lists what a reward holds, while MainOf picks a single thing from a
 * reward or from a recipe. CountLevelUps is a separate pass that fills in levelUps and isNew from
 * a player's profile, so it has to run before Show copies them to a card.
 */
#include "game/ui/meta/RewardPart.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/tables/CardProgressionInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/RewardData.h"
#include "game/data/tables/RewardSet.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/look/CardView.h"

namespace Orvanne::Kestrune {

namespace {

// Gear leaves paint and icon empty, because Show hands the item itself to the card.
RewardPart PartOf(const EquipmentCards& cards)
{
    return {.name = cards.Card->LocalizedName(), .count = cards.Count, .gear = cards.Card};
}

RewardPart PartOf(const SkillCards& cards)
{
    return {.name = cards.Card->LocalizedName(),
            .count = cards.Count,
            .paint = cards.Card->Progression->CardBackgroundColors,
            .icon = cards.Card->Icon(),
            .skill = cards.Card,
            .about = cards.Card->LocalizedDescription()};
}

RewardPart PartOf(const BoostCards& cards)
{
    return {.name = cards.Card->LocalizedName(),
            .count = cards.Count,
            .paint = "boost",
            .icon = cards.Card->Icon(),
            .about = cards.Card->LocalizedDescription()};
}

// Gives one part, premium first: 25 coins with 2 premium become a count of 2. With neither, it is
// a coin part of 0.
RewardPart Money(int coins, int premiumCoins)
{
    if (premiumCoins > 0) {
        return {.name = LocalizationManager::Text("header.premium"),
                .count = premiumCoins,
                .isMoney = true,
                .paint = "premium",
                .icon = "premium"};
    }
    return {.name = LocalizationManager::Text("header.coins"),
            .count = coins,
            .isMoney = true,
            .paint = "legendary",
            .icon = "coin"};
}

/// Nobody knows yet which ones.
RewardPart AnyCards(const char* nameKey, CardPaint paint, int count)
{
    return {.name = LocalizationManager::Text(nameKey), .count = count, .paint = std::move(paint), .icon = "cards"};
}

// The type of the stack selects the PartOf overload, so a new kind of card needs an overload of
// its own.
template <class Stack>
void AddAll(std::vector<RewardPart>& parts, const std::vector<Stack>& stacks)
{
    for (const Stack& stack : stacks) {
        parts.push_back(PartOf(stack));
    }
}

} // namespace

std::vector<RewardPart> RewardPart::AllOf(const RewardData& reward)
{
    std::vector<RewardPart> parts;
    AddAll(parts, reward.SkillCards);
    AddAll(parts, reward.BoostCards);
    AddAll(parts, reward.EquipmentCards);
    // The two currencies go through separate calls with the other amount at 0, since a joint call
    // would drop the coins. An amount of 0 adds no part.
    if (reward.Coins > 0) {
        parts.push_back(Money(reward.Coins, 0));
    }
    if (reward.PremiumCoins > 0) {
        parts.push_back(Money(0, reward.PremiumCoins));
    }
    return parts;
}

// Searches in the reverse order of AllOf: gear, then boosts, then skills, and money when there are
// no cards. Of several stacks in a kind, the first one counts.
RewardPart RewardPart::MainOf(const RewardData& reward)
{
    return !reward.EquipmentCards.empty() ? PartOf(reward.EquipmentCards.front())
           : !reward.BoostCards.empty()   ? PartOf(reward.BoostCards.front())
           : !reward.SkillCards.empty()   ? PartOf(reward.SkillCards.front())
                                          : Money(reward.Coins, reward.PremiumCoins);
}

RewardPart RewardPart::MainOf(const RewardSet& recipe, const PlayerData& player)
{
    // The recipe is worked out for this player first; the choices below read that result and not
    // the recipe.
    RewardSet set = RewardSet::ExchangeReward(recipe, player);
    if (set.RandomBoostCards > 0) {
        return AnyCards("reward.boostcards", "boost", set.RandomBoostCards);
    }
    // One ultimate card is enough to give the whole bundle the ultimate paint, and the count
    // covers all the random cards. With 3 equipment cards, 1 ultimate and a total of 4, the part
    // is ultimate with a count of 4.
    if (set.RandomEquipmentCards > 0 || set.RandomUltimateCards > 0) {
        const GameData& data = GameData::Instance();
        const auto& rarity = set.RandomUltimateCards > 0 ? data.UltimateCardProgression : data.EquipmentCardProgression;
        return AnyCards("reward.gearcards", rarity->CardBackgroundColors, set.RandomTotalCards);
    }
    if (set.RandomSkillCards > 0) {
        return AnyCards("reward.skillcards", "skill", set.RandomTotalCards);
    }
    // With no random cards, the guaranteed contents go through the same choice as a plain reward,
    // which ends at coins.
    return MainOf({.Coins = set.Coins,
                   .PremiumCoins = set.PremiumCoins,
                   .EquipmentCards = set.GuaranteedEquipment,
                   .SkillCards = set.GuaranteedSkills,
                   .BoostCards = set.GuaranteedBoosts});
}

void RewardPart::CountLevelUps(std::vector<RewardPart>& parts, const PlayerData& player, bool areHis)
{
    for (RewardPart& part : parts) {
        // Cards that the profile includes already must not count twice: a part of 4 adds 0 when
        // they are his, and 4 when they are not.
        int more = areHis ? 0 : part.count;
        if (part.skill) {
            part.levelUps = PlayerDataUtility::CountLevelUps(player.Skills.GetCard(part.skill->Type), more);
        } else if (auto card = part.gear ? player.Inventory.FindCard(part.gear->Id) : nullptr) {
            part.levelUps = PlayerDataUtility::CountLevelUps(*card, more);
            // Once he has the gear, ownership can't tell whether it is new, so the mark on the
            // card is read instead.
            part.isNew = areHis ? card->IsMarkedAsNew : !card->IsOwned();
        }
    }
}

void RewardPart::Show(CardView& card) const
{
    if (gear) {
        card.SetGear(*gear);
    } else {
        card.SetIcon(icon);
        card.SetName(name);
    }
    // An empty paint must not replace the look that SetGear has just given the card.
    if (!paint.Colors.empty()) {
        card.SetPaint(paint);
    }
    card.HideNeed();
    card.SetLevel(0);
    card.SetLevelUps(levelUps);
    card.SetNew(isNew);
    isMoney ? card.SetAmount(count) : card.SetCount(count);
}

} // namespace Orvanne::Kestrune
