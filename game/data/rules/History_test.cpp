/*
 * Feeds results and matches to the history rules and checks the kept lists, the cup counts and the
 * trophies made from them. Some calls repeat a result or lack an id, to show what is ignored.
 */
#include "game/data/rules/History.h"

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

using HistoryTest = NewPlayerTest;

TEST_F(HistoryTest, EveryWonTournamentIsOneCupMore)
{
    const std::string& id = Tables.Tournaments.UnlockedSchedule().front()->Id;
    constexpr int64_t in2027 = 1'800'000'000'000;
    // The best level is in the middle, so keeping just the first or the last one would not pass.
    for (int level : {3, 7, 5}) {
        RegisterLastTournament(Player, {id, 1, level, in2027}, Tables);
    }
    RegisterLastTournament(Player, {id, 2, 5, in2027}, Tables);
    // Neither a third place nor an unknown tournament adds a trophy; gold and silver stay the only
    // two.
    RegisterLastTournament(Player, {id, 3, 5, in2027}, Tables);
    RegisterLastTournament(Player, {"gone", 1, 5, in2027}, Tables);
    ASSERT_EQ(Player.TournamentTrophies.size(), 2u);
    const TournamentTrophyData& gold = Player.TournamentTrophies[0];
    EXPECT_EQ(gold.Count, 3);
    EXPECT_EQ(gold.Level, 7);
    EXPECT_EQ(gold.Year, 2027);
    EXPECT_EQ(Player.TournamentTrophies[1].Count, 1);
    // With the six above this makes 14 results; the limit of ten drops the first four, three golds
    // and the silver, which leaves the third place in front.
    for (int i = 0; i < 8; ++i) {
        RegisterLastTournament(Player, {id, 4, i, in2027}, Tables);
    }
    EXPECT_EQ(Player.LastTournaments.size(), 10u);
    EXPECT_EQ(Player.LastTournaments.front().Position, 3) << "the oldest are gone";
}

TEST_F(HistoryTest, ALeagueGivesItsCupOnce)
{
    Player.LeagueLevel = 6;
    EXPECT_EQ(GetLeagueCupLevel(Player, 3), 0);
    LeagueResult league;
    league.Place = 3;
    league.Level = 4;
    league.FirstDayUS = 1000;
    RegisterLastLeague(Player, league, Tables);
    RegisterLastLeague(Player, league, Tables);
    EXPECT_EQ(Player.Statistics.TotalBronzeCups, 1);
    ASSERT_EQ(Player.LeagueTrophies.size(), 1u);
    EXPECT_EQ(Player.LeagueTrophies[0].MarkerId, "Bronze.4");
    EXPECT_EQ(GetLeagueCupLevel(Player, 3), 4);
    EXPECT_EQ(GetLeagueCupLevel(Player, 2), 6) << "the current league stands in";
    // With the stored level at 0 the kept results decide: levels 4 and 5 for third place give 5.
    Player.Statistics.BronzeCupLevel = 0;
    Player.LastLeagues.push_back(league);
    Player.LastLeagues.back().Level = 5;
    EXPECT_EQ(GetLeagueCupLevel(Player, 3), 5) << "old accounts have no cup levels";
}

TEST_F(HistoryTest, AStoredRecordingFindsItsMatch)
{
    // Twelve are registered and ten kept, so 11 to 2 remain, newest first.
    for (int i = 0; i < 12; ++i) {
        auto fixture = std::make_shared<LeagueFixtures>();
        fixture->id = std::to_string(i);
        RegisterLastMatch(Player, fixture);
    }
    RegisterLastMatch(Player, std::make_shared<LeagueFixtures>());
    auto stored = std::make_shared<LeagueFixtures>();
    stored->id = "10";
    stored->replayUrl = "there";
    // Match 10 is known, so it takes the recording and keeps its place as the second newest.
    RegisterLastMatch(Player, stored);
    EXPECT_EQ(Player.Statistics.LastMatches.size(), 10u);
    ASSERT_EQ(Player.LastMatches().size(), 3u);
    EXPECT_EQ(Player.LastMatches()[0]->id, "11");
    EXPECT_EQ(Player.LastMatches()[1]->replayUrl, "there");
}

TEST_F(HistoryTest, AnAgentsHighlightIsWonOnTheTopSide)
{
    MatchHighlightInfo highlight;
    highlight.AgentScore = 7;
    highlight.OpponentScore = 2;
    auto fixture = ConvertHighlightInfoToFixture(highlight, Player);
    EXPECT_EQ(fixture->playerID_1, "me");
    EXPECT_EQ(fixture->ScoreString(), "7 : 2") << "his own points first, as everywhere";
    EXPECT_TRUE(fixture->IsVictory());
}

TEST_F(HistoryTest, CupsOfFinishedLeaguesAreCountedWhereTheServerDidNot)
{
    // Two first places, one second and one third are counted; the fourth brings no cup, and the 7
    // silver cups set below stay as they are.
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

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
