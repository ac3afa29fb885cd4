/*
 * Plays sixty next matches against a scripted backend and counts whom the player is to meet, by
 * the first word of the opponent's id. The constructor loads the table of the hour before a test
 * starts, so its rows are fixed. A test then picks the day of the league and whether the players
 * behind those rows can still be fetched. Tasks get on as the simulated world is stepped, which is
 * what Finish does.
 */
#include "game/competitions/LeagueOpponent.h"

#include "game/competitions/HourlyLeaderboardController.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/player/testing/PlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

struct LeagueOpponentTest : PlayerTest
{
    LeagueOpponentTest()
    {
        Player().Name = "Lena";
        Player().EloRating = 1500;
        Player().Statistics.ActualWinRate = 0.5f;
        // The first twenty are 200 points above the player's 1500 and the last twenty 10 below,
        // with level and win probability alike in both halves. So the rating alone tells them
        // apart, and a "strong" one among the met would show up as a third name.
        Backend.Answer("Get150HourlyLeaderboardPlayers", [this](const JsonDictionary&) {
            std::vector<LeaderboardRecord> rows(40);
            for (size_t i = 0; i < rows.size(); ++i) {
                rows[i].PlayerId = (i < 20 ? "strong " : "known ") + std::to_string(i);
                rows[i].Name = "Rival";
                rows[i].Level = Player().Level;
                rows[i].EloRating = i < 20 ? 1700 : 1490;
                rows[i].WinProbability = 0.5f;
            }
            return ToJson(rows);
        });
        Backend.Answer("GetLeagueOpponent", [this](const JsonDictionary&) {
            return Json(JsonDictionary{{"opponentData", Somebody("server's")}});
        });
        // Hands back the id that was asked for, so an opponent can be traced to his row of the
        // table.
        Backend.Answer("GetCustomUserData_Brief", [this](const JsonDictionary& asked) {
            return Somebody(IsSomebodyThere ? *asked.Find("UserID_or_Email")->AsText() : "");
        });
        Backend.Answer("GetJsonToHourlyLeaderboard", [](const JsonDictionary&) { return Json(); });
        Backend.Answer("SendJsonToHourlyLeaderboard", [](const JsonDictionary&) { return JsonDictionary(); });
        HourlyLeaderboardController::Initialize();
        Finish(HourlyLeaderboardController::Refresh());
    }
    Json Somebody(const std::string& id)
    {
        if (id.empty()) {
            return "nobody";
        }
        auto somebody =
            PlayerDataUtility::CreateNewPlayer(id, Tables.DefaultMaleCharacter, Tables, Backend.ServerTime, Random);
        somebody->Agent.PrimaryAcDataUrl = somebody->Agent.SecondaryAcDataUrl = "http://files/agent";
        return somebody->Write();
    }
    template <class T>
    T Finish(Task<T> task)
    {
        // At most 600 frames of 0.1 s, a minute of simulated time, so a task that does not end
        // cannot hang the test.
        for (int frame = 0; frame < 600 && !task.IsCompleted(); ++frame) {
            Backend.World.Frame(0.1f);
        }
        return task.Result();
    }
    /// Of the next match, by the first word of his name; and how often.
    std::map<std::string, int> Meet(int day)
    {
        std::map<std::string, int> met;
        auto fixture = Player().CurrentLeague->GetNextFixture(Player().ID);
        for (int match = 0; match < 60; ++match) {
            fixture->day = day;
            // One fixture object serves for the sixty matches; the new id, "3.0", "3.1" and so on,
            // makes it another match whose opponent is drawn afresh.
            fixture->id = std::to_string(day) + "." + std::to_string(match);
            std::string id = Finish(FindNextLeagueOpponent())->ID;
            EXPECT_EQ(Finish(FindNextLeagueOpponent())->ID, id) << "who was announced comes";
            EXPECT_EQ(fixture->playerID_1, id);
            // "known 23" counts as "known"; "server's" has no space, so find gives npos and the id
            // stays whole.
            ++met[id.substr(0, id.find(' '))];
        }
        Backend.World.TakeReports(); // nobody here has an agent
        return met;
    }

    // Read at the time of the call, so a test can still change it after the constructor.
    bool IsSomebodyThere = true;
};

TEST_F(LeagueOpponentTest, LaterInALeagueHeMeetsSomebodyFromTheTableOfTheHour)
{
    EXPECT_EQ(Meet(2), (std::map<std::string, int>{{"server's", 60}}));
    std::map<std::string, int> met = Meet(3);
    EXPECT_EQ(met.size(), 2u);
    // Three in ten of 60 are 18. The standard deviation is about 3.5, so a margin of 9 leaves room
    // for chance.
    EXPECT_NEAR(met["known"], 18, 9);
    EXPECT_NEAR(met["server's"], 42, 9);
}

TEST_F(LeagueOpponentTest, TheServerNamesOneWhenHeIsGone)
{
    // The table still has its rows, but what comes for them is no player, so even on day 3 the
    // server's one takes all sixty.
    IsSomebodyThere = false;
    EXPECT_EQ(Meet(3), (std::map<std::string, int>{{"server's", 60}}));
}

} // namespace
} // namespace Orvanne::Kestrune
