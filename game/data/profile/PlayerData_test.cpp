/*
 * Checks that profiles are read, derived and written as the game needs them, from small documents
 * given in place to whole ones of a long-time player. Most tests set up a TestWorld, get the
 * shared tables from a helper and look at the player that comes out. Others fill a player by hand
 * to check caches, history, trophies and skills. The last part damages single values at random and
 * compares what is written afterwards with the undamaged document, to prove that a fault stays in
 * its section.
 */
#include "game/data/profile/PlayerData.h"

#include "engine/data/Format.h"
#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/HistoryRecord.h"
#include "game/data/profile/LeaderboardCache.h"
#include "game/data/profile/PlayersCache.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/testing/LongTimePlayer.h"

#include <gtest/gtest.h>

#include <random>

namespace Orvanne::Kestrune {
namespace {

// The tables are one instance for all tests, so a test that changed them would change them for the
// others too.
GameData& Tables()
{
    GameData& data = GameData::Instance();
    data.Tournaments.GenerateTournamentsIfNecessary(2028);
    return data;
}

// Puts `user` under "UserData" into `root`. Errors are not ignored, and the player is not the main
// one, so his arena follows from his league level.
std::shared_ptr<PlayerData> Read(std::string_view user, std::string_view root = "{}")
{
    Json document = Json::Parse(root);
    (*document.AsDictionary())["UserData"] = Json::Parse(user);
    return PlayerData::Parse(document, false, false, Tables());
}

// One document with many oddities at once: missing keys, nulls, entries of the wrong kind, unknown
// ids and values that contradict each other. The expectations below show which of them wins.
TEST(PlayerData, ReadsWhatOldAccountsHold)
{
    TestWorld world;
    auto player = Read(R"({
        "ID": "p1", "Name": "Lena", "ELO": 1600, "maxEloRating": 1500, "LeagueLevel": 4, "level": 7,
        "Currency": {"Balls": null, "Coin": 12, "PremiumStatusId": "gold", "seasonPoints": 60, "Stats": {"A_L": 2, "A_SP": 1}},
        "season": {"type": "autumn", "level": 1},
        "offers": {"dailyRewards": [{}, 5, {"mainReward": {"coins": 3}}]},
        "Skills": {"power": {"level": 3, "count": 5}, "lob": {"level": 2, "count": 4, "DC": 1}},
        "Inventory": {"equipment": {"6101": {"level": 0, "count": 5}, "x": {"level": 2}, "999999": {"level": 2}}},
        "Statistics": {"MC_L": 3, "MC_Q": 2, "MW_L": 3, "TC": {"paris": {"G": 1}, "paris201810": {"G": 3}},
            "LastFixtures": [{"id": "a", "Ver": 89, "replayUrl": "u"}, {"id": "b", "replayUrl": "u"}, {"id": "c"}, {"id": "d"}]},
        "Hints": {"DS": ["CareerIntro", 12, "12"], "OPM_MC": 20},
        "league": {"ID": "park", "level": 2, "FirstDayUS": 1234567890, "maxDays": 3, "dayLengthInSec": 86400,
            "Fixtures": [{"day": 5, "playerID_1": "p2"}, {"day": 5}],
            "Players": [{"Player": "p2", "UserData": {"ID": "other", "Name": "Max", "league": {"Fixtures": [],
                "Players": [{"Player": "p3", "UserData": {}}]}}}, 7, {"Player": "p4"}]}})",
                       R"({"ACFlags": 3, "LastAgent": [{"S0": 2, "S1": 5, "Op": {"FB": "f", "ELO": 9}}, 4]})");
    EXPECT_EQ(player->MaxEloRating, 1600);
    EXPECT_EQ(player->Currency.GoldCoins, 12);
    EXPECT_EQ(player->Currency.PremiumStatusId, "gold");
    // 2 and 1 from the two entries of "Stats".
    EXPECT_EQ(player->Currency.Stats.TotalWatchedAds(), 3);
    // The 5 between the rewards is dropped, and the days are counted without it: the third entry
    // is day 2.
    ASSERT_EQ(player->Offers.DailyRewards.size(), 2u);
    EXPECT_EQ(player->Offers.DailyRewards[1].Day, 2);
    EXPECT_TRUE(player->Offers.DailyRewards[1].IsCollected());
    // "power" has no "DC" and displays its count of 5, "lob" has one and displays that.
    EXPECT_EQ(player->Skills.GetCard(SkillPointType::Power).DisplayedCount, 5);
    EXPECT_EQ(player->Skills.GetCard(SkillPointType::LobShotSkill).DisplayedCount, 1);
    // Not in the document, so this is the level a card starts with.
    EXPECT_EQ(player->Skills.GetCard(SkillPointType::Speed).Level, 1);
    // No "RacketId" is given, so this is the default racket. Its stored level 0 and count 5 do not
    // hold.
    const auto& racket = *player->PlayerCharacterParams.Racket;
    EXPECT_EQ(racket.Id(), 6101);
    EXPECT_EQ(racket.Level, 1);
    EXPECT_EQ(racket.Count, racket.Card->DefaultCount) << "what everybody has";
    // 3 wins in 3 + 2 matches.
    EXPECT_EQ(player->Statistics.WinRate(), 60);
    // "paris" and "paris201810" mean the same tournament. The later entry replaces the earlier
    // one, so it is 3 and not 1 + 3.
    EXPECT_EQ(player->Statistics.Tournaments.TotalGoldCups(), 3) << "the later of two entries for one tournament";
    // Four fixtures are stored, three are shown. The first had a "replayUrl" but an old "Ver", so
    // its recording is gone; the second keeps its own.
    ASSERT_EQ(player->LastMatches().size(), 3u);
    EXPECT_FALSE(player->LastMatches()[0]->IsRecordingAvailable());
    EXPECT_TRUE(player->LastMatches()[1]->IsRecordingAvailable());
    // The name becomes 250, while 12 and "12" fall together into one step.
    EXPECT_EQ(player->Hints.DisabledSteps, (std::set<int32_t>{12, 250}));
    // The first number comes from "OPM_MC"; the second is absent from the document and keeps its
    // default.
    EXPECT_EQ(player->Hints.MatchesCountToOfferPremiumMembership, 20);
    EXPECT_EQ(player->Hints.MatchesCountToOfferUnlimitedGameplay, 5);
    // 2 against 5. The list also held a 4, which gives no highlight.
    EXPECT_FALSE(player->AgentHighlights.at(0).IsVictory());
    EXPECT_EQ(player->AgentHighlights[0].Opponent.FacebookId, "f");

