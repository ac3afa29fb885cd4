// What somebody could try, and the clear answer that he gets. Nothing of it changes what he owns.

#include "game/competitions/HourlyLeaderboardData.h"
#include "game/data/profile/LeaderboardRecord.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/replay/MatchBuild.h"
#include "server/http/Sender.h"
#include "server/testing/TestPlayer.h"

namespace Orvanne::Kestrune {
namespace {

struct Cheat
{
    const char* Name;
    const char* Function;
    JsonDictionary Arguments;
    ResponseStatus Status;
};

// GoogleTest calls this to describe a case that fails; without it, it would print the bytes of the
// struct.
void PrintTo(const Cheat& cheat, std::ostream* stream)
{
    *stream << cheat.Name;
}

class CheatTest : public ServerTest, public testing::WithParamInterface<Cheat>
{
};

// The dictionary is taken by value, so the caller's own stays as it was, and calls can be nested
// to set several fields.
JsonDictionary With(JsonDictionary fields, const char* key, Json value)
{
    fields[key] = std::move(value);
    return fields;
}

// The status alone isn't enough: the player's data is fetched before and after the call and must
// be equal, so a refusal that still changes something fails too.
TEST_P(CheatTest, IsRefusedAndChangesNothing)
{
    TestPlayer rival(Server, "rival");
    // A real match, but from the league of another player, so the server can't refuse it merely
    // because no such ID exists.
    std::string foreign = rival.LogIn()->CurrentLeague->Fixtures.front()->id;
    TestPlayer lena(Server);
    lena.LogIn();
    JsonDictionary arguments = GetParam().Arguments;
    // The table of cases is built before anybody has logged in, so it can't hold real IDs. RIVAL
    // marks the spot, and the key decides whether the match or the player is put there.
    for (const char* key : {"FixtureID", "PlayerID"}) {
        if (const Json* value = arguments.Find(key); value && ToText(*value) == "RIVAL") {
            arguments[key] = std::string_view(key) == "FixtureID" ? foreign : rival.Id;
        }
    }
    Json before = lena.Ask("GetUserData_v2")["Data"];
    JsonDictionary answer = lena.Ask(GetParam().Function, arguments);
    EXPECT_EQ(FakeGame::StatusOf(answer), GetParam().Status) << Json(answer).Write();
    EXPECT_FALSE(ToText(answer["Mess"]).empty());
    EXPECT_EQ(lena.Ask("GetUserData_v2")["Data"], before);
}

// Each row is sent by a player who has just logged in, so he has begun no match and earned no
// reward. The expected status tells which rule must catch the request: a match that isn't his or
// never began, an unknown item, a negative count, a reward out of reach, or an argument that is
// missing or of the wrong type.
std::vector<Cheat> Cheats()
{
    using enum ResponseStatus;
    return {
        {"AMatchOfSomebodyElse", "OnFixtureStarted", {{"FixtureID", "RIVAL"}}, FixtureNotFound},
        {"TheResultOfSomebodyElsesMatch", "SavePlayedFixture", With(FakeGame::MatchResult(7, 0), "FixtureID", "RIVAL"),
         FixtureNotFound},
        {"AQuickMatchThatNeverBegan", "SavePlayedQM", FakeGame::MatchResult(7, 0), FixtureNotStarted},
        {"ATrainingThatNeverBegan", "SavePlayedTraining", With(FakeGame::MatchResult(7, 0), "TType", "Basic"),
         FixtureNotStarted},
        {"ATrainingThatDoesNotExist", "OnTrainingStarted", {{"TrainingType", "Dancing"}}, UnknownTrainingType},
        {"AnUpgradeWithoutCards", "UpgradeSkill", {{"skillId", "power"}}, NotPurchased},
        {"AnItemThatHeDoesNotOwn", "UpgradeEquipment", {{"itemId", 1109}}, NotPurchased},
        {"AnItemThatDoesNotExist", "UpgradeEquipment", {{"itemId", -1}}, UnknownPurchaseItem},
        {"ANegativeNumberOfBoosts",
         "PurchaseBoost",
         {{"boostId", "forehandpower"}, {"count", -100}},
         UnknownPurchaseItem},
        {"AFreeMembership", "PurchaseProduct", {{"productId", "premiummonth"}, {"receipt", "mine"}}, UnknownProduct},
        {"ANegativePriceForATournament",
         "JoinTournament",
         {{"tournamentId", "nowhere"}, {"price", -500}},
         NoPermission},
        {"AStepOfTheRoadThatIsFarAway", "ClaimRatingReward", {{"level", 30}}, DailyRewardNotAvailable},
        {"AStepBeforeTheRoad", "ClaimRatingReward", {{"level", -1}}, DailyRewardNotAvailable},
        {"AnotherSeasonsReward",
         "ClaimSeasonLevelReward",
         {{"season", 1}, {"seasonPass", false}, {"level", 1}},
         SeasonExpired},
        {"ASeasonPassThatHeDidNotBuy",
         "ClaimSeasonLevelReward",
         {{"season", 15}, {"seasonPass", true}, {"level", 1}},
         DailyRewardNotAvailable},
        {"AnAchievementThatHeDidNotReach",
         "ClaimAchievement",
         {{"AchievementID", "leaguewins100"}},
         DailyRewardNotAvailable},
        {"TheHoursPrizeWithoutAMatch", "ClaimHourlyLeaderboardReward", {{"place", 1}}, DailyRewardNotAvailable},
        {"ADoubledRewardWithoutAMatch", "ApplyAdsModifier", {{"coins", 100'000}}, DailyRewardNotAvailable},
        {"ALinkThatPaysNothing", "GetSocialLinkReward", {{"LR_Id", "MY_LR"}}, AlreadyPurchased},
        {"CoinsForTheAsking", "Dev_SetCoins", {{"count", 1'000'000}}, NoPermission},
        {"SomebodyElsesAgent", "SetUserDataFiles", {{"PlayerID", "RIVAL"}}, NoPermission},
        {"AFileThatIsNotHis",
         "SetUserDataFiles",
         {{"ACData", JsonDictionary{{"url", "app://files/../world.db"}}}},
         SavingUserDataFilesFailed},
        {"AWrongKindOfArgument", "UpgradeEquipment", {{"itemId", "all"}}, ParamsNotDefined},
        {"AMissingArgument", "UpgradeSkill", {}, ParamsNotDefined},
        {"AFlagThatDoesNotExist", "SetPlayerFlag_V2", {{"flag", "<b>"}}, UnknownPurchaseItem},
        {"HintsThatNeverEnd",
         "SetHints",
         {{"Hints", JsonDictionary{{"N_P", JsonList(1, std::string(70'000, 'x'))}}}},
         ParamsNotDefined},
    };
}

// The names become part of the test names, so each must be unique and consist of letters, digits
// and underscores, or GoogleTest rejects the suite.
INSTANTIATE_TEST_SUITE_P(Server, CheatTest, testing::ValuesIn(Cheats()),
                         [](const auto& info) { return std::string(info.param.Name); });

using ServerCheatTest = ServerTest;

// Each reward is asked for twice in a row without moving the clock: the first call is paid and the
// second refused. The social link answers that it was already purchased, the other two that the
// reward isn't available.
TEST_F(ServerCheatTest, NoRewardComesTwice)
{
    TestPlayer lena(Server);
    lena.LogIn();
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("CollectDailyReward")), ResponseStatus::Ok);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("CollectDailyReward")), ResponseStatus::DailyRewardNotAvailable);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("GetSocialLinkReward", {{"LR_Id", "FB_LR"}})), ResponseStatus::Ok);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("GetSocialLinkReward", {{"LR_Id", "FB_LR"}})),
              ResponseStatus::AlreadyPurchased);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("WatchAdForLeague")), ResponseStatus::Ok);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("WatchAdForLeague")), ResponseStatus::DailyRewardNotAvailable);
}

