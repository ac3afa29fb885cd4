/*
 * Checks the table by itself, then through the controller with a backend whose answers are set
 * here. HourlyTest builds a table of 149 rivals at a full hour and moves it on by passing times
 * in. HourlyControllerTest adds the server's answers and a folder for stored files, and HourIsOver
 * plays one match and then moves the server's clock on by an hour. The fixture's Table and the
 * controller's Hour::Table() are two separate tables.
 */
#include "engine/storage/Folders.h"
#include "game/competitions/HourlyLeaderboardController.h"
#include "game/core/TimeUtility.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/testing/PlayerTest.h"

#include <unistd.h>

namespace Orvanne::Kestrune {
namespace {

constexpr int64_t Minute = TimeUtility::MinuteLength;

struct HourlyTest : PlayerTest
{
    HourlyTest()
    {
        Player().Name = "Lena";
        for (int i = 0; i < 149; ++i) {
            LeaderboardRecord& row = Participants.emplace_back();
            row.PlayerId = "rival " + std::to_string(i);
            // The quotes have to be escaped in JSON; IsStoredAndReadAgain reads such a name back.
            row.Name = "Rival \"" + std::to_string(i) + "\"";
            row.EloRating = 1500 - i;
            // Equal for all, so the stable sorts in PrepareRivals leave them in this order. It is
            // also stored as exactly 50 percent, so nothing is lost in reading.
            row.WinProbability = 0.5f;
        }
        Begin(Start);
    }
    void Begin(int64_t time) { Table.Begin(Participants, Player(), Tables, time); }
    std::vector<int> PointsOfRivals() const
    {
        // In the order of the table: the front is the best rival, index 9 the tenth best.
        std::vector<int> points;
        for (const LeaderboardRecord& row : Table.LeaderList) {
            if (!row.IsUser) {
                points.push_back(row.Points);
            }
        }
        return points;
    }

