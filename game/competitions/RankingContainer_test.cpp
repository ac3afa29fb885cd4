/*
 * Runs the world ranking against a backend that serves whatever Rows and IsMaintenance hold at the
 * time of the call. SetRows makes a ladder of ratings one point apart, so the player's index
 * follows from his rating by counting. Update drives the task to its end, and a failure comes out
 * of it as an exception.
 */
#include "game/competitions/RankingContainer.h"
#include "game/player/testing/PlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

struct RankingTest : PlayerTest
{
    RankingTest()
    {
        Player().Name = "Lena";
        Player().EloRating = 3000;
        Backend.Answer("GetTop100Players_V2", [this](const JsonDictionary&) {
            return ToJson(RankingResponse{IsMaintenance, Rows});
        });
        // From 3500 down to 3401, so with 3000 he starts behind them at index 100, as the 101st
        // row.
        SetRows(100, 3500);
    }
    /// Each a point weaker than the one before.
    void SetRows(int count, int best)
    {
        Rows.clear();
        for (int i = 0; i < count; ++i) {
            LeaderboardRecord& row = Rows.emplace_back();
            row.PlayerId = "player " + std::to_string(i);
            row.EloRating = best - i;
        }
    }
    void Update(RankingContainer& ranking)
    {
        // Otherwise a second update would be served from the cache and miss what the test has
        // changed.
        Controller.LeaderboardCache.Invalidate();
        Task<bool> updating = ranking.UpdateLeaderboard();
        for (int frame = 0; frame < 600 && !updating.IsCompleted(); ++frame) {
            Backend.World.Frame(0.1f);
        }
        updating.Result();
    }

    bool IsMaintenance = false;
    std::vector<LeaderboardRecord> Rows;
    RankingContainer World{RankingRegionMode::Global};
};

TEST_F(RankingTest, ThePlayerStandsAtHisPlaceOrBehindTheHundred)
{
    Update(World);
    EXPECT_EQ(World.PlayerPosition(), 100);
    EXPECT_EQ(World.Records().size(), 101u);

    SetRows(100, 3010);              // ten are better, one as good
    Rows[20].PlayerId = Player().ID; // with the rating of yesterday
    Update(World);
    // Rows 0 to 9 are better and row 10 is equal. His own row 20 is taken out and put in again at
    // 11, so the length stays 100.
    EXPECT_EQ(World.PlayerPosition(), 11);
    EXPECT_EQ(World.Records().size(), 100u);
    EXPECT_TRUE(World.Records()[11].IsUser);
    EXPECT_EQ(World.Records()[11].EloRating, 3000);
}

TEST_F(RankingTest, AClimbIsNewsUntilThePlayerHasSeenIt)
{
    SetRows(100, 3010);
    Update(World);
    EXPECT_FALSE(World.IsPromoted()) << "there was no place before";
    // Six rows, 3010 to 3005, now stand ahead of him: index 6, with 11 as the place last seen.
    Player().EloRating = 3005;
    Update(World);
    EXPECT_TRUE(World.IsPromoted());
    EXPECT_EQ(World.Records()[6].PromotionStatus, LeaderboardRecord::Promotion::Promotion);
    EXPECT_TRUE(RankingContainer(RankingRegionMode::Global).LastPlayerPosition() > 6) << "also after the next start";

    World.UpdatePlayerPosition();
    EXPECT_FALSE(World.IsPromoted());
    // Index 61 now, and the last seen place moves down with it.
    Player().EloRating = 2950;
    Update(World);
    EXPECT_FALSE(World.IsPromoted()) << "a fall is none";
}

TEST_F(RankingTest, OnlyTheOwnLeagueIsOpenToEverybody)
{
    // One point short of the limit, so the update ends before it asks the server.
    Player().EloRating = Tables.GlobalRankingUnlockElo - 1;
    Update(World);
    EXPECT_TRUE(World.Records().empty());
    EXPECT_EQ(CallsOf("GetTop100Players_V2"), 0);
    RankingContainer league(RankingRegionMode::Local);
    Update(league);
    EXPECT_FALSE(league.Records().empty());
}

TEST_F(RankingTest, MaintenanceAndFailureLeaveTheListAsItWas)
{
    SetRows(100, 3010);
    Update(World);
    IsMaintenance = true;
    Rows.clear();
    Update(World);
    EXPECT_TRUE(World.IsMaintenance());
    EXPECT_EQ(World.Records().size(), 100u);

    // The exception leaves Load before Take is reached, so the rows are not touched.
    Backend.Refuse("GetTop100Players_V2", ResponseStatus::NoPermission);
    EXPECT_THROW(Update(World), BackendException);
    EXPECT_EQ(World.Records().size(), 100u);
}

} // namespace
} // namespace Orvanne::Kestrune