/// Whatever he claims it for: a changed game has seen none of them.
TEST_F(ServerCheatTest, NobodyIsPaidForMoreFilmsThanHeCanHaveSeen)
{
    TestPlayer lena(Server);
    lena.LogIn();
    // Makes two claims of different kinds every 5 seconds and counts those that are paid. 100
    // seconds give 20 rounds, so 40 claims.
    auto claimFor = [&](int seconds) {
        int paid = 0;
        for (int i = 0; i < seconds; i += 5) {
            Server.Now += 5000;
            paid += FakeGame::StatusOf(lena.Ask("WatchAdForLeague")) == ResponseStatus::Ok;
            paid += FakeGame::StatusOf(lena.Ask("ClaimAdsRewards", {{"rewardType", 1}})) == ResponseStatus::Ok;
        }
        return paid;
    };
    // Of 40 claims 10 are paid, one for 10 seconds on average. The two kinds share this limit,
    // otherwise the sum would be higher.
    EXPECT_EQ(claimFor(100), 10);
    // At that pace 1000 seconds would pay for 100, but the 10 from before count towards the same
    // day, which leaves 90.
    EXPECT_EQ(claimFor(1000), 90) << "a hundred a day";
    // After a day the count begins afresh, and the first result comes again.
    Server.Now += TimeUtility::DayLength;
    EXPECT_EQ(claimFor(100), 10);
}

TEST_F(ServerCheatTest, TheShopPaysForTenFilmsADay)
{
    TestPlayer lena(Server);
    lena.LogIn();
    auto claim = [&] {
        Server.Now += TimeUtility::MinuteLength;
        return FakeGame::StatusOf(lena.Ask("ClaimAdsRewards", {{"rewardType", 1}}));
    };
    // Goes on to the start of the next day. The twelve claims are a minute apart, and if midnight
    // fell between them they would be counted in two days and more than ten could be paid.
    Server.Now += TimeUtility::DayLength - Server.Now % TimeUtility::DayLength;
    // Claims 1 to 10 are paid, 11 and 12 are refused. The minute between them keeps the shorter
    // limit on films out of the result.
    for (int film = 1; film <= 12; ++film) {
        EXPECT_EQ(claim(), film <= 10 ? ResponseStatus::Ok : ResponseStatus::DailyRewardNotAvailable);
    }
    Server.Now += TimeUtility::DayLength;
    EXPECT_EQ(claim(), ResponseStatus::Ok);
}

/// Whatever place the game names.
TEST_F(ServerCheatTest, TheHoursPrizeIsForWhoHasWonIt)
{
    TestPlayer lena(Server);
    // Goes on to the next full hour, opens the table of that hour and plays a league match that
    // ends 30 minutes later. The clock is left at half past, so one more hour leads into the
    // middle of the next.
    auto playHour = [&](int own, int other) {
        Server.Now += TimeUtility::HourLength - Server.Now % TimeUtility::HourLength;
        lena.Ask("Get150HourlyLeaderboardPlayers", {{"Level", 1}});
        std::string fixture = lena.LogIn()->CurrentLeague->GetNextFixture(lena.Id)->id;
        lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", ""}});
        Server.Now += 30 * TimeUtility::MinuteLength;
        lena.Ask("SavePlayedFixture", With(FakeGame::MatchResult(own, other), "FixtureID", fixture));
    };
    auto claim = [&] { return FakeGame::StatusOf(lena.Ask("ClaimHourlyLeaderboardReward", {{"place", 1}})); };
    playHour(7, 0);
    Server.Now += TimeUtility::HourLength;
    // The claim names place 1, but 7 points don't win the hour. The server goes by its own table
    // and not by the place in the request.
    EXPECT_EQ(claim(), ResponseStatus::DailyRewardNotAvailable) << "many have won more";
    // This time the points are enough for the first place, so the refusal that follows can only
    // come from the hour, which is still running.
    playHour(72, 70);
    EXPECT_EQ(claim(), ResponseStatus::DailyRewardNotAvailable) << "the hour isn't over";
    Server.Now += TimeUtility::HourLength;
    // An hour later the same claim is paid, and at once refused when it is repeated.
    EXPECT_EQ(claim(), ResponseStatus::Ok);
    EXPECT_EQ(claim(), ResponseStatus::DailyRewardNotAvailable);
}

