/*
 * Tests what the passing of time does to a player, through the requests that a game sends.
 * Server.Now is the clock, and the tests set it by hand, forwards and backwards. Lena.LogIn()
 * returns the profile as the server then has it, so a test moves the clock, logs in and compares
 * with a profile from before. The times lie close to the limits in AdvanceTime, so a change to
 * those limits can make these tests fail.
 */
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/rules/Tournaments.h"
#include "server/testing/TestPlayer.h"

namespace Orvanne::Kestrune {
namespace {

/// One who may play tournaments.
class AdvanceTimeTest : public ServerTest
{
protected:
    AdvanceTimeTest()
    {
        // LoadPlayer makes a player a developer only while this is set, so it comes before the
        // first login.
        Server.Settings.IsDevelopment = true;
        Server.Start();
        Lena.LogIn();
        Lena.Ask("Debug_SetPlayerLevel", {{"level", 12}});
        Lena.Ask("Dev_SetCoins", {{"count", 10'000}});
        Lena.Ask("Dev_SetPremiumCoins", {{"count", 1'000}});
    }
    std::string Join()
    {
        // A join that fails shows up here, but the test goes on after it.
        EXPECT_EQ(FakeGame::StatusOf(Lena.Ask("JoinTournament", {{"tournamentId", "qtnormal"}})), ResponseStatus::Ok);
        return "qtnormal";
    }
    /// The types of the messages that wait, the oldest first.
    std::vector<std::string> Waiting()
    {
        std::vector<std::string> types;
        // The login comes first, so that what has become due has already left its messages.
        auto player = Lena.LogIn();
        for (const Json& message : player->RawMessages) {
            types.push_back(ToText(FakeGame::At(message, "Type")));
        }
        return types;
    }

    TestPlayer Lena{Server};
};

TEST_F(AdvanceTimeTest, AMonthAwayEndsTheTournamentAndTheSeasonOnce)
{
    std::string tournament = Join();
    auto before = Lena.LogIn();
    // Ids count up from 1 for each player. Confirming the first ones keeps early messages out of
    // the counts below.
    Lena.Ask("ConfirmReadMessages", {{"IDs", JsonList{1, 2, 3, 4, 5, 6, 7, 8, 9}}});
    // Long enough for more than one season to pass, as the check of the season's id below demands.
    Server.Now += 70 * TimeUtility::DayLength;
    std::vector<std::string> messages = Waiting();
    EXPECT_EQ(std::count(messages.begin(), messages.end(), "TMEnd"), 1);
    EXPECT_EQ(std::count(messages.begin(), messages.end(), "SeasonResult"), 1);
    auto after = Lena.LogIn();
    EXPECT_FALSE(PlayerDataUtility::IsJoinedTournament(*after));
    EXPECT_EQ(after->LastTournaments.back().ScheduledTournamentId, tournament);
    // More than one step on, although there was just one SeasonResult: the seasons slept through
    // bring no messages of their own.
    EXPECT_GT(after->Season.Id, before->Season.Id + 1);
    EXPECT_GT(after->Season.EndTime, Server.Now);
    // The end of a season leaves the league as it is.
    EXPECT_EQ(after->CurrentLeague->ID, before->CurrentLeague->ID);
}

TEST_F(AdvanceTimeTest, AMatchEndsInTheTournamentInWhichItBegan)
{
    Join();
    auto player = Lena.LogIn();
    std::string fixture = player->ActiveTournamentData.Fixtures.front()->id;
    // The match begins a minute before the end and its result comes two minutes after it. That is
    // past the minute for loading, so only the noted start keeps the tournament open.
    Server.Now = player->ActiveTournamentData.EndTime - 60'000;
    EXPECT_EQ(FakeGame::StatusOf(Lena.Ask("OnTMStarted", {{"FixtureID", fixture}})), ResponseStatus::Ok);
    Server.Now += 180'000;
    JsonDictionary result = FakeGame::MatchResult(7, 1);
    result["FixtureID"] = fixture;
    JsonDictionary answer = Lena.Ask("SavePlayedTM", result);
    EXPECT_EQ(FakeGame::StatusOf(answer), ResponseStatus::Ok) << Json(answer).Write();
    // Won, but there is no time for the next round.
    EXPECT_EQ(Lena.LogIn()->Statistics.TournamentMatchesWon, 1);
    EXPECT_FALSE(PlayerDataUtility::IsJoinedTournament(*Lena.LogIn()));
}

TEST_F(AdvanceTimeTest, WhoLeftALostMatchComesBackWhenTheTournamentIsOver)
{
    auto leave = [this] {
        Join();
        std::string fixture = Lena.LogIn()->ActiveTournamentData.Fixtures.front()->id;
        EXPECT_EQ(FakeGame::StatusOf(Lena.Ask("OnTMStarted", {{"FixtureID", fixture}})), ResponseStatus::Ok);
        // Three days are far more than the hour for which a start counts and the two hours that it
        // can add.
        Server.Now += 3 * TimeUtility::DayLength;
        return fixture;
    };
    std::string fixture = leave();
    // The login names the match that was left. It must count as played, and its tournament must be
    // among the last ones.
    auto player = Lena.LogIn(fixture, true);
    EXPECT_EQ(player->Statistics.TournamentMatchesPlayed, 1);
    EXPECT_EQ(player->LastTournaments.size(), 1u);

    // Or on another device first, where he enters the next one.
    fixture = leave();
    // This login closes the second tournament, and Join enters a third. The login that still names
    // the old match must not throw him out of the new one.
    Lena.LogIn();
    Join();
    EXPECT_TRUE(PlayerDataUtility::IsJoinedTournament(*Lena.LogIn(fixture, true)));
}

/// The server inside the game has the phone's clock.
TEST_F(AdvanceTimeTest, AClockThatWasAheadOnceTakesNothingAway)
{
    constexpr int64_t day = TimeUtility::DayLength;
    // These requests leave times behind, such as starts, timers and hints. The same ones must work
    // again after the clock has gone back.
    auto play = [this] {
        // Looked up at each call, because play runs twice.
        std::string fixture = Lena.LogIn()->CurrentLeague->GetNextFixture(Lena.Id)->id;
        HintsData hints;
        hints.TimeToOfferJoinClub = Server.Now + day;
        for (const auto& [function, arguments] : std::initializer_list<std::pair<const char*, JsonDictionary>>{
                 {"OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", ""}}},
                 {"OnQMStarted", {}},
                 {"OnTrainingStarted", {{"TrainingType", "Basic"}}},
                 {"CollectDailyReward", {}},
                 {"GetDailyOffers", {}},
                 {"SetHints", {{"Hints", ToJson(hints)}}},
                 {"WatchAdForLeague", {}},
                 {"Get150HourlyLeaderboardPlayers", {{"Level", 1}}}}) {
            EXPECT_EQ(FakeGame::StatusOf(Lena.Ask(function, arguments)), ResponseStatus::Ok) << function;
        }
    };
    // All times are now set a year ahead, and then the clock goes back to where it was.
    Server.Now += 365 * day;
    play();
    Server.Now -= 365 * day;
    auto player = Lena.LogIn();
    const PlayerCurrency& wallet = player->Currency;
    // Left alone, these timers would stay closed for about a year. Mended, they are at most as far
    // off as the limit in each line.
    EXPECT_LE(wallet.NextEnergyRestoreTime, Server.Now + TimeUtility::HourLength);
    EXPECT_LE(wallet.NextQuickMatchEnergyRestoreTime, Server.Now + TimeUtility::HourLength);
    EXPECT_LE(wallet.TrainingPointsRestoreTime, Server.Now + day);
    EXPECT_LE(player->Hints.TimeToOfferJoinClub, Server.Now + day);
    Server.Now += day;
    play();
    // The week in LeaveFutureSeason began with the first login after the clock went back. Eight
    // days have passed since, so Lena must be in the same season as a player who is created now.
    Server.Now += 7 * day;
    EXPECT_EQ(Lena.LogIn()->Season.EndTime, TestPlayer(Server, "new").LogIn()->Season.EndTime);
}

TEST_F(AdvanceTimeTest, AClockThatWasBehindOnceTakesNothingAway)
{
    Join();
    // Points other than zero, so that a reset would show.
    Lena.Ask("Debug_SetSeasonPoints", {{"seasonPoints", 500}});
    auto before = Lena.LogIn();
    // A year back, the season seems to lie in the future, and the login only notes that. Back in
    // the present its start has passed, the note is cleared, and season, points and tournament
    // must be untouched.
    Server.Now -= 365 * TimeUtility::DayLength;
    Lena.LogIn();
    Server.Now += 365 * TimeUtility::DayLength;
    auto after = Lena.LogIn();
    EXPECT_EQ(after->Season.EndTime, before->Season.EndTime);
    EXPECT_EQ(after->Currency.SeasonPoints, before->Currency.SeasonPoints);
    EXPECT_EQ(after->ActiveTournamentData.EndTime, before->ActiveTournamentData.EndTime);
}

TEST_F(AdvanceTimeTest, NobodyHoldsASeasonOpenByBeginningMatches)
{
    auto before = Lena.LogIn();
    Server.Now = before->Season.EndTime - 60'000;
    // The starts come 1 minute before the end and 49, 99 and 149 minutes after it, each within an
    // hour of the one before. The login at 199 minutes still finds the last one running, but the
    // season stays open for only 120 minutes.
    for (int i = 0; i < 4; ++i) {
        Lena.Ask("OnTrainingStarted", {{"ChallengeType", "Timing"}});
        Server.Now += 50 * TimeUtility::MinuteLength;
    }
    EXPECT_GT(Lena.LogIn()->Season.Id, before->Season.Id);
}

TEST_F(AdvanceTimeTest, WhoAsksForHisMatchInTimeGetsItHoweverLongItLoads)
{
    Join();
    auto player = Lena.LogIn();
    // The opponent is asked for one second before the end, and the match starts 29 seconds after
    // it. No start is noted yet, so it is the minute for loading that lets it through.
    Server.Now = player->ActiveTournamentData.EndTime - 1000;
    EXPECT_EQ(FakeGame::StatusOf(Lena.Ask("GetTournamentOpponent")), ResponseStatus::Ok);
    Server.Now += 30'000;
    JsonDictionary started =
        Lena.Ask("OnTMStarted", {{"FixtureID", player->ActiveTournamentData.Fixtures.front()->id}});
    EXPECT_EQ(FakeGame::StatusOf(started), ResponseStatus::Ok) << Json(started).Write();
}

TEST_F(AdvanceTimeTest, ATournamentWhoseTimeIsUpIsOverForWhoAsksHowItEnded)
{
    Join();
    // This still lies within the minute that AdvanceTime leaves for loading. Who asks how it ended
    // must not have to wait for that minute.
    Server.Now = Lena.LogIn()->ActiveTournamentData.EndTime + 1;
    JsonDictionary answer = Lena.Ask("GetTournament");
    // The tournament is gone from the data, and the same answer carries the message about its end.
    EXPECT_EQ(answer["Data"].Write(), "{}");
    EXPECT_NE(answer["Messages"].Write().find("TMEnd"), std::string::npos);
}

} // namespace
} // namespace Orvanne::Kestrune
