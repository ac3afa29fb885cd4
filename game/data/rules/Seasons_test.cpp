/*
 * Takes a new player along the season road, through the calendar and over the end of a season.
 * Tests set the fixture's Now to season boundaries, because a season includes its start but not
 * its end, and the moment before an end behaves differently from the end itself. Rewards are taken
 * through the Collect functions, so points and claims change together.
 */
#include "game/data/rules/Seasons.h"

#include "game/data/rules/Ratings.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class SeasonsTest : public NewPlayerTest
{
protected:
    // Walks the road in order, since a step opens only after the one before it is claimed; one
    // call can thus collect a whole run. Returns the numbers of the steps collected.
    std::vector<int> CollectAll(bool useSeasonPass)
    {
        std::vector<int> collected;
        for (SeasonLevel& level : Player.Season.Levels) {
            if (CanCollectSeasonReward(Player, level, useSeasonPass, Now)) {
                CollectSeasonReward(Player, level, useSeasonPass, Tables, Now, Random);
                collected.push_back(level.Level);
            }
        }
        return collected;
    }
};

TEST_F(SeasonsTest, TheRoadIsPaidWithPointsAndOpensWithTime)
{
    PlayerSeason& season = Player.Season;
    int price = season.ActiveSeason->SeasonPointsLevelPrice;
    Wallet.SeasonPoints = price * 4 + 3;
    Now = season.StartTime;
    EXPECT_EQ(CollectAll(false), (std::vector{1, 2, 3})) << "the fourth waits for its time";
    // Three steps cost three of the four prices held, which leaves one price and the 3 spare
    // points.
    EXPECT_EQ(Wallet.SeasonPoints, price + 3);
    EXPECT_TRUE(CollectAll(false).empty());
    EXPECT_TRUE(CollectAll(true).empty());
    Wallet.SeasonPass = season.Id;
    EXPECT_EQ(CollectAll(false), std::vector{4});
    // The pass track needs no more points: the standard track has already paid for steps 1 to 4.
    EXPECT_EQ(CollectAll(true), (std::vector{1, 2, 3, 4}));

    season.BuildRoads(Tables, Wallet.SeasonPoints);
    EXPECT_TRUE(CollectAll(false).empty()) << "what is collected is remembered";
    int points = Wallet.SeasonPoints;
    EXPECT_ANY_THROW(CollectSeasonReward(Player, season.Levels[0], false, Tables, Now, Random));
    EXPECT_ANY_THROW(CollectSeasonReward(Player, season.Levels[9], false, Tables, Now, Random));
    EXPECT_EQ(Wallet.SeasonPoints, points);
}

TEST_F(SeasonsTest, OneRunsWhateverTheClockSays)
{
    // The first two lie before the calendar's fixed start, the third exactly on it.
    for (int year : {1970, 2025, 2026, 2050}) {
        int64_t now = DateTime(year, 1, 1).Milliseconds();
        StartSeason(Player, Tables, now);
        EXPECT_LE(Player.Season.StartTime, now) << year;
        EXPECT_GT(Player.Season.EndTime, now) << year;
        EXPECT_GT(Player.Season.Id, 0) << year;
        EXPECT_GT(Player.Season.MaxLevel(), 0) << year;
    }
}

TEST_F(SeasonsTest, TheNextOneBeginsWhereTheLastOneEnds)
{
    UpdateEloRating(Player, 3120, Tables);
    for (RatingLevel& level : Player.Season.RatingLevels) {
        if (level.IsUnlocked && !level.IsRewardClaimed()) {
            CollectRatingReward(Player, level, Tables, Random);
        }
    }
    EXPECT_ANY_THROW(CollectRatingReward(Player, Player.Season.RatingLevels.front(), Tables, Random)) << "again";
    EXPECT_ANY_THROW(CollectRatingReward(Player, Player.Season.RatingLevels.back(), Tables, Random)) << "too early";
    // A copy, since FinishSeason replaces the player's season.
    PlayerSeason last = Player.Season;
    int length = last.MaxLevel();
    // With the road at its end, points for 3 more steps go to the bonus bank.
    Player.Season.Level = length;
    Wallet.SeasonPass = last.Id;
    Wallet.SeasonPoints = last.ActiveSeason->SeasonPointsLevelPrice * 3;
    Now = last.EndTime;
    EXPECT_ANY_THROW(FinishSeason(Player, Tables, Now - 1));
    SeasonOutcome outcome = FinishSeason(Player, Tables, Now);
    EXPECT_EQ(outcome.SeasonRating, 3120);
    EXPECT_EQ(Player.EloRating, Tables.ResetRating);
    EXPECT_EQ(outcome.BonusBankReward.Coins, 3 * last.ActiveSeason->ActualBonusBankLevelReward());
    EXPECT_EQ(Wallet.SeasonPoints, 0);
    EXPECT_EQ(Wallet.SeasonPass, 0);
    const PlayerSeason& season = Player.Season;
    // Now is exactly the old end, so the very next season has to start, not a later one.
    EXPECT_EQ(season.Id, last.Id + 1);
    EXPECT_EQ(season.StartTime, last.EndTime);
    EXPECT_NE(season.SeasonType, last.SeasonType);
    EXPECT_EQ(season.Level, 0);
    for (const RatingLevel& level : season.RatingLevels) {
        // Claims above the reset rating are dropped so that they can be earned again.
        EXPECT_EQ(level.IsRewardClaimed(), level.Rating <= Tables.ResetRating) << level.Rating;
    }
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
