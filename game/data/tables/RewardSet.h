#pragma once

#include "game/data/tables/CardStack.h"

#include <string>
#include <utility>

namespace Orvanne::Kestrune {

class PlayerData;

/// The recipe of a reward: some parts are fixed, which cards come is chance. A chance of 1 or more is certain.
struct RewardSet
{
    /// What a card is worth to a player who has no use for it.
    static constexpr int SkillExchangeRate = 1;
    static constexpr int CommonEquipmentExchangeRate = 10;
    static constexpr int UnlimitedEquipmentExchangeRate = 20;

    static const RewardSet Empty;

    int32_t Coins = 0;
    int32_t PremiumCoins = 0;
    int32_t RandomCardStacks = 0;
    int32_t RandomSkillCards = 0;
    int32_t RandomEquipmentCards = 0;
    float RandomEquipmentChance = 0.0f;
    /// They come in place of the common ones.
    int32_t RandomUltimateCards = 0;
    float RandomUltimateChance = 0.0f;
    int32_t RandomBoostCards = 0;
    float RandomBoostChance = 0.0f;
    /// Shown for the set.
    int32_t RandomTotalCards = 0;
    std::vector<SkillCards> GuaranteedSkills;
    std::vector<EquipmentCards> GuaranteedEquipment;
    std::vector<BoostCards> GuaranteedBoosts;

    /// Rounded down, but nothing that was there disappears.
    static RewardSet Scale(const RewardSet& set, float scaler);
    /// What is left of it for this player: cards that he has no use for become coins, from player level 9.
    static RewardSet ExchangeReward(const RewardSet& set, const PlayerData& player);

    /// As many as can come at once.
    int CountRandomCards() const;
    bool HasSkillCards() const { return !GuaranteedSkills.empty() || RandomSkillCards > 0; }
    bool HasBaseEquipment() const { return !GuaranteedEquipment.empty() || RandomEquipmentCards > 0; }
    bool HasEquipmentCards() const { return HasBaseEquipment() || RandomUltimateCards > 0; }
    bool HasBoostCards() const { return !GuaranteedBoosts.empty() || RandomBoostCards > 0; }

    // The fewest and the most cards that may come.
    std::pair<int, int> GetExpectedSkills() const;
    std::pair<int, int> GetExpectedEquipment() const;
    std::pair<int, int> GetExpectedBoosts() const;

    /// Of the random cards, as shown: "3-5".
    std::pair<int, int> GetMinMaxCount() const;
    bool HasCardRewardRange() const;
    std::string CardsRewardRange() const;

    std::string ToString() const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {

/// Cards without a chance are certain; without a total they are counted.
template <>
struct JsonForm<Kestrune::RewardSet>
{
    static void Read(const Json& json, Kestrune::RewardSet& value);
    static Json Write(const Kestrune::RewardSet& value);
};

} // namespace Orvanne
