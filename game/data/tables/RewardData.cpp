/*
 * Adds up, multiplies and checks what the server granted. SeasonPoints takes part only in the sum
 * and in the JSON fields, not in the other steps. Validate holds a granted reward against a
 * RewardSet, using the ranges of card counts that the set works out.
 */
#include "game/data/tables/RewardData.h"

#include "engine/data/Format.h"
#include "game/data/tables/BoostInfo.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/RewardSet.h"
#include "game/data/tables/UserParametrInfo.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

// Cards are judged by whether there are stacks, not by the counts in them.
bool RewardData::IsEmpty() const
{
    return Coins == 0 && PremiumCoins == 0 && EquipmentCards.empty() && SkillCards.empty() && BoostCards.empty();
}

void RewardData::Multiply(int factor)
{
    Coins *= factor;
    PremiumCoins *= factor;
    auto multiply = [factor](auto& stacks) {
        for (auto& stack : stacks) {
            stack.Count *= factor;
        }
    };
    multiply(EquipmentCards);
    multiply(SkillCards);
    multiply(BoostCards);
}

RewardData& RewardData::operator+=(const RewardData& other)
{
    Coins += other.Coins;
    PremiumCoins += other.PremiumCoins;
    SeasonPoints += other.SeasonPoints;
    AddCards(EquipmentCards, other.EquipmentCards);
    AddCards(SkillCards, other.SkillCards);
    AddCards(BoostCards, other.BoostCards);
    // The sum counts as exchanged as soon as one part was.
    Exchanged |= other.Exchanged;
    return *this;
}

// Coins must match exactly, while cards must lie in the recipe's range, ends included: two fixed
// boosts and three random ones at a chance of 0.5 allow 2 to 5. The count is compared only for
// kinds of cards that the recipe has.
bool RewardData::Validate(const RewardData& data, const RewardSet& expected)
{
    auto isWithin = [](int count, std::pair<int, int> range) { return count >= range.first && count <= range.second; };
    return data.Coins == expected.Coins && data.PremiumCoins == expected.PremiumCoins &&
           (!expected.HasBoostCards() || isWithin(data.GetBoostCount(), expected.GetExpectedBoosts())) &&
           (!expected.HasSkillCards() || isWithin(data.GetSkillCount(), expected.GetExpectedSkills())) &&
           (!expected.HasEquipmentCards() || isWithin(data.GetEquipmentCount(), expected.GetExpectedEquipment()));
}

std::string RewardData::ToString() const
{
    return Format("{0}c : {1}p, {2}s, {3}e, {4}b", Coins, PremiumCoins, GetSkillCount(), GetEquipmentCount(),
                  GetBoostCount());
}

void RewardData::Describe(Fields& fields)
{
    fields("coins", &RewardData::Coins);
    fields("premium", &RewardData::PremiumCoins);
    fields("equipment", &RewardData::EquipmentCards);
    fields("skills", &RewardData::SkillCards);
    fields("boosts", &RewardData::BoostCards);
    fields("seasonPoints", &RewardData::SeasonPoints);
    fields("exchanged", &RewardData::Exchanged);
}

void RewardData::Serialize(RecordBinaryWriter& writer) const
{
    writer.Write(Coins);
    writer.Write(PremiumCoins);
}

// Reads in the order in which Serialize writes, so the two must change together. Cards, season
// points and Exchanged aren't in the record and keep the values they had.
void RewardData::Deserialize(RecordBinaryReader& reader)
{
    Coins = reader.Read<int32_t>();
    PremiumCoins = reader.Read<int32_t>();
}

} // namespace Orvanne::Kestrune
