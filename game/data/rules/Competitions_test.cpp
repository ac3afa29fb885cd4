/*
 * Checks cups, match history, tournament times and crowd density against real game tables and
 * hand-built players. Tests that need a tournament take the first of the unlocked schedule, which
 * Tables fills before handing out the data. Results are registered through the same functions that
 * the game rules offer, and the tests then read the statistics, trophies and histories left on the
 * player. Expected times and densities are small enough to follow by hand.
 */
#include "game/data/rules/Competitions.h"

#include "engine/math/Random.h"
#include "game/data/GameData.h"
#include "game/data/League.h"
#include "game/data/LeagueFixtures.h"
#include "game/data/PlayerData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using namespace PlayerDataUtility;

// Generates the schedule before returning, so tests should reach the tables through here and not
// through the instance directly.
const GameData& Tables()
{
    GameData& data = GameData::Instance();
    data.Tournaments.GenerateTournamentsIfNecessary(2028);
    return data;
}

const TournamentScheduleRecord& AnnualTournament()
{
    return *Tables().Tournaments.UnlockedSchedule().front();
}

TEST(Competitions, EveryWonTournamentIsOneCupMore)
{
    PlayerData player;
    const std::string& id = AnnualTournament().Id;
    // Unix milliseconds that fall in January 2027, which the trophy's year is checked against.
    constexpr int64_t in2027 = 1'800'000'000'000;
    // The highest level is in the middle, so keeping the first or the last one would fail the
    // check for 7.
    for (int level : {3, 7, 5}) {
        RegisterLastTournament(player, {id, 1, level, in2027}, Tables());
    }
    RegisterLastTournament(player, {id, 2, 5, in2027}, Tables());
    RegisterLastTournament(player, {id, 3, 5, in2027}, Tables());
    // No such tournament is scheduled, so this win enters the history but gives no cup.
    RegisterLastTournament(player, {"gone", 1, 5, in2027}, Tables());
    ASSERT_EQ(player.TournamentTrophies.size(), 2u);
    const TournamentTrophyData& gold = player.TournamentTrophies[0];
    EXPECT_EQ(gold.Count, 3);
    EXPECT_EQ(gold.Level, 7);
    EXPECT_EQ(gold.Year, 2027);
    EXPECT_EQ(player.TournamentTrophies[1].Count, 1);
    // Six results are already registered, so these make 14. The first four, three golds and a
    // silver, drop out, and the third place becomes the oldest.
    for (int i = 0; i < 8; ++i) {
        RegisterLastTournament(player, {id, 4, i, in2027}, Tables());
    }
    EXPECT_EQ(player.LastTournaments.size(), 10u);
    EXPECT_EQ(player.LastTournaments.front().Position, 3) << "the oldest are gone";
}

TEST(Competitions, TheListBeginsWithWhatCanBeWonNow)
{
    PlayerData player;
    player.Level = 5;
    player.Season.Id = 7;
    constexpr int64_t time = 1'800'000'000'000;
    auto visible = GetVisibleTournaments(player, Tables(), time);
    ASSERT_GE(visible.size(), 3u);
    EXPECT_TRUE(std::none_of(visible.begin(), visible.end(), [](const auto& each) { return each->Tournament->IsPro; }));
    auto isWaiting = [&](const auto& each) { return !IsTournamentStarted(player, *each, time); };
    // Nothing is won yet, so the waiting time decides: those that can start now have 0 and stand
    // before all that wait.
    EXPECT_TRUE(std::is_partitioned(visible.begin(), visible.end(), std::not_fn(isWaiting)));

    auto won =
        std::find_if(visible.begin(), visible.end(), [](const auto& each) { return !each->Tournament->IsUnlimited; });
    TournamentsData::Record last = *won;
    // The same number as the player's season, so this tournament counts as won now. It is the only
    // completed one, and therefore goes to the very end.
    player.Tournaments.GetTournamentInstance(*last).LastWinSeason = 7;
    EXPECT_EQ(GetVisibleTournaments(player, Tables(), time).back(), last);

    player.Currency.AllTournaments = true;
    // Level and league are raised as well, because owning all tournaments does not by itself let
    // pro ones through.
    player.Level = 20;
    player.LeagueLevel = 10;
    // Compares shared pointers, so both the records and their order must match the schedule.
    EXPECT_EQ(GetVisibleTournaments(player, Tables(), time), Tables().Tournaments.UnlockedSchedule());
}