    /// Of an hour.
    int64_t Start = Backend.ServerTime - Backend.ServerTime % TimeUtility::HourLength;
    std::vector<LeaderboardRecord> Participants;
    HourlyLeaderboardData Table;
};

TEST_F(HourlyTest, RivalsPlayThroughTheHourHoweverOftenOneLooks)
{
    ASSERT_EQ(Table.LeaderList.size(), 150u);
    // The table begins at the full hour, so no slot has passed yet.
    EXPECT_EQ(PointsOfRivals().front(), 0);

    Table.Advance(Start + 30 * Minute);
    std::vector<int> half = PointsOfRivals();
    EXPECT_GT(half.front(), 0);
    for (int look = 0; look < 20; ++look) {
        // The same time again leaves no slot between the last update and now.
        Table.Advance(Start + 30 * Minute);
    }
    EXPECT_EQ(PointsOfRivals(), half);

    Table.Advance(Start + 60 * Minute);
    std::vector<int> whole = PointsOfRivals();
    EXPECT_GT(whole.front(), half.front());
    // Nobody plays on after the end.
    Table.Advance(Start + 300 * Minute);
    EXPECT_EQ(PointsOfRivals(), whole);
    // A player with an ordinary hour can be among the first, but not for nothing.
    EXPECT_GT(whole[9], 14);
    EXPECT_LT(whole[9], 100);
}

TEST_F(HourlyTest, PointsLiftThePlayerAboveHisEquals)
{
    // All 150 have 0 points and the block of equals is cut at place 100, so the index is (0 + 99)
    // / 2 = 49.
    EXPECT_EQ(Table.PlayerPlace(), 50) << "in the middle of those who have not begun";
    Table.AddPoints(7, "rival 3", 4, Start + 5 * Minute);
    EXPECT_EQ(Table.PlayerPlace(), 1);
    EXPECT_TRUE(Table.IsPlayerRewarded());
    // With 4 points he is the only rival who has any, so he comes right after the player.
    EXPECT_EQ(Table.LeaderList[1].PlayerId, "rival 3");
    EXPECT_EQ(Table.LeaderList[1].Points, 4);

    Table.Advance(Start + 60 * Minute);
    int place = Table.PlayerPlace();
    EXPECT_GT(place, 1);
    const auto& rows = Table.LeaderList;
    // The row above has the index place - 2. It must have more than 7 points, since the player
    // stands before his equals.
    EXPECT_TRUE(place > 100 - 1 || rows[static_cast<size_t>(place) - 2].Points > 7);
    EXPECT_LE(place, 100) << "he stays in sight";
}

TEST_F(HourlyTest, AMatchAtTheEndCountsInTheNextHourToo)
{
    // The match and the new table are 30 seconds apart, within the minute in which Begin carries
    // points over.
    Table.AddPoints(7, "", 0, Start + 60 * Minute - 20'000);
    Begin(Start + 60 * Minute + 10'000);
    EXPECT_EQ(Table.Points, 7);
    // The Begin before this one has cleared LastAddedPoints, so the match is not carried a second
    // time.
    Begin(Start + 120 * Minute);
    EXPECT_EQ(Table.Points, 0);
}

TEST_F(HourlyTest, IsStoredAndReadAgain)
{
    Table.AddPoints(12, "", 0, Start + 5 * Minute);
    Table.Advance(Start + 20 * Minute);
    // Goes through text, not just through the Json value, so writing and parsing are covered too.
    HourlyLeaderboardData read = HourlyLeaderboardData::Read(Json::Parse(Table.Write().Write()), Player().ID);
    EXPECT_EQ(read.Points, 12);
    EXPECT_EQ(read.PlayerPlace(), Table.PlayerPlace());
    EXPECT_EQ(read.EndTime(), Table.EndTime());
    EXPECT_EQ(read.LeaderList[5].Name, Table.LeaderList[5].Name);
    // The others go on where they were.
    Table.Advance(Start + 60 * Minute);
    // Both play slots 6 to 17 by themselves. They agree only if the hour, the last update and the
    // order of the rows were kept, as the draws follow that order.
    read.Advance(Start + 60 * Minute);
    EXPECT_EQ(read.Write(), Table.Write());

    // No row has this id, so PlayerPlace gives 0 and Read throws.
    EXPECT_THROW(HourlyLeaderboardData::Read(Table.Write(), "somebody else"), JsonError);
    EXPECT_THROW(HourlyLeaderboardData::Read(Json::Parse("{}"), Player().ID), JsonError);
}

struct HourlyControllerTest : HourlyTest
{
    HourlyControllerTest()
    {
        // Participants is read when the call comes, so a derived fixture can still shorten the
        // list in its constructor.
        Backend.Answer("Get150HourlyLeaderboardPlayers",
                       [this](const JsonDictionary&) { return ToJson(Participants); });
        Backend.Answer("GetJsonToHourlyLeaderboard", [](const JsonDictionary&) { return Json(); });
        Backend.Answer("SendJsonToHourlyLeaderboard", [](const JsonDictionary&) { return JsonDictionary(); });
        Folders::SetData(Folder);
    }
    ~HourlyControllerTest() override { std::filesystem::remove_all(Folder); }

    // Runs at most 600 frames, so a task that never ends fails the test instead of blocking it.
    // The assertion needs a function that returns nothing, and it leaves only Finish: the caller
    // goes on after a failure.
    template <class T>
    void Finish(const Task<T>& task)
    {
        for (int frame = 0; frame < 600 && !task.IsCompleted(); ++frame) {
            Backend.World.Frame(0.1f);
        }
        ASSERT_TRUE(task.IsCompleted());
    }

    // The process id keeps tests that run at the same time out of each other's folder.
    std::filesystem::path Folder = std::filesystem::temp_directory_path() / ("hourly-test-" + std::to_string(getpid()));
};

TEST_F(HourlyControllerTest, ATableBeginsOnceAndIsKept)
{
    using Hour = HourlyLeaderboardController;
    Task<bool> first = Hour::Refresh();
    // Asked before a frame has run for the first one; the players must still be fetched only once.
    Task<bool> second = Hour::Refresh();
    Finish(first);
    Finish(second);
    EXPECT_EQ(Hour::Table().LeaderList.size(), 150u);
    EXPECT_EQ(CallsOf("Get150HourlyLeaderboardPlayers"), 1);
    EXPECT_TRUE(std::filesystem::exists(Folder / "HourlyLeaderboardData.json"));
    EXPECT_FALSE(Hour::IsRewardAvailable());
}

/// The player has scored in the first minutes, and nobody else after him; then the hour strikes.
struct HourIsOver : HourlyControllerTest
{
    HourIsOver()
    {
        Participants.resize(9); // he is among the first ten in any case
        Player().Name = "Lena";
        Finish(Hour::Refresh());
        MatchEndEventArgs match;
        match.MatchInfo = std::make_shared<MatchInfo>();
        match.MatchInfo->Type = MatchTypes::League;
        match.MatchInfo->OpponentData = std::make_shared<PlayerData>();
        match.Statistics = std::make_shared<MatchStatisticsData>();
        // The player's 7 become his points in the table.
        match.Score = Score(7, 3);
        HourlyLeaderboardController::Initialize();
        Judge::MatchEnded.Invoke(match);
        EXPECT_EQ(Hour::Table().Points, 7);
        EXPECT_FALSE(Hour::IsRewardAvailable());
        Backend.ServerTime += TimeUtility::HourLength;
        Finish(Controller.Ask("GetJsonToHourlyLeaderboard")); // the clock comes with any answer
    }
    /// Achievements count matches too, and this server doesn't know them.
    ~HourIsOver() override { Backend.World.TakeReports(); }

    using Hour = HourlyLeaderboardController;
};

TEST_F(HourIsOver, TheRewardIsTakenOnceAndTheNextTableBegins)
{
    ASSERT_TRUE(Hour::IsRewardAvailable());
    Backend.Answer("ClaimHourlyLeaderboardReward", [](const JsonDictionary&) {
        return JsonDictionary{{"reward", JsonDictionary{{"coins", 25}}}};
    });
    int coins = Player().Currency.GoldCoins;
    Finish(Hour::ClaimReward());
    // Compared with the amount before the claim, so the player's starting coins do not matter.
    EXPECT_EQ(Player().Currency.GoldCoins, coins + 25);
    Finish(Hour::Refresh());
    EXPECT_FALSE(Hour::IsRewardAvailable());
    // The match is an hour old by now, too old for Begin to carry its points over.
    EXPECT_EQ(Hour::Table().Points, 0);
    // The nine participants and the player.
    EXPECT_EQ(Hour::Table().LeaderList.size(), 10u);
}

TEST_F(HourIsOver, ARefusedRewardDoesNotKeepTheOldTable)
{
    Backend.Refuse("ClaimHourlyLeaderboardReward", ResponseStatus::NoPermission);
    Task<RewardData> claim = Hour::ClaimReward();
    Finish(claim);
    // The refusal reaches whoever waits for the claim, and still the next Refresh must begin a new
    // table.
    EXPECT_THROW(claim.Result(), BackendException);
    Finish(Hour::Refresh());
    EXPECT_FALSE(Hour::IsRewardAvailable());
    EXPECT_EQ(Hour::Table().Points, 0);
}

} // namespace
} // namespace Orvanne::Kestrune
