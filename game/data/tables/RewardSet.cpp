/*
 * Works out from a reward's recipe how many cards can come, scales the recipe, and reads it from
 * JSON. CountRandomCards gives the total, GetExpectedEquipment the spread, and GetMinMaxCount
 * joins them into the range that is shown. Equipment takes the most care, because ultimate cards
 * replace common ones instead of adding to them.
 */
#include "game/data/tables/RewardSet.h"

#include "engine/data/Format.h"
#include "game/data/tables/BoostInfo.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/UserParametrInfo.h"

namespace Orvanne::Kestrune {

const RewardSet RewardSet::Empty;

// Chances, RandomCardStacks and the guaranteed cards stay as they are. At 0.5, 3 cards become 1,
// and 1 card stays 1 instead of falling to 0.
RewardSet RewardSet::Scale(const RewardSet& set, float scaler)
{
    RewardSet scaled = set;
    for (auto part :
         {&RewardSet::Coins, &RewardSet::PremiumCoins, &RewardSet::RandomSkillCards, &RewardSet::RandomEquipmentCards,
          &RewardSet::RandomUltimateCards, &RewardSet::RandomBoostCards}) {
        auto value = static_cast<int32_t>(std::floor(static_cast<float>(set.*part) * scaler));
        scaled.*part = set.*part > 0 ? std::max(value, 1) : value;
    }
    // Counted again from the scaled parts, because their separate rounding would not match a
    // scaled total.
    scaled.RandomTotalCards = scaled.CountRandomCards();
    return scaled;
}

int RewardSet::CountRandomCards() const
{
    return RandomSkillCards + std::max(RandomEquipmentCards, RandomUltimateCards) + RandomBoostCards;
}

std::pair<int, int> RewardSet::GetExpectedSkills() const
{
    int count = CountCards(GuaranteedSkills) + RandomSkillCards;
    return {count, count};
}

// Take 1 fixed card, 5 common and 2 ultimate. If the common ones are certain and the ultimate
// chance is 0.1, the range is 3 to 6, since the fewer ultimate cards may replace them. Without an
// ultimate chance the least is 6; if neither chance is certain, it is 1.
std::pair<int, int> RewardSet::GetExpectedEquipment() const
{
    int fixed = CountCards(GuaranteedEquipment);
    int most = fixed + std::max(RandomUltimateCards, RandomEquipmentCards);
    if (RandomUltimateChance >= 1.0f) {
        return {fixed + RandomUltimateCards, most};
    }
    if (RandomEquipmentChance >= 1.0f) {
        bool isUltimateFewer = RandomUltimateChance > 0.0f && RandomUltimateCards < RandomEquipmentCards;
        return {fixed + (isUltimateFewer ? RandomUltimateCards : RandomEquipmentCards), most};
    }
    return {fixed, most};
}

std::pair<int, int> RewardSet::GetExpectedBoosts() const
{
    int fixed = CountCards(GuaranteedBoosts);
    return {RandomBoostChance >= 1.0f ? fixed + RandomBoostCards : fixed, fixed + RandomBoostCards};
}

// Boosts are left out, and fixed equipment cancels out in the difference. A total of 9 with 2
// boosts leaves 7 at most; if equipment ranges from 1 to 3, the result is 5 to 7.
std::pair<int, int> RewardSet::GetMinMaxCount() const
{
    auto [leastEquipment, mostEquipment] = GetExpectedEquipment();
    int most = RandomTotalCards - std::max(RandomBoostCards, 0);
    return {most - (mostEquipment - leastEquipment), most};
}

bool RewardSet::HasCardRewardRange() const
{
    auto [least, most] = GetMinMaxCount();
    return least != most;
}

std::string RewardSet::CardsRewardRange() const
{
    auto [least, most] = GetMinMaxCount();
    return least == most ? Format("{0}", least) : Format("{0}-{1}", least, most);
}

std::string RewardSet::ToString() const
{
    return Format("{0}c, {1}p, {2}s, {3}ch {4}e ,{5}ch {6}", Coins, PremiumCoins, RandomSkillCards,
                  RandomEquipmentChance, RandomEquipmentCards, RandomBoostChance, RandomBoostCards);
}

void RewardSet::Describe(Fields& fields)
{
    fields("coins", &RewardSet::Coins);
    fields("premium", &RewardSet::PremiumCoins);
    fields("randomCardStacks", &RewardSet::RandomCardStacks);
    fields("skills", &RewardSet::RandomSkillCards);
    fields("equipment", &RewardSet::RandomEquipmentCards);
    fields("equipmentChance", &RewardSet::RandomEquipmentChance);
    fields("ultimate", &RewardSet::RandomUltimateCards);
    fields("ultimateChance", &RewardSet::RandomUltimateChance);
    fields("boosts", &RewardSet::RandomBoostCards);
    fields("boostChane", &RewardSet::RandomBoostChance);
    fields("totalRandomCards", &RewardSet::RandomTotalCards);
    fields("fixedSkills", &RewardSet::GuaranteedSkills);
    fields("fixedEquipment", &RewardSet::GuaranteedEquipment);
    fields("fixedBoosts", &RewardSet::GuaranteedBoosts);
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

using Kestrune::RewardSet;

void JsonForm<RewardSet>::Read(const Json& json, RewardSet& value)
{
    value = {};
    ReadRecord(FieldsOf<RewardSet>(), json, &value);
    const JsonDictionary& keys = ExpectDictionary(json);
    // The tables leave out what is certain and what can be counted.
    auto readChance = [&keys](const char* key, int32_t cards, float& chance) {
        if (cards > 0 && !keys.Contains(key)) {
            chance = 1.0f;
        }
    };
    // A missing chance becomes 1 only where there are cards; a given one stays, even 0. The keys
    // must be spelled as in Describe, "boostChane" too, or a given chance would be overwritten.
    readChance("equipmentChance", value.RandomEquipmentCards, value.RandomEquipmentChance);
    readChance("ultimateChance", value.RandomUltimateCards, value.RandomUltimateChance);
    readChance("boostChane", value.RandomBoostCards, value.RandomBoostChance);
    // Needs the counts read above; a given total is kept, whatever they add up to.
    if (!keys.Contains("totalRandomCards")) {
        value.RandomTotalCards = value.CountRandomCards();
    }
}

Json JsonForm<RewardSet>::Write(const RewardSet& value)
{
    return WriteRecord(FieldsOf<RewardSet>(), &value);
}

} // namespace Orvanne