TEST(Competitions, ALeagueGivesItsCupOnce)
{
    PlayerData player;
    player.LeagueLevel = 6;
    // No league is finished, so the answer is 0 although the current league level is 6.
    EXPECT_EQ(GetLeagueCupLevel(player, 3), 0);
    LeagueResult league;
    league.Place = 3;
    league.Level = 4;
    league.FirstDayUS = 1000;
    RegisterLastLeague(player, league, Tables());
    // The same first day as before, so the cup must not be counted again.
    RegisterLastLeague(player, league, Tables());
    EXPECT_EQ(player.Statistics.TotalBronzeCups, 1);
    ASSERT_EQ(player.LeagueTrophies.size(), 1u);
    EXPECT_EQ(player.LeagueTrophies[0].MarkerId, "Bronze.4");
    EXPECT_EQ(GetLeagueCupLevel(player, 3), 4);
    EXPECT_EQ(GetLeagueCupLevel(player, 2), 6) << "the current league stands in";
    // With the stored level cleared, the answer has to come from the history, where third places
    // at levels 4 and 5 give 5.
    player.Statistics.BronzeCupLevel = 0;
    player.LastLeagues.push_back(league);
    player.LastLeagues.back().Level = 5;
    EXPECT_EQ(GetLeagueCupLevel(player, 3), 5) << "old accounts have no cup levels";
}

TEST(Competitions, AStoredRecordingFindsItsMatch)
{
    PlayerData player;
    // Twelve matches leave 11 down to 2, newest first.
    for (int i = 0; i < 12; ++i) {
        auto fixture = std::make_shared<LeagueFixtures>();
        fixture->id = std::to_string(i);
        RegisterLastMatch(player, fixture);
    }
    // A fixture without an id is ignored and must not push out a real match.
    RegisterLastMatch(player, std::make_shared<LeagueFixtures>());
    auto stored = std::make_shared<LeagueFixtures>();
    // The second newest match: it is updated where it stands, at index 1, and the list does not
    // grow.
    stored->id = "10";
    stored->replayUrl = "there";
    RegisterLastMatch(player, stored);
    EXPECT_EQ(player.Statistics.LastMatches.size(), 10u);
    // LastMatches gives three, though ten are stored.
    ASSERT_EQ(player.LastMatches().size(), 3u);
    EXPECT_EQ(player.LastMatches()[0]->id, "11");
    EXPECT_EQ(player.LastMatches()[1]->replayUrl, "there");
    EXPECT_EQ(CountAvailableHighlights(player), 1);
}

TEST(Competitions, AnAgentsHighlightIsWonOnTheTopSide)
{
    MatchHighlightInfo highlight;
    // The player is on the second side, so his 7 is the latter number in the score string.
    highlight.AgentScore = 7;
    highlight.OpponentScore = 2;
    PlayerData player;
    player.ID = "me";
    auto fixture = ConvertHighlightInfoToFixture(highlight, player);
    EXPECT_EQ(fixture->playerID_1, "me");
    EXPECT_EQ(fixture->ScoreString(), "2 : 7");
    EXPECT_TRUE(fixture->IsVictory());
}

