/*
 * Checks levels, achievements and challenges against the tables of GameData::Instance(). Prices
 * and rewards are read from there, so the expectations follow the tables when these change.
 */
#include "game/data/rules/Progress.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingChallengeInfo.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

// A new fixture is built for each test, so what one does to Player does not reach the next, while
// Tables is shared. Members are built in order: the world stands before the tables are asked for.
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
    // One point short of a level, exactly on it, two levels at once with 1 point left, and the
    // highest level, where 5 + 100'000 stay in the wallet.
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
    // Noted beforehand with its own numbers, so the check below may add only levels 1 and 3 and
    // must leave this one alone.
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
    // Level 2 gives 25 - 8 = 17 matches and 10'000 - 5'000 = 5'000, level 3 gives 25 - 20 = 5 and
    // 10'000 - 9'000 = 1'000. Level 1 counts from time 0, and level 4 was not noted.
    for (const Case& test : {Case{0, 25, 0}, {1, 25, 10'000}, {2, 17, 5'000}, {3, 5, 1'000}, {4, -1, -1}}) {
        EXPECT_EQ(GetMatchesSinceLevelUp(Player, test.level), test.matches) << test.level;
        EXPECT_EQ(GetTimeSinceLevelUp(Player, test.level, 10'000), test.time) << test.level;
    }
    // Without the limit by MaxLevel the loop would run up to the largest int and overflow.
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
    // The state is a reference into Player, so this write is what makes the achievement ready.
    state.Progress = achievement.TargetProgress;
    EXPECT_TRUE(IsAchievementReady(Player, achievement));
    ClaimAchievementReward(Player, achievement);
    EXPECT_EQ(Player.Currency.PremiumCoins, achievement.Reward.PremiumCoins);
    EXPECT_FALSE(IsAchievementReady(Player, achievement));
    EXPECT_ANY_THROW(ClaimAchievementReward(Player, achievement));
    EXPECT_EQ(Player.Currency.PremiumCoins, achievement.Reward.PremiumCoins);
}

TEST_F(ProgressTest, AChallengeBringsItsRewardOnce)
{
    const TrainingChallengeInfo& lob = *Tables.GetTrainingChallenge(TutorialType::SwipeLob);
    // The second round repeats the challenge: the time moves on to 6'000, the coins stay at one
    // reward.
    for (int64_t now : {5'000, 6'000}) {
        CompleteChallenge(Player, lob, now);
        EXPECT_EQ(Player.Statistics.Challenges[lob.Type], now);
        EXPECT_EQ(Player.Currency.PremiumCoins, lob.Reward.PremiumCoins);
    }
    // Its requirements are not met, and the refusal comes before any reward is paid.
    EXPECT_ANY_THROW(CompleteChallenge(Player, *Tables.GetTrainingChallenge(TutorialType::BoostDropShot), 7'000));

    // With the pass the second challenge pays double, on top of the single reward from before.
    Player.Currency.SeasonPass = 1;
    const TrainingChallengeInfo& timing = *Tables.GetTrainingChallenge(TutorialType::SwipeTiming);
    CompleteChallenge(Player, timing, 8'000);
    EXPECT_EQ(Player.Currency.PremiumCoins, lob.Reward.PremiumCoins + 2 * timing.Reward.PremiumCoins);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
