/*
 * Tests the unlocking rules against the real tables with a profile parsed from nearly empty JSON.
 * The cases raise the player's level and league by hand, then check what opens. Skills are
 * recalculated where a test reads bonuses, because `FinalSkills` does not follow a changed level
 * or racket by itself.
 */
#include "game/data/rules/Unlocks.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class UnlocksTest : public testing::Test
{
protected:
    /// His bonuses over all skills, in percent.
    int BonusesOfRacket() const
    {
        int sum = 0;
        for (int skill = 0; skill < SkillCount; ++skill) {
            // Read from `FinalSkills`, so the sum is right only after the skills have been
            // recalculated.
            sum += Player->FinalSkills.GetCard(static_cast<SkillPointType>(skill)).EquipmentBonus;
        }
        return sum;
    }

    TestWorld world;
    GameData& Tables = GameData::Instance();
    std::shared_ptr<PlayerData> Player = PlayerData::Parse(Json::Parse(R"({"UserData": {}})"), false, false, Tables);
};

TEST_F(UnlocksTest, HighBallsNeedTheJumpingSmash)
{
    Player->FinalSkills.SetSkillValue(SkillPointType::SmashShotSkill, 100);
    const Requirements& jump = Tables.GetGameplayAction(GameplayActionId::JumpingSmash)->UnlockRequirements;
    // If the jump were open from level 1, the lower limit below would prove nothing.
    ASSERT_GT(jump.PlayerLevel, 1);
    // Full skill would reach 3 metres, but without the jump the result is cut to 2.5.
    EXPECT_FLOAT_EQ(GetMaxSmashHeight(*Player, 1.0f, Tables), 2.5f);
    Player->Level = jump.PlayerLevel;
    // The level alone may not do, as the requirements can ask for a league too.
    Player->LeagueLevel = jump.LeagueLevel;
    EXPECT_FLOAT_EQ(GetMaxSmashHeight(*Player, 1.0f, Tables), 3.0f);
    EXPECT_TRUE(IsActionUnlocked(*Player, GameplayActionId::None, Tables)) << "nobody had to learn it";
}

TEST_F(UnlocksTest, CardsComeOnceWithTheLevelThatUnlocksThem)
{
    // Adds up cards of gear and boosts together, so that a repeated gift of either kind shows in
    // one number.
    auto count = [&] {
        int cards = 0;
        for (const auto& item : Player->Inventory.EquipmentCards()) {
            cards += item->Count;
        }
        for (const auto& boost : Player->Inventory.BoostCards()) {
            cards += boost->Count;
        }
        return cards;
    };
    AddUnlockedCards(*Player, Tables);
    int atFirst = count();
    // Nothing has changed since the first call, so the same profile must gain no cards.
    AddUnlockedCards(*Player, Tables);
    EXPECT_EQ(count(), atFirst);
    Player->Level = Tables.PlayerLevelProgression.MaxLevel();
    Player->LeagueLevel = 10;
    AddUnlockedCards(*Player, Tables);
    EXPECT_GT(count(), atFirst);
    for (const auto& boost : Tables.Boosts) {
        EXPECT_TRUE(IsCardUnlocked(*Player, *boost));
        // The flag is set only for boosts that bring cards; the others are unlocked by their
        // requirements and keep it unset.
        EXPECT_EQ(Player->Inventory.FindBoost(*boost)->IsUnlocked, boost->CardsToAddWhenUnlocked >= 1);
    }
}

TEST_F(UnlocksTest, ATrialRacketIsBetterThanTheWornOne)
{
    int trials = 0;
    for (int level = 1; level <= Tables.PlayerLevelProgression.MaxLevel(); ++level) {
        Player->Level = level;
        // The league grows with the level, from 0 at level 1 to 5 at level 10, so that
        // requirements on both are met in turn.
        Player->LeagueLevel = level / 2;
        Player->RecalculateSkills();
        int worn = BonusesOfRacket();
        auto racket = GetRacketToTry(*Player, Tables);
        if (!racket) {
            // Some levels may have nothing better to offer; the count of trials makes sure that
            // this is not so at every level.
            continue;
        }
        ++trials;
        EXPECT_TRUE(racket->UnlockRequirements.Check(*Player));
        OverrideRacket(*Player, racket);
        EXPECT_GT(BonusesOfRacket(), worn) << racket->Name;
        RemoveOverrides(*Player);
        // Removing the override must bring back exactly the bonuses from before the trial.
        EXPECT_EQ(BonusesOfRacket(), worn);

        auto premium = GetRacketBetterThanCurrent(*Player, 10, true, Tables);
        // No premium racket at this level is a valid answer, but one of another currency is not.
        EXPECT_TRUE(!premium || premium->Price.Currency == CurrencyType::PremiumCoins);
    }
    EXPECT_GT(trials, 0);
    // Nothing is better than the best one.
    for (const auto& racket : Tables.GetEquipment(EquipmentType::Racket)) {
        // The search reads the bonuses from the worn racket itself, so the skills need no
        // recalculation here.
        Player->Inventory.GetCard(racket)->Level = racket->MaxLevel();
    }
    EXPECT_EQ(GetRacketToTry(*Player, Tables), nullptr);
}

TEST_F(UnlocksTest, CoachesAreFreeOrHired)
{
    EXPECT_TRUE(IsCoachHired(*Player, *Tables.GetCoach("bill")));
    EXPECT_FALSE(IsCoachHired(*Player, *Tables.GetCoach("amanda")));
    // The same coach is checked before and after hiring, so it is the list that makes the
    // difference.
    Player->Inventory.AddHiredCoach("amanda");
    EXPECT_TRUE(IsCoachHired(*Player, *Tables.GetCoach("amanda")));
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
