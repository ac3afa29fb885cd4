/*
 * Drives a StaminaController through the opponent of a TestMatch and checks what shots cost, how
 * rest and a boost refill it, and how tiredness slows a run. Each test sets the level with
 * SetCustomStaminaValueNormalized, calls the controller directly and reads the level, the events
 * or the random generator afterwards. The fixture puts the stamina skill at 1, so that costs are
 * measured at full price until a test raises it.
 */
#include "game/match/characters/StaminaController.h"

#include "game/core/RandomGenerator.h"
#include "game/data/profile/BoostInstance.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class StaminaControllerTest : public testing::Test
{
protected:
    // The body runs after the members below are set up, so `player` is already bound here.
    StaminaControllerTest() { player.PlayerData().FinalSkills.SetSkillValue(SkillPointType::Stamina, 1); }

    float Maximum() { return player.PlayerData().FinalSkills.GetPhysicalValue(SkillPointType::Stamina); }

    // `match` has to stay first: the two references below are taken from it, and members are
    // initialised in the order of declaration.
    TestMatch match;
    Character& player = match.Opponent();
    StaminaController& stamina = player.GameBehaviour().StaminaController();
};

TEST_F(StaminaControllerTest, EachShotHasItsCost)
{
    struct Case
    {
        ShotTypes shot;
        bool isDive;
        float cost;
        StaminaModifierSource source;
    };
    using Source = StaminaModifierSource;
    StaminaModifiedEventArgs told;
    Subscription changes =
        StaminaController::StaminaModified_E.Add([&](const StaminaModifiedEventArgs& args) { told = args; });
    for (const Case& c : {Case{ShotTypes::Serve, false, 1.5f, Source::ServeShot},
                          {ShotTypes::Lob, false, 1.0f, Source::LobShot},
                          {ShotTypes::Smash, false, 1.5f, Source::SmashShot},
                          {ShotTypes::Difficult, false, 3.0f, Source::DifficultShot},
                          {ShotTypes::Slice, false, 1.0f, Source::TopspinShot},
                          {ShotTypes::Lob, true, 6.0f, Source::LobShot}}) {
        // Costs are measured from the maximum, so the level is refilled for each case; otherwise
        // the lob would show 2.5, its own 1.0 on top of the serve's 1.5.
        stamina.SetCustomStaminaValueNormalized(1.0f);
        HitBallEventArgs hit;
        hit.ShotType = c.shot;
        hit.IsDiveShot = c.isDive;
        stamina.OnHitBall(hit);
        EXPECT_FLOAT_EQ(Maximum() - stamina.Stamina(), c.cost);
        EXPECT_FLOAT_EQ(told.Amount, -c.cost);
        EXPECT_EQ(told.Source, c.source);
    }
    player.PlayerData().FinalSkills.SetSkillValue(SkillPointType::Stamina, 100);
    stamina.SetCustomStaminaValueNormalized(1.0f);
    stamina.OnHitBall({});
    EXPECT_FLOAT_EQ(Maximum() - stamina.Stamina(), 0.5f) << "the fittest pay half";
}

TEST_F(StaminaControllerTest, StaysWithinItsLimitsAndComesBackBetweenPoints)
{
    HitBallEventArgs dive;
    dive.IsDiveShot = true;
    // Far more effort than there is stamina, to show that the level stops at zero.
    for (int i = 0; i < 100; ++i) {
        stamina.OnHitBall(dive);
    }
    EXPECT_EQ(stamina.Stamina(), 0.0f);
    EXPECT_FALSE(stamina.IsEnoughStaminaForFastRecovey());
    stamina.Rest(StaminaModifierSource::NewServe);
    // From empty, a new serve gives a fixed 5 points, while a new game adds half the maximum to
    // what is there.
    EXPECT_FLOAT_EQ(stamina.Stamina(), 5.0f);
    stamina.Rest(StaminaModifierSource::NewGame);
    EXPECT_FLOAT_EQ(stamina.Stamina(), 5.0f + Maximum() * 0.5f);
    stamina.Rest(StaminaModifierSource::NewSet);
    EXPECT_EQ(stamina.Stamina(), Maximum());

    auto card = std::make_shared<BoostInfo>();
    card->BoostType = BoostType::Stamina;
    player.PlayerData().PlayerCharacterParams.Boost = std::make_shared<BoostInstance>(card);
    player.PlayerData().FinalSkills.GetCard(SkillPointType::Stamina).BoostBonus = 40;
    int worked = 0;
    Subscription boosts = player.BoostWorked_E.Add([&](bool) { ++worked; });
    stamina.SetCustomStaminaValueNormalized(0.0f);
    stamina.OnHitBall(dive);
    // The boost bonus of 40 becomes a share of 0.4 once the level is at zero, and the event is
    // raised a single time.
    EXPECT_FLOAT_EQ(stamina.StaminaPercents(), 0.4f);
    EXPECT_EQ(worked, 1);
}

TEST_F(StaminaControllerTest, SlowsTiredPlayersByChance)
{
    int slowed = 0;
    float slowest = 1.0f;
    int draws = Grid::GameplayRandomGenerator().Iteration();
    stamina.SetCustomStaminaValueNormalized(0.15f);
    for (int i = 0; i < 200; ++i) {
        bool isSlowed;
        slowest = std::min(slowest, stamina.CalcSpeedDecreaseNoramlCoeff(isSlowed));
        slowed += isSlowed;
    }
    // Each call has to draw exactly one gameplay random number, whether it slows the player or
    // not.
    EXPECT_EQ(Grid::GameplayRandomGenerator().Iteration(), draws + 200);
    // The bounds are wide because chance decides: at 15 percent some runs are slowed and some are
    // not.
    EXPECT_GT(slowed, 60);
    EXPECT_LT(slowed, 190);
    EXPECT_LT(slowest, 0.9f);

    stamina.SetCustomStaminaValueNormalized(1.0f);
    bool isSlowed;
    EXPECT_EQ(stamina.CalcSpeedDecreaseNoramlCoeff(isSlowed), 1.0f);
    EXPECT_FALSE(isSlowed);
}

} // namespace
} // namespace Orvanne::Kestrune