/// A game's clock may be ahead: so it may claim a little early.
TEST_F(ServerCheatTest, AnHourHasOnePrize)
{
    TestPlayer lena(Server);
    // Starts at a full hour, so that the seconds before its end can be counted exactly.
    Server.Now += TimeUtility::HourLength - Server.Now % TimeUtility::HourLength;
    std::string fixture = lena.LogIn()->CurrentLeague->GetNextFixture(lena.Id)->id;
    auto begin = [&] { lena.Ask("Get150HourlyLeaderboardPlayers", {{"Level", 1}}); };
    auto claim = [&] { return FakeGame::StatusOf(lena.Ask("ClaimHourlyLeaderboardReward", {{"place", 1}})); };
    begin();
    lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", ""}});
    // The match ends 20 seconds before the hour does, and the claim right after it is already
    // accepted.
    Server.Now += TimeUtility::HourLength - 20'000;
    lena.Ask("SavePlayedFixture", With(FakeGame::MatchResult(72, 70), "FixtureID", fixture));
    EXPECT_EQ(claim(), ResponseStatus::Ok);
    // Opening the table again must not open the prize again. The three claims fall 20 seconds
    // before the end of the hour, then 40 and 100 seconds after it, so the change of the hour lies
    // between them.
    for (int i = 0; i < 3; ++i) {
        begin();
        EXPECT_EQ(claim(), ResponseStatus::DailyRewardNotAvailable);
        Server.Now += TimeUtility::MinuteLength;
    }
    // The match counts in the next hour too, for it ended with the last.
    Server.Now += TimeUtility::HourLength;
    EXPECT_EQ(claim(), ResponseStatus::Ok);
}

/// The game sends its table of the hour, to find it on another device.
TEST_F(ServerCheatTest, APaintedTableWinsNoHour)
{
    TestPlayer lena(Server);
    lena.LogIn();
    lena.Ask("Get150HourlyLeaderboardPlayers", {{"Level", 1}});
    // This is kept as the server gave it, to show later that it is still the same.
    Json table = lena.Ask("GetJsonToHourlyLeaderboard")["Data"];
    auto painted = HourlyLeaderboardData::Read(table, lena.Id);
    // The table is altered by the game's own class, so its form is valid. It must really put the
    // player first, or the refused claim at the end would prove nothing.
    painted.AddPoints(500, {}, 0, Server.Now);
    EXPECT_EQ(painted.PlayerPlace(), 1);
    // The upload is answered with Ok and yet not taken over: what is read back equals the first
    // table, and an hour later there is no prize.
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("SendJsonToHourlyLeaderboard", {{"JsonData", painted.Write().Write()}})),
              ResponseStatus::Ok);
    EXPECT_EQ(lena.Ask("GetJsonToHourlyLeaderboard")["Data"], table);
    Server.Now += TimeUtility::HourLength;
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("ClaimHourlyLeaderboardReward", {{"place", 1}})),
              ResponseStatus::DailyRewardNotAvailable);
}

// The result is saved 5 seconds after the start. It isn't refused but counted as a defeat: one
// match played, none won and no coins, although it says 7:0.
TEST_F(ServerCheatTest, AMatchInNoTimeIsLost)
{
    TestPlayer lena(Server);
    std::string fixture = lena.LogIn()->CurrentLeague->Fixtures.front()->id;
    lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", lena.Id}});
    Server.Now += 5'000;
    JsonDictionary answer = lena.Ask("SavePlayedFixture", With(FakeGame::MatchResult(7, 0), "FixtureID", fixture));
    EXPECT_EQ(FakeGame::StatusOf(answer), ResponseStatus::Ok);
    EXPECT_EQ(FromJson<RewardData>(FakeGame::At(answer["Data"], "reward")).Coins, 0);
    auto player = lena.LogIn();
    EXPECT_EQ(player->Statistics.LeagueMatchesPlayed, 1);
    EXPECT_EQ(player->Statistics.LeagueMatchesWon, 0);
}

/// However long he waits before he claims it.
TEST_F(ServerCheatTest, NobodyWinsByAResultThatNoMatchHas)
{
    TestPlayer lena(Server);
    lena.LogIn();
    // One game to none, without a point and without any time: the set count alone would make it a
    // victory.
    JsonDictionary aSetWithoutAPoint{{"Score0", 0},
                                     {"Score1", 0},
                                     {"MatchTime", 0},
                                     {"Stats", JsonDictionary{{"SetsCount", 1},
                                                              {"BottomPlayer", JsonDictionary{{"Games", JsonList{1}}}},
                                                              {"TopPlayer", JsonDictionary{{"Games", JsonList{0}}}}}}};
    // A set without a point, a 9:0 that would have been over at 7:0, and a 300:298 that has a lead
    // of two like the 72:70 accepted above, but is far longer.
    for (const JsonDictionary& result :
         {aSetWithoutAPoint, FakeGame::MatchResult(9, 0), FakeGame::MatchResult(300, 298)}) {
        std::string fixture = lena.LogIn()->CurrentLeague->GetNextFixture(lena.Id)->id;
        lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", ""}});
        // A full hour passes for each match, so a match that was too short can't be the reason for
        // the defeat.
        Server.Now += TimeUtility::HourLength;
        JsonDictionary answer = lena.Ask("SavePlayedFixture", With(result, "FixtureID", fixture));
        EXPECT_EQ(FakeGame::StatusOf(answer), ResponseStatus::Ok);
        // Both sides are compared as JSON against an empty reward, so anything written there
        // counts and not just the coins.
        EXPECT_EQ(ToJson(FromJson<RewardData>(FakeGame::At(answer["Data"], "reward"))), ToJson(RewardData()));
    }
    // The three matches are counted as played, so a result of this kind costs the match instead of
    // leaving it open.
    EXPECT_EQ(lena.LogIn()->Statistics.LeagueMatchesPlayed, 3);
    EXPECT_EQ(lena.LogIn()->Statistics.LeagueMatchesWon, 0);
}

