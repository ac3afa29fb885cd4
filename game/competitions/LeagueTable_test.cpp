/*
 * Tests the order of the league table, what a league match costs and the order of the result rows.
 * Leagues are written as strings of W and L, one letter a day, and tables are read back as lists
 * of days, so an expected order fits on one line. The tests of price and results change the player
 * in place and compute the answer anew from him.
 */
#include "game/competitions/LeagueMatchOffer.h"
#include "game/competitions/LeagueTable.h"
#include "game/competitions/ResultRow.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/rules/Leagues.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/player/testing/PlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

/// 'W' and 'L': matches that the player has won and lost.
League LeagueAfter(std::string_view results, int matches = 9)
{
    League league;
    for (int day = 1; day <= matches; ++day) {
        auto match = std::make_shared<LeagueFixtures>("me", "opponent " + std::to_string(day), MatchTypes::League);
        match->day = day;
        // Days beyond the string stay unplayed: "WL" with nine matches leaves days 3 to 9 to play.
        if (day <= static_cast<int>(results.size())) {
            bool isWon = results[static_cast<size_t>(day) - 1] == 'W';
            match->status = FixtureState::Played;
            match->Stats.BottomPlayer.Points = match->score_0 = isWon ? 7 : 3;
            match->Stats.TopPlayer.Points = match->score_1 = isWon ? 3 : 7;
        }
        league.Fixtures.push_back(std::move(match));
    }
    return league;
}

/// Days of the opponents, and 0 for the player.
std::vector<int> DaysOf(const LeagueTable& table)
{
    std::vector<int> days;
    for (const auto& match : table.Rows) {
        days.push_back(match ? match->day : 0);
    }
    return days;
}

TEST(LeagueTable, WhoHasBeatenThePlayerStandsAboveHim)
{
    League league = LeagueAfter("WLWLW");
    LeagueTable table(league, "me");

    EXPECT_EQ(table.OwnPlace, 3);
    // Days 2 and 4 are lost and stand above in order of play, which makes his place 3. The wins
    // follow with the latest first, 5, 3, 1, and then days 6 to 9.
    EXPECT_EQ(DaysOf(table), (std::vector{2, 4, 0, 5, 3, 1, 6, 7, 8, 9}));
}

TEST(LeagueTable, ShowsHowItWasBefore)
{
    League league = LeagueAfter("WLL");
    EXPECT_EQ(LeagueTable::CountPlayed(league, "me"), 3);
    // After two matches the loss of day 3 does not count yet: the day moves to the head of those
    // to meet, and one loss gives place 2.
    LeagueTable before(league, "me", 2);
    EXPECT_EQ(before.OwnPlace, 2);
    EXPECT_EQ(DaysOf(before), (std::vector{2, 0, 1, 3, 4, 5, 6, 7, 8, 9}));
    EXPECT_EQ(LeagueTable(league, "me", 0).OwnPlace, 1);
}

struct CompetitionsTest : PlayerTest
{
    LeagueMatchOffer Offer() { return LeagueMatchOffer::Of(Player(), Tables, Backend.ServerTime); }
};

TEST_F(CompetitionsTest, AMatchCostsABallThenAGemAndNothingWithUnlimitedPlay)
{
    Player().Currency.Energy = 2;
    Player().Currency.NextEnergyRestoreTime = Backend.ServerTime + 90'000;
    LeagueMatchOffer offer = Offer();
    ASSERT_TRUE(offer.Match);
    EXPECT_EQ(offer.Price, (Price{1, CurrencyType::Energy}));
    EXPECT_EQ(offer.Energy, 2);
    EXPECT_EQ(offer.TimeToNextBall, 90'000);
    EXPECT_FALSE(offer.IsOutOfEnergy());

    Player().Currency.Energy = 0;
    EXPECT_TRUE(Offer().IsOutOfEnergy());

    // Energy is still 0 here, so it is the season pass that lifts the need for it.
    Player().Currency.SeasonPass = 1;
    EXPECT_FALSE(Offer().NeedsEnergy());
}

TEST_F(CompetitionsTest, ResultsBeginWithTheLatest)
{
    // Without a result not even the rows of the cups appear.
    EXPECT_TRUE(ResultRow::Of(Player(), Tables).empty());

    *Player().CurrentLeague = LeagueAfter("WL");
    constexpr int64_t day = 86'400;
    // Leagues give their first day in seconds, tournaments their time in milliseconds. Counted in
    // days they are 30 for "new", 20 for the cup and 10 for "old", which is the order expected
    // below.
    Player().LastLeagues = {
        {.ID = "old", .Place = 4, .Level = 1, .FirstDayUS = 10 * day, .DayLengthInSec = day, .MaxDays = 1},
        {.ID = "new", .Place = 2, .Level = 2, .FirstDayUS = 30 * day, .DayLengthInSec = day, .MaxDays = 1}};
    const std::string cup = Tables.Tournaments.Schedule().front()->Id;
    // The second one is the latest of them, on day 40, but its id is not in the schedule, so it
    // gets no row.
    Player().LastTournaments = {{cup, 1, 1, 20 * day * 1000}, {"nobody knows", 1, 1, 40 * day * 1000}};
    Player().AgentHighlights = {{.Opponent = {.Id = "boris", .Name = "Boris"}, .AgentScore = 7, .OpponentScore = 5}};

    std::vector<ResultRow> rows = ResultRow::Of(Player(), Tables);
    // A heading and two matches, a heading and the agent's match, a heading and three
    // competitions, a heading and two rows of cups: 3 + 2 + 4 + 3.
    ASSERT_EQ(rows.size(), 12u);
    EXPECT_FALSE(rows[0].Heading.empty());
    EXPECT_EQ(rows[1].Match->day, 2);
    EXPECT_EQ(rows[2].Match->day, 1);
    EXPECT_FALSE(rows[3].Heading.empty());
    EXPECT_EQ(rows[4].Match->TopPlayer->Name, "Boris") << "whom his agent has met";
    EXPECT_EQ(rows[4].Match->ScoreString(), "7 : 5");
    EXPECT_FALSE(rows[5].Heading.empty());
    EXPECT_EQ(rows[6].Competition->LeagueResult->ID, "new");
    EXPECT_EQ(rows[7].Competition->TournamentResult->ScheduledTournamentId, cup);
    EXPECT_EQ(rows[8].Competition->LeagueResult->ID, "old");
    EXPECT_TRUE(rows[11].Cups->IsNoCups());
}

} // namespace
} // namespace Orvanne::Kestrune
