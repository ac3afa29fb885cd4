/*
 * Follows one skill card through a refused upgrade, a paid one that also brings a new player
 * level, and a last one that lacks cards.
 */
#include "game/data/rules/Upgrades.h"

#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

using UpgradesTest = NewPlayerTest;

TEST_F(UpgradesTest, AnUpgradeTakesCardsAndCoinsAndOpensWhatComesWithTheNextLevel)
{
    auto& power = Player.Skills.GetCard(SkillPointType::Power);
    const CardUpgradeInfo step = power.CurrentUpgradeInfo();
    // One card more than the step needs, so that the rest can be checked later.
    power.Count = step.Cards + 1;
    // One coin short: the cards suffice, so the payment is what must fail.
    Wallet.GoldCoins = step.Price.Value - 1;
    EXPECT_FALSE(CanUpgrade(Player, power));
    EXPECT_ANY_THROW(Upgrade(Player, power, Tables, Now));
    EXPECT_EQ(power.Count, step.Cards + 1);

    Wallet.GoldCoins = step.Price.Value;
    // One point short of level 2, so even the smallest gain of experience raises the player's
    // level.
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