    const League& league = *player->CurrentLeague;
    // The league says 2, but the player's "LeagueLevel" of 4 prevails.
    EXPECT_EQ(league.Level, 4);
    // 1234567890 turns into 1234568, seven digits rounded, and a 0. An exact division would give
    // other digits and so another id.
    EXPECT_EQ(league.SeasonId(), "park.12345680") << "as the server counts";
    // The stored day 5 is not kept; the second fixture of the list is on day 2.
    EXPECT_EQ(league.Fixtures[1]->day, 2);
    // Of three entries, the 7 is no record and "p4" has no "UserData", so only "p2" remains.
    ASSERT_EQ(league.LeaguePlayers.size(), 1u);
    // The id beside "UserData" beats the "other" inside it, while the name is taken from inside.
    EXPECT_EQ(league.Fixtures[0]->TopPlayer->ID, "p2");
    EXPECT_EQ(league.Fixtures[0]->TopPlayer->Name, "Max");
    // A member's own league is read without its players. Otherwise each member could bring in
    // further members without end.
    EXPECT_TRUE(league.Fixtures[0]->TopPlayer->CurrentLeague->LeaguePlayers.empty()) << "it ends there";
}

// Uses the keys of new leagues. None of the usual ones, such as "FBID" or "ELO", is there, so this
// also shows that reading those afterwards does not wipe what was found.
TEST(PlayerData, ReadsMembersOfALeague)
{
    TestWorld world;
    auto member = Read(R"({"ID": "p7", "FacebookId": "f7", "EloRating": 1600, "MaxEloRating": 1700, "LeagueLevel": 4,
        "Locality": "DE"})");
    EXPECT_EQ(member->FacebookId, "f7");
    EXPECT_EQ(member->EloRating, 1600);
    EXPECT_EQ(member->MaxEloRating, 1700);
    EXPECT_EQ(member->RegionForLeaderboard, "DE");
    EXPECT_EQ(member->CurrentArena, Tables().FirstBalance.GetLeagueByLevel(4)->Arena) << "his matches are played there";
}

