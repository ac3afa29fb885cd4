#include "game/data/rules/Progress.h"

#include "engine/testing/TestWorld.h"
#include "game/data/GameData.h"
#include "game/data/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/NewMarks.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class ProgressTest : public testing::Test
{
protected:
    TestWorld world;
    const GameData& Tables = GameData::Instance();
    PlayerData Player;
};

TEST_F(ProgressTest, ExperienceRaisesLevelsAndIsNeverLost)
{
    const PlayerLevelProgression& levels = Tables.PlayerLevelProgression;
    int second = levels.GetLevelUpExp(1);
    int third = levels.GetLevelUpExp(2);
    int last = levels.MaxLevel();
    struct Case
    {
        int level;
        int points;
        int exp;
        int newLevel;
        int left;
    };
    for (const Case& test : {Case{1, 0, second - 1, 1, second - 1},
                             {1, second - 1, 1, 2, 0},
                             {1, 0, second + third + 1, 3, 1},
                             {last, 5, 100'000, last, 100'005}}) {
        Player.Level = test.level;
        Player.Currency.ExpPoints = test.points;
        AddExp(Player, test.exp, Tables);
        EXPECT_EQ(Player.Level, test.newLevel);
        EXPECT_EQ(Player.Currency.ExpPoints, test.left);
    }
}

TEST_F(ProgressTest, LevelsAreNotedOnce)
{
    Player.Level = 3;
    Player.Statistics.LeagueMatchesPlayed = 20;
    SetLevelUpStatistics(Player, 2, 8, 5'000);
    VerifyLevelUpStatistics(Player, Tables, 9'000);
    EXPECT_EQ(Player.Hints.LevelUps.size(), 3u);
    Player.Statistics.LeagueMatchesPlayed = 25;
    Player.Hints.IsDirty = false;
    VerifyLevelUpStatistics(Player, Tables, 10'000);
    EXPECT_FALSE(Player.Hints.IsDirty) << "all was known";
    struct Case
    {
        int level;
        int matches;
        int64_t time;
    };
    for (const Case& test : {Case{0, 25, 0}, {1, 25, 10'000}, {2, 17, 5'000}, {3, 5, 1'000}, {4, -1, -1}}) {
        EXPECT_EQ(GetMatchesSinceLevelUp(Player, test.level), test.matches) << test.level;
        EXPECT_EQ(GetTimeSinceLevelUp(Player, test.level, 10'000), test.time) << test.level;
    }
    Player.Level = std::numeric_limits<int>::max();
    VerifyLevelUpStatistics(Player, Tables, 11'000);
    EXPECT_EQ(static_cast<int>(Player.Hints.LevelUps.size()), Tables.PlayerLevelProgression.MaxLevel())
        << "a broken profile";
}

TEST_F(ProgressTest, AnAchievementIsReadyUntilItsRewardIsClaimed)
{
    const Achievement& achievement = *Tables.Achievements.front();
    EXPECT_FALSE(IsAchievementReady(Player, achievement));
    EXPECT_FALSE(HasAchievementState(Player, achievement)) << "asking makes none";
    AchievementState& state = GetAchievementState(Player, achievement);
    state.Progress = achievement.TargetProgress;
    EXPECT_TRUE(IsAchievementReady(Player, achievement));
    state.IsRewardClaimed = true;
    EXPECT_FALSE(IsAchievementReady(Player, achievement));
}

TEST_F(ProgressTest, CupsOfFinishedLeaguesAreCountedWhereTheServerDidNot)
{
    for (int place : {1, 1, 2, 3, 4}) {
        Player.LastLeagues.emplace_back().Place = place;
    }
    Player.Statistics.TotalSilverCups = 7;
    PostProcessPlayerStats(Player, Tables);
    ASSERT_EQ(Player.LeagueTrophies.size(), 3u);
    EXPECT_EQ(Player.LeagueTrophies[0].Count, 2);
    EXPECT_EQ(Player.LeagueTrophies[1].Count, 7);
    EXPECT_EQ(Player.LeagueTrophies[2].Count, 1);
}

TEST_F(ProgressTest, NewThingsStayNewUntilLookedAt)
{
    const LeagueCupData cup{1, 3, 1, "Gold.3"};
    EXPECT_TRUE(IsMarkedAsNew(Player, cup));
    EXPECT_TRUE(RemoveNewMark(Player, cup));
    EXPECT_FALSE(RemoveNewMark(Player, cup));
    EXPECT_TRUE(Player.Hints.IsDirty);

    auto product = Tables.FindProduct("seasonpass");
    MarkAsNew(Player, *product);
    Player.Hints.NewProducts.insert("gone");
    Player.Hints.IsDirty = false;
    EXPECT_TRUE(RemoveAllIrrelevantNewMarks(Player, Tables));
    EXPECT_FALSE(RemoveAllIrrelevantNewMarks(Player, Tables));
    EXPECT_FALSE(Player.Hints.IsDirty) << "not worth a request";
    EXPECT_TRUE(RemoveNewMark(Player, *product));
    EXPECT_FALSE(IsMarkedAsNew(Player, *product));
}

TEST(Account, NamesHaveThreeCharacters)
{
    struct Case
    {
        const char* name;
        bool isValid;
    };
    for (const Case& test : {Case{"", false}, {"   ", false}, {" ab ", false}, {" abc ", true}, {"a b", true}, {"\tab", true},
                             {"Zoë", true}, {"李娜", false}, {"大坂なおみ", true}}) {
        EXPECT_EQ(IsValidPlayerName(test.name), test.isValid) << test.name;
        EXPECT_EQ(IsValidClanName(test.name), test.isValid) << test.name;
    }
}

TEST_F(ProgressTest, OnlyTestersChooseHowTheGamePlays)
{
    SetGameplayMode(Player, GameplayMode::Arcade);
    EXPECT_EQ(GetGameplayMode(Player), GameplayMode::Arcade);
    Player.Hints.IsAracadeModeTester = false;
    EXPECT_EQ(GetGameplayMode(Player), GameplayMode::Simulation);
    EXPECT_FALSE(IsGameplayModeTester(Player));
    Player.Hints.IsAracadeModeTester = true;
    EXPECT_EQ(GetGameplayMode(Player), GameplayMode::Arcade);
}

TEST_F(ProgressTest, TheFirstFlagIsThatOfTheRegion)
{
    EXPECT_EQ(GetFlagToSetup(Player, "DE", Tables)->Id, "DEU");
    EXPECT_EQ(GetFlagToSetup(Player, "", Tables)->Id, "USA");
    Player.PlayerCharacterParams.Flag = Tables.FindFlag("JPN");
    EXPECT_EQ(GetFlagToSetup(Player, "DE", Tables), nullptr);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