/// Nobody tells the server that one begins.
TEST_F(ServerCheatTest, MatchesOnTwoDevicesTakeTheirTime)
{
    TestPlayer lena(Server);
    lena.LogIn();
    // The score says 7:4 but the time says 2 seconds, which can happen honestly when somebody
    // leaves. So a single short match can't be refused for its length alone.
    JsonDictionary result = FakeGame::MatchResult(7, 4);
    result["MatchTime"] = 2; // the opponent has left after the first ball
    for (int i = 0; i < 10; ++i) {
        Server.Now += 2'000;
        EXPECT_EQ(FakeGame::StatusOf(lena.Ask("SavePlayedFriendly", result)), ResponseStatus::Ok);
    }
    // Ten saves in 20 seconds are each answered with Ok, yet two are counted. The other eight
    // appear neither as won nor as played.
    EXPECT_EQ(lena.LogIn()->Statistics.FriendlyMatchesWon, 2);
    EXPECT_EQ(lena.LogIn()->Statistics.FriendlyMatchesPlayed, 2);
}

/// All that matches bring.
auto BelongingsOf(TestPlayer& game)
{
    // Logs in anew for each reading, so it sees what the server has stored.
    auto player = game.LogIn();
    std::vector<int> cards;
    for (int skill = 0; skill < SkillCount; ++skill) {
        cards.push_back(player->Skills.GetCard(static_cast<SkillPointType>(skill)).Count);
    }
    // The last entry is the sum over all equipment cards. An item gained or lost changes it, but
    // one exchanged for another doesn't.
    cards.push_back(0);
    for (const auto& item : player->Inventory.EquipmentCards()) {
        cards.back() += item->Count;
    }
    // The rating must stay first: the test of the tournament prize reads and replaces it by its
    // position.
    return std::tuple(player->EloRating, player->MaxEloRating, player->Currency.GoldCoins,
                      player->Currency.PremiumCoins, player->Currency.SeasonPoints, cards);
}

TEST_F(ServerCheatTest, WhatRefutedMatchesHaveBroughtIsTakenBack)
{
    // The referee is switched on before the server starts again, and the player is created after
    // that.
    Server.Settings.HasReferee = true;
    Server.Start();
    TestPlayer lena(Server);
    auto belongings = [&] { return BelongingsOf(lena); };
    auto before = belongings();
    constexpr int tooMany = 3;
    for (int i = 0; i < tooMany; ++i) {
        // Checked after the first and the second match: what they brought is still there. In the
        // first round nothing has been played yet, so there is nothing to compare.
        EXPECT_TRUE(i == 0 || belongings() != before) << "one or two may be the referee's fault";
        std::string fixture = lena.LogIn()->CurrentLeague->Fixtures[static_cast<size_t>(i)]->id;
        lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", "nobody"}});
        Server.Now += TimeUtility::HourLength;
        JsonDictionary result = With(FakeGame::MatchResult(7, 0), "FixtureID", fixture);
        // The two nested calls set the match and the deeds. No verdict is saved by hand in this
        // test, unlike in the next one.
        lena.Ask("SavePlayedFixture", With(result, "Deeds", JsonDictionary{{"V", "mine"}}));
        // Without a match this call is refused, as the table of cases has it. Here it follows one
        // and is accepted, so whatever it gives has to go back as well.
        EXPECT_EQ(FakeGame::StatusOf(lena.Ask("ApplyAdsModifier", {{"coins", 0}})), ResponseStatus::Ok);
    }
    // With the third match everything from all three is taken back, down to the rating, the season
    // points and the cards.
    EXPECT_EQ(belongings(), before);
}

