/*
 * Checks how rewards add up, scale, read from JSON and turn into coins. A RewardSet says what may
 * come, a RewardData what was granted, and Validate compares the two. ToString's c, p, s, e and b
 * count coins, premium coins, skill, equipment and boost cards.
 */
#include "game/data/tables/RewardSet.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class RewardTest : public testing::Test
{
protected:
    // Members are built in the order of declaration, so the world stands before the lookups in
    // GameData below run.
    TestWorld world;
    std::shared_ptr<const EquipmentItem> shirt = GameData::Instance().Equipment.at(0);
    std::shared_ptr<const BoostInfo> boost = GameData::Instance().FindBoost("dropshot");
    std::shared_ptr<const UserParametrInfo> power = GameData::Instance().FindSkill("power");
};

TEST_F(RewardTest, AddsUpWithOneStackForEachCard)
{
    RewardData a{.Coins = 5, .EquipmentCards = {{shirt, 3}}, .BoostCards = {{boost, 1}}, .SeasonPoints = 7};
    RewardData b{
        .PremiumCoins = 2, .EquipmentCards = {{shirt, 2}}, .SkillCards = {{power, 4}}, .BoostCards = {{boost, 2}}};
    RewardData sum = a + b;
    EXPECT_EQ(sum.EquipmentCards.size(), 1u);
    EXPECT_EQ(sum.ToString(), "5c : 2p, 4s, 5e, 3b");
    sum.Multiply(2);
    EXPECT_EQ(sum.ToString(), "10c : 4p, 8s, 10e, 6b");
    // Multiply leaves season points alone: 7 stays 7 while 5 coins become 10.
    EXPECT_EQ(sum.SeasonPoints, 7);

    // The outer brackets keep the macro from splitting the initializer at its comma. Season points
    // alone count as empty.
    EXPECT_FALSE((RewardData{.BoostCards = {{boost, 1}}}).IsEmpty());
    EXPECT_TRUE((RewardData{.SeasonPoints = 7}).IsEmpty());
}

TEST_F(RewardTest, ReadsWhatTheServerGrantsAndSkipsWhatItDoesNotKnow)
{
    // Equipment 9, the bare 5 and the boost "unheard" are dropped without an error, which leaves 2
    // equipment cards.
    auto reward = FromJson<RewardData>(Json::Parse(
        R"({"coins": 3, "equipment": [{"id": 1101, "count": 2}, {"id": 9, "count": 1}, 5], "skills": [{"id": "power", "count": 4}],
            "boosts": [{"id": "unheard", "count": 1}], "seasonPoints": 6, "exchanged": true})"));
    EXPECT_EQ(reward.ToString(), "3c : 0p, 4s, 2e, 0b");
    EXPECT_EQ(reward.EquipmentCards.at(0).Card, shirt);
    EXPECT_TRUE(reward.Exchanged);
    EXPECT_EQ(FromJson<RewardData>(ToJson(reward)).ToString(), reward.ToString());
}

TEST_F(RewardTest, AGrantFitsTheRecipeThatItCameFrom)
{
    struct Case
    {
        const char* recipe;
        RewardData granted;
        bool fits;
        const char* shown;
    };
    // A count must be met exactly unless a chance makes it optional: 3 skills alone fit skills 3
    // with equipment 2 at 0.4, shown as 3-5. A possible ultimate card lowers the range of
    // equipment 3 to 1-3. Fixed cards and boosts stay out of the range.
    for (const Case& test : std::vector<Case>{
             {R"({"coins": 6})", {.Coins = 5}, false, "0"},
             {R"({"skills": 3})", {.SkillCards = {{power, 3}}}, true, "3"},
             {R"({"skills": 3})", {.SkillCards = {{power, 4}}}, false, "3"},
             {R"({"fixedSkills": {"power": 10}})", {.SkillCards = {{power, 10}}}, true, "0"},
             {R"({"skills": 3, "equipment": 2, "equipmentChance": 0.4})", {.SkillCards = {{power, 3}}}, true, "3-5"},
             {R"({"equipment": 3, "ultimate": 1, "ultimateChance": 0.1})",
              {.EquipmentCards = {{shirt, 1}}},
              true,
              "1-3"},
             {R"({"equipment": 3})", {.EquipmentCards = {{shirt, 1}}}, false, "3"},
             {R"({"boosts": 2, "boostChane": 0.5})", {}, true, "0"},
             {R"({"boosts": 2})", {}, false, "0"},
         }) {
        SCOPED_TRACE(test.recipe);
        auto recipe = FromJson<RewardSet>(Json::Parse(test.recipe));
        EXPECT_EQ(RewardData::Validate(test.granted, recipe), test.fits);
        EXPECT_EQ(recipe.CardsRewardRange(), test.shown);
    }
}

