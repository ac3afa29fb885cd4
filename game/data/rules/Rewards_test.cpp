/*
 * Checks both halves of a reward's way: DrawReward turns a recipe into concrete cards and coins,
 * and AcceptReward books them on the profile. The fixture supplies the player, tables, wallet and
 * random source, and each test prepares the player first, since a draw depends on his level and on
 * the cards that he can still use. Draws are random, so the tests assert bounds and rules rather
 * than particular cards; only a draw with no usable card left has a fixed result.
 */
#include "game/data/rules/Rewards.h"

#include "game/data/rules/Unlocks.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class RewardsTest : public NewPlayerTest
{
protected:
    // Sets the levels directly, so the counts of what is still available have to be recalculated
    // at the end; otherwise they would describe the profile as it was before.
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
    for (const auto& league : Tables.CurrentBalance.Leagues) {
        for (const RewardSet* set :
             {&league->WinMatchReward, &league->LoseMatchReward, &league->GetLeagueEndReward(1)}) {
            // One draw could fit by luck, so each recipe is drawn fifty times.
            for (int i = 0; i < 50; ++i) {
                RewardData drawn = DrawReward(Player, *set, Tables, Random);
                EXPECT_TRUE(RewardData::Validate(drawn, *set)) << drawn.ToString() << " from " << set->ToString();
                EXPECT_FALSE(drawn.Exchanged);
            }
        }
    }
}

TEST_F(RewardsTest, ChanceBringsOnlyWhatThePlayerCanUse)
{
    RewardSet set;
    // A large number, to put the cap on a stack to the test: no stack may exceed what its card
    // needs for the highest level.
    set.RandomSkillCards = 400;
    for (const SkillCards& stack : DrawReward(Player, set, Tables, Random).SkillCards) {
        EXPECT_LE(stack.Card->UnlockRequirements.PlayerLevel, 1) << stack.Card->Id;
        EXPECT_LE(stack.Count, stack.Card->Progression->GetTotalCardsForLevel(stack.Card->Progression->MaxLevel()));
    }
    CompleteEveryCard();
    set.RandomSkillCards = 4;
    set.RandomEquipmentCards = 2;
    set.RandomEquipmentChance = 1.0f;
    // With nothing left to use, 4 skill cards and 2 equipment cards turn into 24 coins altogether,
    // the same at both levels.
    for (int level : {3, 12}) {
        Player.Level = level;
        RewardData reward = DrawReward(Player, set, Tables, Random);
        EXPECT_EQ(reward.ToString(), "24c : 0p, 0s, 0e, 0b") << "coins take their place";
        EXPECT_TRUE(reward.Exchanged);
    }
}

TEST_F(RewardsTest, ARewardReachesEveryPartOfTheProfile)
{
    auto item = Tables.FindEquipment(3107);
    auto boost = Tables.FindBoost("dropshot");
    // A copy, because AcceptReward changes the wallet itself.
    const PlayerCurrency before = Wallet;
    RewardData reward{.Coins = 5,
                      .PremiumCoins = 2,
                      .EquipmentCards = {{item, 3}},
                      .SkillCards = {{Tables.FindSkill("power"), 4}},
                      .BoostCards = {{boost, 6}},
                      .SeasonPoints = 3 * Player.Season.ActiveSeason->SeasonPointsLevelPrice};
    AcceptReward(Player, reward);
    EXPECT_EQ(Wallet.GoldCoins, before.GoldCoins + 5);
    EXPECT_EQ(Wallet.PremiumCoins, before.PremiumCoins + 2);
    EXPECT_EQ(Player.Season.AvailableLevel, 3);
    EXPECT_EQ(Player.Skills.GetCard(SkillPointType::Power).Count, 4);

    auto card = Player.Inventory.FindCard(item->Id);
    EXPECT_TRUE(card->IsOwned());
    EXPECT_TRUE(card->IsMarkedAsNew);
    // The 3 cards just received are already taken off what the item still needs.
    EXPECT_EQ(card->CardToMaxLevel, card->CurrentUpgradeInfo().TotalCardsLeft - 3);
    EXPECT_GE(Player.Inventory.AvailableEquipment, card->CardToMaxLevel);
    auto stock = Player.Inventory.FindBoost(*boost);
    EXPECT_EQ(stock->Count, 6);
    // Cards out of a reward count at once but are not displayed yet.
    EXPECT_EQ(stock->DisplayedCount, 0);
    EXPECT_TRUE(stock->IsNew);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