/// However he has left the last round, and whenever the referee comes.
TEST_F(ServerCheatTest, ThePrizeGoesBackWithTheRoundsThatBroughtIt)
{
    Server.Settings.HasReferee = true;
    // Four runs: the last round won or lost, and the verdict after each round or only after the
    // tournament. A defeat ends it in another way than a victory, and a late verdict finds a prize
    // that has already been paid.
    for (bool isLastWon : {true, false}) {
        for (bool isJudgedAtOnce : {true, false}) {
            // Development is on just for the call that raises the level, and the server starts
            // again without it before the tournament begins.
            Server.Settings.IsDevelopment = true;
            Server.Start();
            // The name differs in each run, from lena11 to lena00, so no run begins with the
            // belongings of another.
            TestPlayer lena(Server, "lena" + std::to_string(isLastWon) + std::to_string(isJudgedAtOnce));
            lena.LogIn();
            lena.Ask("Debug_SetPlayerLevel", {{"level", 12}});
            Server.Settings.IsDevelopment = false;
            Server.Start();
            // The player was created in development, and his stored document says so. The mark is
            // changed directly in the database, so that he counts as an ordinary player from here
            // on.
            Database(Server.Settings.DatabaseAddress())
                .Run("UPDATE players SET document = REPLACE(document, '\"Dev\":true', '\"Dev\":false')");
            lena.Ask("JoinTournament", {{"tournamentId", "qthard"}});
            // Read after joining, so whatever the entry costs isn't expected back.
            auto before = BelongingsOf(lena);
            // Plays the referee: takes reported matches until there is none left and refutes each
            // one clearly.
            auto judge = [&] {
                while (auto match = Server.Server->TakeReportedMatch()) {
                    Server.Server->SaveVerdict(match->Report, {.IsConfirmed = false, .IsClear = true, .Text = "no"});
                    Server.Now += 20;
                }
            };
            auto rounds = lena.LogIn()->ActiveTournamentData.Fixtures;
            for (const auto& round : rounds) {
                lena.Ask("GetTournamentOpponent");
                lena.Ask("OnTMStarted", {{"FixtureID", round->id}});
                Server.Now += TimeUtility::HourLength / 10;
                // Each round is won, except the last one in half of the runs.
                bool isWon = isLastWon || round != rounds.back();
                JsonDictionary result =
                    With(FakeGame::MatchResult(isWon ? 10 : 0, isWon ? 0 : 10), "FixtureID", round->id);
                // The deeds name this very build, unlike those in the tests with a made-up
                // version.
                result["Deeds"] = JsonDictionary{{"V", MatchBuild::Id()}};
                EXPECT_EQ(FakeGame::StatusOf(lena.Ask("SavePlayedTM", result)), ResponseStatus::Ok);
                if (isJudgedAtOnce) {
                    judge();
                }
            }
            // The tournament has to be over by now, or there would be no prize to take back.
            EXPECT_FALSE(lena.LogIn()->LastTournaments.empty());
            // In the late runs this is the first time that anything is judged; in the others it
            // takes what may be left.
            judge();
            auto after = BelongingsOf(lena);
            // The rating may end lower, because a defeat still counts, but not higher. Then it is
            // set equal, so that the last check compares the rest exactly.
            EXPECT_LE(std::get<0>(after), std::get<0>(before)) << "a lost round costs what it costs";
            std::get<0>(after) = std::get<0>(before);
            EXPECT_EQ(after, before) << isLastWon << isJudgedAtOnce;
        }
    }
}

