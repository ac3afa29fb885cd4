#include "game/match/characters/Character.h"

#include "game/data/tables/CoachInfo.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/input/Court.h"
#include "game/match/testing/TestMatch.h"
#include "game/terms/TennisAction.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Character, ExecutesTheActionsOfAgents)
{
    using Shot = ShotTypes;
    using enum TimingState;
    struct Case
    {
        ShotTypes type;
        float power;
        TimingState timing;
        ShotTypes plannedType;
        float plannedPower;
        TimingState plannedTiming;
    };
    for (const Case& c : {
             Case{Shot::TopSpin, 5.0f, Perfect, Shot::None, 1.2f, Perfect},
             {Shot::Slice, 5.0f, Early, Shot::Slice, 0.7f, Early},
             {Shot::Lob, 5.0f, None, Shot::Lob, 1.0f, None},
             {Shot::Serve, 0.8f, Perfect, Shot::Serve, 1.2f, PerfectServe},
             {Shot::Serve, 0.95f, Perfect, Shot::Serve, 1.0f, Perfect},
             {Shot::Serve, 1.25f, None, Shot::Serve, 1.25f, PerfectServe},
             {Shot::Serve, 1.1f, None, Shot::Serve, 1.1f, None},
             {Shot::Serve, 0.5f, Good, Shot::Serve, 1.0f, Good},
         }) {
        SCOPED_TRACE(EnumName(c.type) + " " + EnumName(c.timing) + " " + std::to_string(c.power));
        TestMatch match;
        Character& character =
            match.On(c.type == ShotTypes::Serve ? match.Judge().ServeSide() : Invert(match.Judge().ServeSide()));
        TennisAction action;
        action.ActionType = ActionsType::SetHitPoint;
        action.Position = {1.0f, 0.0f, 5.0f};
        action.ShotType = c.type;
        action.Power = c.power;
        action.ShotTiming = c.timing;
        character.ExecuteAction(action);
        const auto& point = character.GameBehaviour().NextShotPoint();
        ASSERT_TRUE(point);
        EXPECT_EQ(point->ShotType, c.plannedType);
        EXPECT_FLOAT_EQ(point->Power, c.plannedPower);
        EXPECT_EQ(point->ShotPointTiming, c.plannedTiming);
        EXPECT_EQ(point->PlannedPosition, action.Position);
    }
}

TEST(Character, HasOneCommanderAtATime)
{
    TestMatch match;
    Character& player = match.Player();
    CommanderSetEventArgs told;
    Subscription changes = Character::CommanderSet_E.Add([&](const CommanderSetEventArgs& args) { told = args; });
    EXPECT_TRUE(player.Commander()->IsEnabled());
    player.SetCommander(CommanderTypes::WallAI);
    EXPECT_EQ(player.Commander(), player.GetCharacterCommander(CommanderTypes::WallAI));
    EXPECT_TRUE(player.Commander()->IsEnabled());
    EXPECT_FALSE(player.GetCharacterCommander(CommanderTypes::Human)->IsEnabled());
    EXPECT_EQ(told.NewCommanderType, CommanderTypes::WallAI);
    EXPECT_EQ(told.OldCommanderType, CommanderTypes::Human);
    EXPECT_EQ(told.CourtSide, PlayerCourtSides::BottomPlayer);

    // Whose agent plays takes over with a touch.
    player.SetCommander(CommanderTypes::PluginAI);
    match.Opponent().SetCommander(CommanderTypes::PluginAI);
    CourtTouchingEventArgs touch;
    Court::CourtTouching.Invoke(touch);
    EXPECT_EQ(player.CommanderType(), CommanderTypes::Human);
    EXPECT_EQ(match.Opponent().CommanderType(), CommanderTypes::PluginAI);
}

TEST(CharactersManager, CoachesAreAsStrongAsTheirPupils)
{
    TestWorld world;
    for (int level : {1, 50, 100}) {
        PlayerData pupil;
        pupil.Skills.IncAll(level - 10);
        pupil.Agent.PrimaryAcDataUrl = "http://files/agent";
        CoachInfo trainer;
        trainer.Id = "bill";
        auto coach = CharactersManager::CreateCoachData(pupil, trainer, true);
        EXPECT_EQ(coach->Agent.PrimaryAcDataUrl, "") << "nobody trains against himself";
        float precision = pupil.Skills.GetPhysicalValue(SkillPointType::Precision);
        float speed = pupil.Skills.GetPhysicalValue(SkillPointType::Speed);
        EXPECT_NEAR(coach->FinalSkills.GetPhysicalValue(SkillPointType::Precision),
                    Clamp(precision * 1.3f, 5.0f, 12.0f), 0.1f);
        EXPECT_NEAR(coach->FinalSkills.GetPhysicalValue(SkillPointType::Speed), std::max(speed - 0.5f, 4.2f), 0.05f);
        EXPECT_EQ(coach->FinalSkills.GetSkillValue(SkillPointType::Power),
                  pupil.Skills.GetSkillValue(SkillPointType::Power));
    }
}

TEST(PowerShotController, ChargesInARallyAndIsSpentByOneHit)
{
    TestMatch match;
    PowerShotController& powerShot = match.Opponent().GameBehaviour().PowerShotController();
    powerShot.TryActivatePowerShot();
    EXPECT_EQ(powerShot.State(), PowerShotStates::RechargingDelay);
    powerShot.OnHitBall();
    match.Steps(123);
    EXPECT_EQ(powerShot.State(), PowerShotStates::Recharging);
    match.Steps(3);
    EXPECT_EQ(powerShot.State(), PowerShotStates::ReadyToUse);
    EXPECT_GE(powerShot.RechargePercents(), 100.0f);

    powerShot.TryActivatePowerShot();
    float power = 1.0f;
    EXPECT_TRUE(powerShot.TryUsePowerShot(power, 0.5f));
    EXPECT_GT(power, 1.0f);
    EXPECT_FALSE(powerShot.TryUsePowerShot(power, 0.5f));
}

} // namespace
} // namespace Orvanne::Kestrune