TEST_F(RewardTest, ScalingRoundsDownButLosesNothing)
{
    auto set = FromJson<RewardSet>(Json::Parse(R"({"coins": 5, "skills": 1, "equipment": 3, "equipmentChance": 0.5})"));
    RewardSet half = RewardSet::Scale(set, 0.5f);
    // 5 coins become 2 and 3 equipment cards become 1, but the single skill card stays 1 instead
    // of 0. The chance is not scaled.
    EXPECT_EQ(half.ToString(), "2c, 0p, 1s, 0.5ch 1e ,0ch 0");
    EXPECT_EQ(half.RandomTotalCards, 2);
    // 1.4f lies just under 1.4, yet 5 coins must become 7 and not 6.
    EXPECT_EQ(RewardSet::Scale(set, 1.4f).Coins, 7);
}

TEST_F(RewardTest, CardsWithoutUseBecomeCoins)
{
    PlayerData player;
    player.Level = 9;
    player.Skills.AddCard(SkillPointType::Power, 100'000);
    auto racket = GameData::Instance().FindEquipment(6102);
    auto newShoes = GameData::Instance().FindEquipment(3102);
    player.Inventory.GetCard(racket)->Level = racket->MaxLevel();
    player.Inventory.GetCard(shirt)->Level = 2;
    player.Inventory.GetCard(shirt)->Count = 0;
    player.Inventory.GetCard(shirt)->CalculateCardsToMaxLevel();
    RewardSet set{.Coins = 5,
                  .RandomSkillCards = 3,
                  .RandomEquipmentCards = 2,
                  .RandomEquipmentChance = 0.5f,
                  .RandomBoostCards = 1,
                  .RandomTotalCards = 6,
                  .GuaranteedSkills = {{power, 4}},
                  .GuaranteedEquipment = {{racket, 6}, {newShoes, 7}, {shirt, 8}}};

    RewardSet left = RewardSet::ExchangeReward(set, player);
    int rate = racket->IsUltimate() ? 20 : 10;
    // The 3 random and 4 fixed skill cards bring 1 coin each, the 6 racket cards 10 or 20 each.
    // The 2 random equipment cards had only a chance, so they go without coins, and 1 boost
    // remains of the total of 6.
    EXPECT_EQ(left.Coins, 5 + 3 + 4 + 6 * rate) << "what only might have come brings nothing";
    EXPECT_EQ(left.RandomTotalCards, 1);
    EXPECT_TRUE(left.GuaranteedSkills.empty());
    ASSERT_EQ(left.GuaranteedEquipment.size(), 2u) << "a new item and one whose cards are spent are of use";
    EXPECT_EQ(left.GuaranteedEquipment[0].Card, newShoes);

    player.Skills.AvailableSkillsToGet = player.Inventory.AvailableEquipment = 1;
    EXPECT_EQ(RewardSet::ExchangeReward(set, player).RandomTotalCards, 6);
    // Below level 9 nothing turns into coins, not even cards for the racket at its highest level.
    player.Level = 8;
    EXPECT_EQ(RewardSet::ExchangeReward(set, player).Coins, 5);
}

} // namespace
} // namespace Orvanne::Kestrune