// The same racket at the same level must cost each account what its own balance says, with both in
// memory at once.
TEST(PlayerData, AccountsOfBothBalancesLiveSideBySide)
{
    TestWorld world;
    auto old = Read(R"({"ID": "old", "ELO": 1700, "BV": 1})");
    auto fresh = Read(R"({"ID": "new", "ELO": 1700, "BV": 2})");
    const auto& racket = Tables().FindEquipment(6111);
    auto coins = [&](PlayerData& player) {
        // The level is set by hand so that the two prices are for the same upgrade.
        player.Inventory.GetCard(racket)->Level = 1;
        return player.Inventory.GetCard(racket)->CurrentUpgradeInfo().Price.Value;
    };
    EXPECT_GT(coins(*old), coins(*fresh));
    // Compares addresses: what matters is which table is used, not whether the contents are alike.
    EXPECT_EQ(&BalanceOf(*old, Tables()), &Tables().FirstBalance);
    EXPECT_EQ(&BalanceOf(*fresh, Tables()), &Tables().CurrentBalance);
}

// Tells two cases apart: an empty "UserData" is a new player with a default look, while a document
// without "UserData" is an error.
TEST(PlayerData, AnEmptyDocumentIsANewPlayer)
{
    TestWorld world;
    auto player = Read("{}");
    EXPECT_TRUE(player->IsFirstSession());
    EXPECT_EQ(player->PlayerCharacterParams.Character, Tables().DefaultMaleCharacter);
    EXPECT_NE(player->PlayerCharacterParams.Top, nullptr);
    // The level is 1 by default, and the league of that level plays in the default arena.
    EXPECT_EQ(player->CurrentArena, Tables().DefaultArena);
    EXPECT_EQ(player->CurrentLeague, nullptr);
    EXPECT_EQ(player->AverageLeaguePosition(), std::nullopt);
    EXPECT_THROW(PlayerData::Parse(JsonDictionary(), false, true, Tables()), JsonError);
    EXPECT_TRUE(PlayerData::Parse(JsonDictionary(), true, false, Tables())->Name.empty());
    // One report for the call that throws and one for the call that ignores the error; the empty
    // player causes none.
    EXPECT_EQ(world.TakeReports().size(), 2u);
}

// Compares the second writing with the first. The generated document itself would not do, since
// reading adds to it.
TEST(PlayerData, IsTheSameAfterWritingAndReading)
{
    TestWorld world;
    // What is worn comes in with the first reading.
    Json document = PlayerData::Parse(LongTimePlayer(Tables(), 20, 2), false, true, Tables())->Write();
    // Goes through text as well, so that numbers and strings have to survive the JSON writer and
    // parser too.
    auto player = PlayerData::Parse(Json::Parse(document.Write()), false, true, Tables());
    EXPECT_EQ(player->Write().Write(1), document.Write(1));
    // On top of level 3 comes one more for each full level price within the 60 season points.
    EXPECT_EQ(player->Season.AvailableLevel, 3 + 60 / player->Season.ActiveSeason->SeasonPointsLevelPrice)
        << "season points count at once";
    EXPECT_EQ(player->Offers.GetInAppProductOffer(Tables().Products.front()->Id).DynamicReward->Coins, 10);
    EXPECT_EQ(player->ExceptionStep(), "");
}