TEST(Competitions, TimesOfTournaments)
{
    TournamentScheduleRecord scheduled{"spring", nullptr, 0, 1000, 5000};
    struct Case
    {
        int64_t time;
        /// Of the player's next turn; 0 for none.
        int64_t turn;
        int64_t toStart;
        int64_t toEnd;
    };
    // Start is 1000 and end 5000. The rows are before the opening, at the opening, waiting for a
    // turn at 2500, at that turn, and after the end, where both times stop at 0 instead of going
    // negative.
    for (const Case& test : {Case{400, 0, 600, 4600}, {1000, 0, 0, 4000}, {2000, 2500, 500, 3000},
                             {2500, 2500, 0, 2500}, {6000, 2500, 0, 0}}) {
        PlayerData player;
        if (test.turn > 0) {
            player.Currency.NextTournamentTimes["spring"] = test.turn;
        }
        EXPECT_EQ(GetTimeToTournamentStart(player, scheduled, test.time), test.toStart) << test.time;
        EXPECT_EQ(GetTimeToTournamentEnd(scheduled, test.time), test.toEnd) << test.time;
        EXPECT_EQ(IsTournamentStarted(player, scheduled, test.time), test.toStart == 0) << test.time;
    }

    PlayerData player;
    // The end time alone is not enough: without a current tournament nothing can expire.
    player.ActiveTournamentData.EndTime = 500;
    EXPECT_FALSE(IsTournamentExpired(player, 501)) << "he is in none";
    player.ActiveTournamentData.CurrentTournament = AnnualTournament().Id;
    EXPECT_TRUE(IsTournamentExpired(player, 501));
    EXPECT_EQ(GetTournamentDuration(player, 200), 300);
    // -1 would be less than any current time, so this shows that it is not taken for a past end.
    player.ActiveTournamentData.EndTime = -1;
    EXPECT_FALSE(IsTournamentExpired(player, 501));
    EXPECT_EQ(GetTournamentDuration(player, 200), -1);
}

TEST(Competitions, TheStandsFillTowardsTheFinal)
{
    UniformRandom random(5);
    PlayerData player;
    player.ID = "me";
    // Neither league nor tournament gives progress 0, which cancels the random part, so an exact
    // comparison holds.
    EXPECT_EQ(GetCrowdDensity(player, Tables(), random), 0.45f);
    player.CurrentLeague = std::make_shared<League>();
    auto fixture = std::make_shared<LeagueFixtures>("me", "she", MatchTypes::League);
    // The densities below follow the day of the second fixture, in which the player is named
    // first.
    player.CurrentLeague->Fixtures = {std::make_shared<LeagueFixtures>("she", "me", MatchTypes::League), fixture};
    fixture->day = 1;
    EXPECT_EQ(GetLeagueCrowdDensity(player, random), 0.45f);
    fixture->day = 5;
    // Half way: 0.45 plus a quarter of 0.5 to 0.55 is 0.575 to 0.5875, so the tolerance covers any
    // draw.
    EXPECT_NEAR(GetLeagueCrowdDensity(player, random), 0.58f, 0.01f);
    // The club divides by 9: (4 / 9) squared is about 0.198, which gives 0.549 to 0.559.
    EXPECT_NEAR(GetCrowdDensity(player, Tables(), random), 0.55f, 0.01f);
    fixture->day = 9;
    EXPECT_GE(GetLeagueCrowdDensity(player, random), 0.95f);
    // The last round is full by the tournament's own measure, but one step short by the club's, as
    // the two expectations below show.
    fixture->day = AnnualTournament().Tournament->Rounds;
    player.ActiveTournamentData = {AnnualTournament().Id, 0, 1, {fixture}};
    EXPECT_GE(GetTournamentCrowdDensity(player, Tables(), random), 0.95f);
    EXPECT_LT(GetCrowdDensity(player, Tables(), random), 0.9f) << "there is more to come";
}

TEST(Competitions, PlacesHaveTheirEndings)
{
    // 12 is here because its last digit alone would suggest "nd".
    for (auto [place, text] : {std::pair{1, "1st place"}, {3, "3rd place"}, {10, "10th place"}, {12, "12th place"}}) {
        EXPECT_EQ(GetLocalizedPlace(place), text);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
