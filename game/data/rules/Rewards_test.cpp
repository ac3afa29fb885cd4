#include "game/data/rules/Rewards.h"

#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class RewardsTest : public NewPlayerTest
{
protected:
    void CompleteEveryCard()
    {
        for (const auto& skill : Tables.Skills) {
            auto& card = Player.Skills.GetCard(skill->Type);
            card.Level = card.MaxLevel();
        }
        for (const auto& item : Tables.Equipment) {
            Player.Inventory.GetCard(item)->Level = item->MaxLevel();
        }
        Player.Skills.CalculateAvailableSkillCount(Player);
        Player.Inventory.CalculateAvailableEquipmentCount(Player);
    }
};

// The client checks what it is granted against the recipe that it knows.
TEST_F(RewardsTest, WhatIsDrawnFitsItsRecipe)
{
    Player.Level = 20;
    Player.LeagueLevel = 10;
    AddUnlockedCards(Player, Tables);
    for (const auto& league : Tables.Leagues()) {
        for (const RewardSet* set :
             {&league->WinMatchReward, &league->LoseMatchReward, &league->GetLeagueEndReward(1)}) {
            for (int i = 0; i < 50; ++i) {
                RewardData drawn = DrawReward(*set, Player, Tables, Random);
                EXPECT_TRUE(RewardData::Validate(drawn, *set)) << drawn.ToString() << " from " << set->ToString();
                EXPECT_FALSE(drawn.Exchanged);
            }
        }
    }
}

TEST_F(RewardsTest, ChanceBringsOnlyWhatThePlayerCanUse)
{
    RewardSet set;
    set.RandomSkillCards = 400;
    for (const SkillCards& stack : DrawReward(set, Player, Tables, Random).SkillCards) {
        EXPECT_LE(stack.Card->UnlockRequirements.PlayerLevel, 1) << stack.Card->Id;
        EXPECT_LE(stack.Count, stack.Card->Progression->GetTotalCardsForLevel(stack.Card->Progression->MaxLevel()));
    }
    CompleteEveryCard();
    set.RandomSkillCards = 4;
    set.RandomEquipmentCards = 2;
    set.RandomEquipmentChance = 1.0f;
    for (int level : {3, 12}) {
        Player.Level = level;
        RewardData reward = DrawReward(set, Player, Tables, Random);
        EXPECT_EQ(reward.ToString(), "24c : 0p, 0s, 0e, 0b") << "coins take their place";
        EXPECT_TRUE(reward.Exchanged);
    }
}

TEST_F(RewardsTest, AnUpgradeTakesCardsAndCoinsAndOpensWhatComesWithTheNextLevel)
{
    auto& power = Player.Skills.GetCard(SkillPointType::Power);
    const CardUpgradeInfo step = power.CurrentUpgradeInfo();
    power.Count = step.Cards + 1;
    Wallet.GoldCoins = step.Price.Value - 1;
    EXPECT_FALSE(CanUpgrade(Player, power));
    EXPECT_ANY_THROW(Upgrade(Player, power, Tables, Now));
    EXPECT_EQ(power.Count, step.Cards + 1);

    Wallet.GoldCoins = step.Price.Value;
    Wallet.ExpPoints = Tables.PlayerLevelProgression.GetLevelUpExp(1) - 1;
    int value = Player.Skills.GetSkillValue(SkillPointType::Power);
    size_t items = Player.Inventory.EquipmentCards().size();
    Upgrade(Player, power, Tables, Now);
    EXPECT_EQ(Wallet.GoldCoins, 0);
    EXPECT_EQ(power.Count, 1);
    EXPECT_EQ(Player.FinalSkills.GetSkillValue(SkillPointType::Power), value + 10);
    EXPECT_EQ(Player.Level, 2);
    EXPECT_GT(Player.Inventory.EquipmentCards().size(), items);
    EXPECT_ANY_THROW(Upgrade(Player, power, Tables, Now)) << "no cards left";
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