// Three won matches, an unfinished one and two open ones, with nulls in between that must be
// skipped. Only matches with status 1 count for the table.
TEST(PlayerData, ALeagueAfterAMatchKnowsItsStandings)
{
    TestWorld world;
    auto player = Read(R"({"ID": "me", "LeagueLevel": 5})");
    // Cleared so that any arena set by ParseNextLeague would be noticed at the end.
    player->CurrentArena = nullptr;
    player->ParseNextLeague(
        Json::Parse(R"({"ID": "park", "level": 3, "maxDays": 2, "dayLengthInSec": 2000000, "FirstDayUS": 1000,
        "Players": [null, {"Player": "slow", "UserData": {}}, {"Player": "me", "UserData": {"EloRating": 1700}, "ACDataURL": "there", "ACVersion": 3},
            {"Player": "quick", "UserData": {}}, {"Player": "best", "UserData": {}}],
        "Fixtures": [{"playerID_0": "me", "playerID_1": "slow", "status": 1, "score_0": 5, "score_1": 7, "matchTime": 900}, null,
            {"playerID_0": "quick", "playerID_1": "me", "status": 1, "score_0": 7, "score_1": 5, "matchTime": 800},
            {"playerID_0": "best", "playerID_1": "quick", "status": 2, "score_0": 7},
            {"playerID_0": "best", "playerID_1": "me", "status": 1, "score_0": 8, "score_1": 6},
            {"playerID_0": "best", "playerID_1": "me", "status": 0}, {"id": "next", "playerID_0": "me", "playerID_1": "best"}]})"),
        Tables());
    const League& league = *player->CurrentLeague;
    // Place, order, wins and losses go into one string, so that a failure shows the whole table at
    // once.
    std::string order;
    for (const LeaguePlayer& member : league.LeaguePlayers) {
        order += Format("{0}.{1} {2}:{3} ", member.Position, member.ID, member.leagueWins, member.leagueLoses);
    }
    // "me" lost 5:7, 5:7 and 6:8. The 7 points of "best" against "quick" have status 2 and give
    // neither a win nor a loss. "quick" and "slow" both won 7:5, but in 800 against 900, and the
    // shorter match is placed first although "slow" is listed first.
    EXPECT_EQ(order, "1.best 1:0 2.quick 1:0 3.slow 1:0 4.me 0:3 ");
    EXPECT_EQ(league.Level, 5);
    // 1000 s and two days of 2000000 s make 4001000 s, here in milliseconds. That is more than a
    // signed 32-bit number holds, so the sum must be done in 64 bits.
    EXPECT_EQ(league.EndSeasonTimestamp(), 4'001'000'000);
    // The match with status 0 just before it also has "me" in it, but is not the one returned.
    EXPECT_EQ(league.GetNextFixture("me")->id, "next");
    // The address and version stand beside the member's "UserData", where the agent's keys belong,
    // and the rating stands inside.
    EXPECT_EQ(league.FindPlayerData("me")->Agent.PrimaryAcDataUrl, "there");
    EXPECT_EQ(league.FindPlayerData("me")->Agent.AcVersion, 3);
    EXPECT_EQ(league.FindPlayerData("me")->EloRating, 1700);
    EXPECT_EQ(player->CurrentArena, nullptr) << "he may play a tournament elsewhere";
}