/// A second account, which lets him win.
TEST_F(ServerCheatTest, NobodyClimbsOnAFriendsShoulders)
{
    // The friend gets her high rating through a debug call, which needs development. The server
    // goes back to normal before the player who climbs is created.
    Server.Settings.IsDevelopment = true;
    Server.Start();
    TestPlayer friendly(Server, "friend");
    friendly.LogIn();
    friendly.Ask("Debug_SetEloRating", {{"rating", 4000}});
    Server.Settings.IsDevelopment = false;
    Server.Start();
    TestPlayer lena(Server);
    lena.LogIn();
    // The opponent whom the server itself proposes. The loop below uses this ID to see against
    // whom a match was really recorded.
    std::string offered = ToText(FakeGame::At(
        FakeGame::At(FakeGame::At(lena.Ask("GetLeagueOpponent")["Data"], "opponentData"), "UserData"), "ID"));
    std::vector<int> gains;
    // She names her friend in each of the four matches. The first two are recorded against the
    // proposed opponent all the same, and from the third on against the friend.
    for (int day = 1; day <= 4; ++day) {
        auto before = lena.LogIn();
        std::string fixture = before->CurrentLeague->GetNextFixture(lena.Id)->id;
        EXPECT_EQ(
            FakeGame::StatusOf(lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", friendly.Id}})),
            ResponseStatus::Ok);
        Server.Now += TimeUtility::HourLength;
        lena.Ask("SavePlayedFixture", With(FakeGame::MatchResult(7, 0), "FixtureID", fixture));
        auto after = lena.LogIn();
        EXPECT_EQ(after->LastMatches().front()->playerID_1, day < 3 ? offered : friendly.Id) << day;
        gains.push_back(after->EloRating - before->EloRating);
    }
    // The last gain belongs to the second match against the friend. It may be 16 at most, however
    // far the rating of 4000 is above her own; the first one against her isn't limited here.
    EXPECT_LE(gains.back(), 16) << "once may be chance";
}

/// A game of another build is nobody's fault. But who only wins with it isn't honest.
TEST_F(ServerCheatTest, MatchesThatNobodyCanJudgeDontPayForEver)
{
    Server.Settings.HasReferee = true;
    Server.Start();
    TestPlayer lena(Server);
    // This opponent comes from the server too, so here the choice of opponent can't be what costs
    // the reward.
    auto opponent = ToText(FakeGame::At(
        FakeGame::At(FakeGame::At(lena.Ask("GetTrainingOpponent")["Data"], "opponentData"), "UserData"), "ID"));
    int start = lena.LogIn()->EloRating;
    // Plays a match whose deeds name another build, and returns the rating right after it. Two
    // days later any report handed out is refuted, and the rating must still be the same: such a
    // match is paid at once or not at all, and not taken back later.
    auto play = [&](bool isWon) {
        lena.Ask("OnQMStarted", {{"OpponentId", opponent}});
        Server.Now += TimeUtility::HourLength;
        JsonDictionary result = isWon ? FakeGame::MatchResult(7, 0) : FakeGame::MatchResult(0, 7);
        EXPECT_EQ(FakeGame::StatusOf(lena.Ask("SavePlayedQM", With(result, "Deeds", JsonDictionary{{"V", "older"}}))),
                  ResponseStatus::Ok);
        int atOnce = lena.LogIn()->EloRating;
        Server.Now += 2 * TimeUtility::DayLength; // by then its own referee would have come
        while (auto match = Server.Server->TakeReportedMatch()) {
            Server.Server->SaveVerdict(match->Report, {.IsConfirmed = false, .IsClear = true, .Text = "otherwise"});
        }
        EXPECT_EQ(lena.LogIn()->EloRating, atOnce) << "he would have a day to spend it";
        return atOnce;
    };
    // The first win that can't be judged is paid like any other.
    EXPECT_GT(play(true), start);
    // This raises the rating noted in the stored reports, in place of playing a long row of
    // victories.
    Database(Server.Settings.DatabaseAddress()).Run("UPDATE match_reports SET rating = 2000"); // so many were won
    int highest = lena.LogIn()->EloRating;
    // With so many wins behind her the next one is accepted but brings nothing, so the rating
    // stands still.
    EXPECT_EQ(play(true), highest);
    int lost = highest;
    // Each defeat is reported from the same other build, so it is as impossible to judge as the
    // wins were.
    for (int defeat = 0; defeat < 5; ++defeat) { // one win against somebody stronger counts like two or three
        lost = play(false);
    }
    EXPECT_LT(lost, highest);
    // The defeats weigh against the wins, and a victory is paid again.
    EXPECT_GT(play(true), lost) << "who loses too is like everybody";
}

// The log-in names the match that was begun. With false it stays open and nothing is counted; with
// true it is played and lost. The same log-in once more leaves the count at 1, so a repeated
// request doesn't cost a second match.
TEST_F(ServerCheatTest, WhoLeavesALostMatchHasLostIt)
{
    TestPlayer lena(Server);
    std::string fixture = lena.LogIn()->CurrentLeague->Fixtures.front()->id;
    lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", lena.Id}});
    EXPECT_EQ(lena.LogIn(fixture, false)->Statistics.LeagueMatchesPlayed, 0);
    auto player = lena.LogIn(fixture, true);
    EXPECT_EQ(player->Statistics.LeagueMatchesPlayed, 1);
    EXPECT_EQ(player->Statistics.LeagueMatchesWon, 0);
    EXPECT_EQ(lena.LogIn(fixture, true)->Statistics.LeagueMatchesPlayed, 1);
}

TEST_F(ServerCheatTest, NobodyEndsTheNewsOfAnotherDevice)
{
    TestPlayer lena(Server);
    TestPlayer rival(Server, "rival");
    for (TestPlayer* player : {&lena, &rival}) {
        player->LogIn();
    }
    // Both players send exactly this, so the answer depends on who asks and not on what is asked.
    JsonDictionary device{{"token", "lena's phone"}, {"topic", "tournaments_v3"}};
    auto ask = [&](TestPlayer& player, const char* function) {
        return player.Ask(function, device)["Data"] == Json(true);
    };
    auto takeNews = [](TestPlayer& player) {
        return player.Send("GET", "news/lena's phone", nullptr).AsList()->size();
    };
    // The phone is registered for her before anybody subscribes, so the rival comes second with
    // the same token.
    lena.Send("PUT", "installations/a", JsonDictionary{{"pushToken", "lena's phone"}});
    EXPECT_TRUE(ask(lena, "SubscribeDevice"));
    takeNews(lena);
    // He says that it is his, takes it over, gives it up, or hears the news in her place.
    rival.Send("PUT", "installations/b", JsonDictionary{{"pushToken", "lena's phone"}});
    EXPECT_FALSE(ask(rival, "SubscribeDevice"));
    EXPECT_FALSE(ask(rival, "UnsubscribeDevice"));
    // Enough time for news to gather. The rival asks first and gets an empty list; she asks after
    // him and still finds hers, so his question hasn't used it up.
    Server.Now += 35 * TimeUtility::DayLength;
    EXPECT_EQ(takeNews(rival), 0u);
    EXPECT_GT(takeNews(lena), 0u);
    // But who logs in on a phone has it, whoever had it before.
    rival.Send("PUT", "installations/a", JsonDictionary{{"pushToken", "lena's phone"}});
    // He has now registered the same installation as she did, and not just the same token under
    // another one. That is what makes the phone his.
    EXPECT_TRUE(ask(rival, "UnsubscribeDevice"));
}

// Goes straight to the server with a sender of the test's choice, which the limits are counted by.
// It returns the error code, or 0 when the request succeeds.
int CodeOf(TestServer& server, const std::string& sender, const std::string& path, const JsonDictionary& body)
{
    std::string text = Json(body).Write();
    CloudRequest request{.path = path, .body = Bytes(text.begin(), text.end()), .sender = sender};
    return FakeGame::CodeOf(Json::Parse(TextOf(server.Server->Handle(request).body)));
}

TEST_F(ServerCheatTest, NobodyMakesAccountsByTheThousand)
{
    const JsonDictionary nameless{{"name", ""}, {"password", "x"}};
    const JsonDictionary honest{{"name", "honest"}, {"password", "x"}};
    int tried = 0;
    // Without a name the request fails and no account is made, but it counts as a try. The second
    // condition ends the loop if the limit never comes.
    while (CodeOf(Server, "203.0.113.7", "users", nameless) != CloudError::TooManyRequests && tried < 2000) {
        ++tried;
    }
    EXPECT_EQ(tried, 500) << "a whole school may begin at once";
    // The limit holds for the sender and not for the request: even a valid one is refused now,
    // while the same one from another address goes through.
    EXPECT_EQ(CodeOf(Server, "203.0.113.7", "users", honest), CloudError::TooManyRequests);
    EXPECT_EQ(CodeOf(Server, "203.0.113.8", "users", honest), 0);
    // A minute gives back at least one try. The answer is again about the missing name, so the
    // request got past the limit.
    Server.Now += TimeUtility::MinuteLength;
    EXPECT_EQ(CodeOf(Server, "203.0.113.7", "users", nameless), CloudError::UsernameMissing) << "he may try again";
    // An empty sender has no limit, even while another one has used up his tries.
    EXPECT_EQ(CodeOf(Server, "", "users", nameless), CloudError::UsernameMissing)
        << "this machine may do what it likes";
}

TEST_F(ServerCheatTest, NobodyGuessesPasswordsByTheThousand)
{
    TestPlayer lena(Server);
    const JsonDictionary right{{"name", "lena"}, {"password", "secret of lena"}};
    const JsonDictionary wrong{{"name", "lena"}, {"password", "password"}};
    // More successful log-ins than there are wrong tries below. If they counted too, the loop
    // after this would end before 1000.
    for (int i = 0; i < 1100; ++i) {
        ASSERT_EQ(CodeOf(Server, "203.0.113.7", "sessions", right), 0);
    }
    int tried = 0;
    // A wrong password is answered as not found until the limit is reached; the bound of 2000 only
    // keeps the loop from running on.
    while (CodeOf(Server, "203.0.113.7", "sessions", wrong) == CloudError::ObjectNotFound && tried < 2000) {
        ++tried;
    }
    EXPECT_EQ(tried, 1000);
    EXPECT_EQ(CodeOf(Server, "203.0.113.7", "sessions", right), CloudError::TooManyRequests)
        << "else he would know when he has it";
    EXPECT_EQ(CodeOf(Server, "203.0.113.8", "sessions", right), 0);
}

TEST_F(ServerCheatTest, NobodyFillsTheLog)
{
    TestPlayer lena(Server);
    lena.LogIn();
    int kept = 0;
    for (int i = 0; i < 300; ++i) {
        Json answer = lena.Send("POST", "objects/ACLogFiles", JsonDictionary{{"FileName", i}});
        // An entry that was stored comes back with an ID, and one over the limit without. The same
        // 200 are then counted in the database, so the answers can't claim something else.
        kept += !FakeGame::At(answer, "id").IsNull();
    }
    EXPECT_EQ(kept, 200);
    EXPECT_EQ(Database(Server.Settings.DatabaseAddress()).Find<int>("SELECT COUNT(*) FROM log"), 200);
}

/// He reads it on a terminal, and looks there for what the server itself has to say.
TEST_F(ServerCheatTest, NobodyDeceivesTheOperatorByTheLog)
{
    TestPlayer lena(Server);
    lena.LogIn();
    // An escape sequence that would set the title of a terminal, a control character written in
    // two bytes, and a line break after which the text would look like an entry of its own. The
    // literal is split because a hex escape takes in as many hex digits as follow, and the 2 would
    // belong to it.
    std::string text = "\x1b]0;owned\x07 \xc2\x9b"
                       "2K\n2026 Referee";
    lena.Ask("SaveLogEntry", {{"Type", "Referee"}, {"Message", text}});
    lena.Send("POST", "objects/Strange", JsonDictionary{{"text", text}});
    auto log = Database(Server.Settings.DatabaseAddress()).List<std::string, std::string>("SELECT kind, text FROM log");
    // Both entries must be there: the text is to be cleaned and not dropped.
    ASSERT_EQ(log.size(), 2u);
    for (const auto& [kind, written] : log) {
        // One names its kind as an argument, the other in the path. Neither may be stored under
        // the plain name, or it would pass for an entry of the server.
        EXPECT_TRUE(kind != "Referee" && kind != "Strange") << kind;
        // The search goes byte by byte, so it finds the second half of the two-byte control
        // character as well.
        EXPECT_EQ(written.find_first_of("\x1b\x07\n\x9b"), written.npos) << written;
    }
}

TEST_F(ServerCheatTest, OthersHaveHighlightsToo)
{
    TestPlayer lena(Server);
    // The ratings are out of order and one comes twice, so the result shows the sorting and that
    // equal ones are both kept.
    for (int rating : {500, 1000, 700, 600, 1000}) {
        std::string fixture = lena.LogIn()->CurrentLeague->GetNextFixture(lena.Id)->id;
        lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", ""}});
        Server.Now += TimeUtility::HourLength;
        lena.Ask("SavePlayedFixture", With(FakeGame::MatchResult(7, 0), "FixtureID", fixture));
        Json file = lena.Send("POST", "files/recording", "played");
        // The rating is sent as HR and comes back below as Rating.
        EXPECT_EQ(
            FakeGame::StatusOf(lena.Ask("SaveRecordingForFixture",
                                        {{"FixtureID", fixture}, {"Recording", file}, {"Format", 1}, {"HR", rating}})),
            ResponseStatus::Ok);
    }
    std::vector<int64_t> shown;
    Json highlights = lena.Send("POST", "functions/GetHighlights", JsonDictionary());
    for (const Json& highlight : *FakeGame::At(highlights, "result").AsList()) {
        shown.push_back(*FakeGame::At(highlight, "Rating").AsInteger());
    }
    // Of 500, 1000, 700, 600 and 1000 the three highest remain, in falling order.
    EXPECT_EQ(shown, (std::vector<int64_t>{1000, 1000, 700}));
}

TEST_F(ServerCheatTest, NobodyIsBeatenDownToTheBottom)
{
    TestPlayer lena(Server);
    lena.LogIn();
    std::string id;
    // Both lambdas hold the ID by reference, so they can stand here although it is filled in
    // further down. The rating is read as any other player would see it.
    auto ratingOf = [&] {
        return PlayerData::ParseMember(lena.Ask("GetCustomUserData", {{"UserID_or_Email", id}})["Data"],
                                       GameData::Instance())
            ->EloRating;
    };
    auto beat = [&] {
        lena.Ask("OnQMStarted", {{"OpponentId", id}});
        Server.Now += TimeUtility::HourLength;
        lena.Ask("SavePlayedQM", FakeGame::MatchResult(7, 0));
    };
    const JsonDictionary best = lena.Ask("GetTop100Players_V2", {{"Local", "Global"}, {"season", 1}});
    // The first in the global table has a rating high enough to lose something.
    id = FromJson<RankingResponse>(*best.Find("Data")).Records.front().PlayerId;
    int before = ratingOf();
    beat();
    int after = ratingOf();
    EXPECT_LT(after, before);
    // The same winner beats him a second time, and his rating doesn't move any more.
    beat();
    EXPECT_EQ(ratingOf(), after) << "the same one again";

    // Others have beaten him too.
    Database(Server.Settings.DatabaseAddress()).Run("UPDATE people SET rating = -4000 WHERE id = ?", id);
    // The changed row takes effect with the restart. It says -4000, but he ends up 300 below his
    // first rating, so that is the most that defeats by others can take.
    Server.Start();
    EXPECT_EQ(ratingOf(), before - 300);
}

TEST_F(ServerCheatTest, NobodyLooksUpLogInsByTheThousand)
{
    TestPlayer lena(Server);
    lena.LogIn();
    lena.Ask("SetPlayerName", {{"Name", "Lena Lob"}});
    JsonDictionary question{{"FirstLogin", "lena"}};
    // This single question is answered, but it counts towards the limit that the batch meets.
    EXPECT_EQ(CodeOf(Server, "203.0.113.7", "functions/FindPlayersWithLogin", question), 0);
    // Many questions in one request are as many.
    question["Type"] = "FindPlayersWithLogin";
    // 150 questions in one request, and with the one before that makes 151.
    JsonDictionary arguments{{"commands", JsonList(150, question)}};
    // The stamp is added to the arguments, so it has to come before they are written out as text.
    lena.Stamp("RunCommands", arguments);
    std::string batch = Json(arguments).Write();
    CloudRequest request{.path = "functions/RunCommands",
                         .session = lena.Session,
                         .body = Bytes(batch.begin(), batch.end()),
                         .sender = "203.0.113.7"};
    Json answered = Json::Parse(TextOf(Server.Server->Handle(request).body));
    int refused = 0;
    for (const Json& row : *FakeGame::At(FakeGame::At(answered, "result"), "Data").AsList()) {
        // Each question in the batch has its own answer with its own status. 151 asked and 51
        // refused means that 100 were answered, though there were just two requests.
        refused += FakeGame::StatusOf(*row.AsDictionary()) != ResponseStatus::Ok;
    }
    EXPECT_EQ(refused, 51);
}

TEST(SenderTest, NobodyHidesBehindAnAddressThatHeHasMadeUp)
{
    // Who is connected, what the forwarding header says, and who must be taken for the sender.
    struct Case
    {
        const char* Other;
        const char* ForwardedFor;
        const char* Sender;
    };
    // A public address at the other end counts as it is, whatever the header says. Behind a
    // private or local one the header is read from its end, past private addresses, so what a
    // caller has written in front has no effect. Nonsense falls back to the connection, and a
    // local one without a header gives an empty sender. An IPv6 address is cut to its first four
    // groups, as one household usually has all the rest, and a mapped IPv4 address is written
    // plainly.
    for (const Case& test : {
             Case{"203.0.113.7", "", "203.0.113.7"},
             {"203.0.113.7", "198.51.100.1", "203.0.113.7"},
             {"10.0.0.2", "203.0.113.7", "203.0.113.7"},
             {"10.0.0.2", "198.51.100.1, 203.0.113.7", "203.0.113.7"},
             {"10.0.0.2", "198.51.100.1, 203.0.113.7, 10.0.0.3", "203.0.113.7"},
             {"10.0.0.2", "nonsense", "10.0.0.2"},
             {"127.0.0.1", "", ""},
             {"127.0.0.1", "203.0.113.7", "203.0.113.7"},
             {"::ffff:203.0.113.7", "", "203.0.113.7"},
             {"2001:db8:1:2:3:4:5:6", "", "2001:db8:1:2::"},
             {"2001:db8:1:2:ffff::1", "", "2001:db8:1:2::"},
         }) {
        EXPECT_EQ(FindSender(asio::ip::make_address(test.Other), test.ForwardedFor), test.Sender)
            << test.Other << " for " << test.ForwardedFor;
    }
}

TEST_F(ServerCheatTest, ADamagedRequestIsRefused)
{
    TestPlayer lena(Server);
    lena.LogIn();
    JsonDictionary request{{"Region", "DE"}};
    lena.Stamp("SetRegion", request);
    // The request was stamped correctly, and only then is its signature overwritten, so nothing
    // else in it can be the reason for the refusal.
    request["Sgn"] = "00000000";
    EXPECT_EQ(FakeGame::StatusOf(lena.Repeat("SetRegion", request)), ResponseStatus::WrongSign);
}

TEST_F(ServerCheatTest, AChallengeTakesItsTime)
{
    TestPlayer lena(Server);
    int before = lena.LogIn()->Currency.PremiumCoins;
    JsonDictionary challenge{{"ChallengeType", "Timing"}};
    // The same request is sent three times: before the challenge begins, right after that, and a
    // minute later.
    auto save = [&] { return FakeGame::StatusOf(lena.Ask("SavePlayedChallenge", challenge)); };
    EXPECT_EQ(save(), ResponseStatus::FixtureNotStarted) << "it never began";
    // A challenge begins like a training, so the type of training is added to the same fields.
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("OnTrainingStarted", With(challenge, "TrainingType", "Basic"))),
              ResponseStatus::Ok);
    EXPECT_EQ(save(), ResponseStatus::SpecificError) << "nobody has learned it so soon";
    // The early result must not have paid anything before it was refused. After the minute the
    // coins have to grow, which shows that the refusal didn't use the challenge up.
    EXPECT_EQ(lena.LogIn()->Currency.PremiumCoins, before);
    Server.Now += TimeUtility::MinuteLength;
    EXPECT_EQ(save(), ResponseStatus::Ok);
    EXPECT_GT(lena.LogIn()->Currency.PremiumCoins, before);
}

} // namespace
} // namespace Orvanne::Kestrune