// Times are in milliseconds and passed in, so nothing has to wait here.
TEST(PlayerData, AnswersAboutOthersAgeAndKeepApart)
{
    TestWorld world;
    PlayersCache players;
    auto rival = std::make_shared<PlayerData>();
    rival->ID = "p2";
    players.SetValue(0, rival, true);
    // A player is still good at exactly 60000 and no longer at 60001. The leaderboard below has
    // its limit the other way: 119999 is good, 120000 is not.
    EXPECT_EQ(players.TryGetValue("p2", 60'000, true), rival);
    EXPECT_EQ(players.TryGetValue("p2", 60'001, true), nullptr);
    EXPECT_EQ(players.TryGetValue("p2", 0, false), nullptr) << "too little is known";
    LeaderboardCache tables;
    tables.SetValue("top", -1, 0, "DE", {});
    EXPECT_TRUE(tables.IsValid("top", 0, 119'999, "DE"));
    EXPECT_FALSE(tables.IsValid("top", 0, 120'000, "DE"));
    // Fresh enough, but asked for without the locality "DE" under which it was stored.
    EXPECT_FALSE(tables.IsValid("top", 0, 0));
}

// A win belongs to the running season if its season number says so; the time of the win is asked
// only when there is no number.
TEST(PlayerData, EverybodyHasHisOwnTournamentsAndSeason)
{
    TestWorld world;
    const TournamentScheduleRecord& record = *Tables().Tournaments.Schedule().front();
    struct Case
    {
        std::optional<int32_t> winSeason;
        std::optional<int64_t> winTime;
        bool isWon;
    };
    // With season 5 that began at 500: number 5 wins without a time, number 4 loses in spite of
    // the later time 900, and without a number 500 is just in and 499 is out.
    for (const Case& test : {Case{{}, {}, false}, {5, {}, true}, {4, 900, false}, {{}, 500, true}, {{}, 499, false}}) {
        PlayerData player;
        player.Season.Id = 5;
        player.Season.StartTime = 500;
        // A reference into the player's own tournaments; filling it in changes what the questions
        // below find.
        TournamentInstance& instance = player.Tournaments.GetTournamentInstance(record);
        instance.LastWinSeason = test.winSeason;
        instance.LastWinDate = test.winTime;
        EXPECT_EQ(player.HasWinTheTournamentInThisSeason(record), test.isWon);
        // Only the win is filled in, and a win alone does not count as a try.
        EXPECT_FALSE(player.HasTryTheTournamentInThisSeason(record));
    }
    PlayerData unranked;
    EXPECT_FALSE(unranked.HasWinTheTournamentInThisSeason(record)) << "no season, no win";
}

// Leagues and tournaments come from two lists and have to be merged by time.
TEST(PlayerData, HistoryHasTheLatestFirst)
{
    TestWorld world;
    const TournamentScheduleRecord& record = *Tables().Tournaments.Schedule().front();
    PlayerData player;
    player.LastLeagues = {{.ID = "early", .FirstDayUS = 100}, {.ID = "late", .FirstDayUS = 300}};
    // These times are in milliseconds, those of the leagues in seconds: 200000 ms lie between 100
    // s and 300 s. "unheard" would be the latest, but is not in the schedule and is left out.
    player.LastTournaments = {{record.Id, 1, 8, 200'000}, {"unheard", 1, 8, 400'000}};
    auto history = HistoryRecord::GetHistory(player, Tables());
    ASSERT_EQ(history.size(), 3u);
    EXPECT_EQ(history[0].LeagueResult->ID, "late");
    EXPECT_EQ(history[1].TournamentResult->ScheduledTournamentId, record.Id);
    EXPECT_EQ(history[2].LeagueResult->ID, "early");
}

// Two years of the same tournament are two records in the schedule and in the statistics, yet one
// trophy on the shelf.
TEST(PlayerData, CupsOfOneTournamentAreOneTrophy)
{
    TestWorld world;
    GameData& data = Tables();
    const auto& schedule = data.Tournaments.Schedule();
    auto first = std::find_if(schedule.begin(), schedule.end(),
                              [](const auto& record) { return record->Tournament->IsScheduledByYear(); });
    // The search starts behind the first record and compares the tournament itself, so it finds
    // another date of the same one.
    auto again = std::find_if(std::next(first), schedule.end(),
                              [&](const auto& record) { return record->Tournament == (*first)->Tournament; });
    ASSERT_NE(again, schedule.end());
    PlayerData player;
    player.Statistics.Tournaments.GetStatsForTournament((*first)->Id) = {2, 7, 0, 0, 1'600'000'000'000};
    player.Statistics.Tournaments.GetStatsForTournament((*again)->Id) = {1, 3, 0, 0, 1'700'000'000'000};
    // Not in the schedule, so it must not become a trophy of its own.
    player.Statistics.Tournaments.GetStatsForTournament("unknown").GoldCups = 1;
    player.UpdateTrophies(data);
    ASSERT_EQ(player.TournamentTrophies.size(), 1u);
    const TournamentTrophyData& trophy = player.TournamentTrophies[0];
    // 2 + 1 cups. The year comes from the later of the two times, 1700000000000 ms, which is in
    // November 2023; the other one is in 2020.
    EXPECT_EQ(trophy.Count, 3);
    EXPECT_EQ(trophy.Year, 2023);
    EXPECT_EQ(trophy.MarkerId, (*first)->Tournament->Id + ".1.7");
}

// Measures the bonus of all other items first and then expects exactly the trial racket's share on
// top.
TEST(PlayerData, WornItemsCountOnceAndTheTrialRacketInPlaceOfTheHeldOne)
{
    TestWorld world;
    GameData& data = Tables();
    auto player = Read("{}");
    auto bonus = [&](SkillPointType skill) { return player->FinalSkills.GetCard(skill).EquipmentBonus; };
    ContentList<EquipmentItem> rackets = data.GetEquipment(EquipmentType::Racket);
    // A racket without a bonus at level 1 would prove nothing.
    auto trial = std::find_if(rackets.begin(), rackets.end(),
                              [](const auto& racket) { return !racket->GetLevel(1).Bonuses.empty(); });
    ASSERT_NE(trial, rackets.end());
    auto [skill, value] = (*trial)->GetLevel(1).Bonuses.front();
    player->PlayerCharacterParams.Racket = nullptr;
    player->RecalculateSkills();
    int without = bonus(skill);
    // Called for its effect: it brings the trial racket into the inventory.
    player->Inventory.GetCard(*trial);
    player->PlayerCharacterParams.OverrideRacket = (*trial)->Id;
    // Twice on purpose. The final skills start from the owned ones each time, so the second call
    // must not add the bonus again.
    player->RecalculateSkills();
    player->RecalculateSkills();
    EXPECT_EQ(bonus(skill), without + value);
    player->RecalculateSkills(false);
    EXPECT_EQ(bonus(skill), 0);
}

/// Breaks documents as bad disks, old servers and hackers do.
class Vandal
{
public:
    // The same seed does the same damage, so a failure can be repeated.
    explicit Vandal(unsigned seed) : _random(seed) {}

    /// One value somewhere in there.
    void Break(Json& json)
    {
        Json* place = &json;
        // Goes down until it meets a plain value or an empty container. After each step there is
        // one chance in twelve to stop early, so that now and then a whole list or dictionary is
        // replaced. A section that holds something is never replaced itself, only something in it.
        while (Json* inner = Inner(*place)) {
            place = inner;
            if (Chance(12) == 0) {
                break;
            }
        }
        // Wrong kinds of values, the limits of 32 and 64 bits, a number too large for any integer,
        // a number as text, and containers with unexpected contents.
        static const Json things[] = {nullptr,
                                      true,
                                      -1,
                                      0,
                                      2147483647,
                                      INT64_MIN,
                                      INT64_MAX,
                                      1e300,
                                      "",
                                      "x",
                                      "12",
                                      JsonList{},
                                      JsonList{nullptr, 5},
                                      JsonDictionary{},
                                      JsonDictionary{{"id", 1}}};
        *place = things[Chance(std::size(things))];
    }

private:
    // From 0 to count - 1. The count must not be 0, so callers look for empty containers first.
    size_t Chance(size_t count) { return _random() % count; }
    // Null for plain values and empty containers, which ends the walk. The pointer leads into the
    // document itself, so that the damage is done there and not to a copy.
    Json* Inner(Json& json)
    {
        if (JsonList* list = json.AsList(); list && !list->empty()) {
            return &(*list)[Chance(list->size())];
        }
        JsonDictionary* dictionary = json.AsDictionary();
        return dictionary && !dictionary->IsEmpty()
                   ? dictionary->Find(std::string((dictionary->begin() + Chance(dictionary->Size()))->key))
                   : nullptr;
    }

    // The standard fixes the numbers it yields for a seed, so they are alike on all platforms.
    std::mt19937 _random;
};

/// Keeps what is reported of one player.
struct Reports final : IBugReportService
{
    using IBugReportService::SendAutoReport;
    // ReportBug writes "step : ID text", so " : me " picks the player himself. Members of his
    // league are read by the same code and may report as well, but do not count here.
    void SendAutoReport(std::string_view subject, std::string_view description, float = 0.0f) override
    {
        if (subject == "Player data parsing error" && description.find(" : me ") != description.npos) {
            Lines.emplace_back(description);
        }
    }
    void SendReport(std::string_view, std::string_view, BugCategory) override {}
    void SendSupportRequest(const BackendFile*, std::string_view, std::string_view) override {}
    void BeginBugReport() override {}
    void EndBugReport() override {}
    std::string GetLastBallData() override { return {}; }

    // Emptied by the test after each document.
    std::vector<std::string> Lines;
};

// One or more bad values in several sections at a time, each with a good neighbour that has to
// come through.
TEST(PlayerData, AWrongValueCostsOnlyItself)
{
    TestWorld world;
    auto player = Read(R"({"Name": "Lena", "ELO": [], "level": 7,
        "Currency": {"Coin": "many", "Premium": 30},
        "Skills": {"power": {"level": 3, "count": {}}, "lob": {"level": 2, "count": 4}},
        "Inventory": {"equipment": {"6102": {"level": 2, "count": "x"}}},
        "Statistics": {"MC_L": 3, "MW_L": "all", "TC": {"paris201810": {"G": [], "S": 2}}},
        "LastLeagues": [{"Place": "first", "Level": 3}, {"Place": 2}]})");
    // The rating before it is a list and is lost; the level is in the same group of fields and is
    // still read.
    EXPECT_EQ(player->Level, 7);
    EXPECT_EQ(player->Currency.PremiumCoins, 30);
    EXPECT_EQ(player->Skills.GetCard(SkillPointType::Power).Level, 3);
    EXPECT_EQ(player->Skills.GetCard(SkillPointType::LobShotSkill).Count, 4);
    EXPECT_EQ(player->Inventory.FindCard(6102)->Level, 2);
    EXPECT_EQ(player->Statistics.LeagueMatchesPlayed, 3);
    EXPECT_EQ(player->Statistics.Tournaments.TotalSilverCups(), 2);
    // The bad "Place" does not cost the entry, let alone the list.
    ASSERT_EQ(player->LastLeagues.size(), 2u);
    EXPECT_EQ(player->LastLeagues[0].Level, 3);
    EXPECT_FALSE(player->ExceptionStep().empty()) << "the server wants to know";
    EXPECT_FALSE(world.TakeReports().empty());
}

// Each round copies a good document, breaks one value, reads it and writes it again. All sections
// but the broken one must then equal those of the good document.
TEST(PlayerData, ABrokenSectionLeavesTheOthersWhole)
{
    TestWorld world;
    GameData& data = Tables();
    // Read and written once beforehand, so that what reading itself adds is in both sides of the
    // comparison.
    const Json whole = PlayerData::Parse(LongTimePlayer(data, 2, 1), false, false, data)->Write();
    const JsonDictionary& wholeUser = *whole.AsDictionary()->Find("UserData")->AsDictionary();
    // More of them under the address sanitizer now and then: VANDALS=100000, with --gtest_shuffle for other ones.
    unsigned seed = 1'000'000u * static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed());
    const char* wanted = std::getenv("VANDALS");
    // Text that is no number gives 0 rounds, and then the last expectation fails.
    int count = wanted ? std::atoi(wanted) : 400;
    auto reports = std::make_shared<Reports>();
    Grid::SetBugReporter(reports);
    size_t broken = 0;
    for (int i = 0; i < count; ++i) {
        Json document = whole;
        JsonDictionary& root = *document.AsDictionary();
        JsonDictionary& user = *root["UserData"].AsDictionary();
        // Every fifth time something beside the player's own data.
        JsonDictionary& sections = i % 5 == 4 ? root : user;
        // Changes every five rounds: 0 to 3 break the first section of the player and 4 the first
        // one of the root, 5 to 8 the second, and so on, round and round. The name is a copy, as
        // it is still needed after the damage.
        std::string name((sections.begin() + i / 5 % static_cast<int>(sections.Size()))->key);
        // This one is the player as a whole, whose sections have their turn in the other rounds.
        if (name == "UserData") {
            continue;
        }
        // A new seed for each round, so round `i` does not depend on the ones before it.
        Vandal(seed + static_cast<unsigned>(i)).Break(sections[name]);
        auto player = PlayerData::Parse(document, false, false, data);
        // One broken value lies in one section, and the guard reports a section once. A second
        // line would mean that the damage has spread, to the derived values for instance.
        ASSERT_LE(reports->Lines.size(), 1u) << name << ", " << i;
        broken += reports->Lines.size();
        reports->Lines.clear();
        // Cards and tournaments that nobody knows are only logged.
        world.TakeReports();
        Json again = player->Write();
        for (const auto& [key, value] : *again.AsDictionary()->Find("UserData")->AsDictionary()) {
            // Owned things are worn, the league has at least the player's level, and won leagues count as cups.
            bool isTouched = key == name || (key == "Inventory" && name == "PlayerCharacterParams") ||
                             (key == "PlayerCharacterParams" && name == "Inventory") || key == "maxEloRating" ||
                             (key == "league" && name == "LeagueLevel") ||
                             (key == "Statistics" && name == "LastLeagues");
            if (!isTouched) {
                // Names both the section that changed and the one that was broken, as well as the
                // round.
                ASSERT_EQ(value, *wholeUser.Find(key)) << key << " suffered from " << name << ", " << i;
            }
        }
    }
    // Not all damage is noticed, since a value may be replaced by one that is valid too. But with
    // 400 rounds more than 20 must be, or the test is not breaking anything.
    EXPECT_GT(broken, static_cast<size_t>(count / 20));
}

} // namespace
} // namespace Orvanne::Kestrune
