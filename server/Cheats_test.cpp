// What somebody could try, and the clear answer that he gets. Nothing of it changes what he owns.

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "server/testing/TestPlayer.h"

namespace Orvanne::Kestrune {
namespace {

struct Cheat
{
    const char* Name;
    const char* Function;
    JsonDictionary Arguments;
    int Status;
};

void PrintTo(const Cheat& cheat, std::ostream* stream)
{
    *stream << cheat.Name;
}

class CheatTest : public ServerTest, public testing::WithParamInterface<Cheat>
{
};

JsonDictionary With(JsonDictionary fields, const char* key, Json value)
{
    fields[key] = std::move(value);
    return fields;
}

TEST_P(CheatTest, IsRefusedAndChangesNothing)
{
    TestPlayer rival(Server, "rival");
    std::string foreign = rival.LogIn()->CurrentLeague->Fixtures.front()->id;
    TestPlayer lena(Server);
    lena.LogIn();
    JsonDictionary arguments = GetParam().Arguments;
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

const Cheat Cheats[] = {
    {"AMatchOfSomebodyElse", "OnFixtureStarted", {{"FixtureID", "RIVAL"}}, 5},
    {"TheResultOfSomebodyElsesMatch", "SavePlayedFixture", With(FakeGame::MatchResult(7, 0), "FixtureID", "RIVAL"), 5},
    {"AQuickMatchThatNeverBegan", "SavePlayedQM", FakeGame::MatchResult(7, 0), 29},
    {"ATrainingThatNeverBegan", "SavePlayedTraining", With(FakeGame::MatchResult(7, 0), "TType", "Basic"), 29},
    {"ATrainingThatDoesNotExist", "OnTrainingStarted", {{"TrainingType", "Dancing"}}, 34},
    {"AnUpgradeWithoutCards", "UpgradeSkill", {{"skillId", "power"}}, 37},
    {"AnItemThatHeDoesNotOwn", "UpgradeEquipment", {{"itemId", 1109}}, 37},
    {"AnItemThatDoesNotExist", "UpgradeEquipment", {{"itemId", -1}}, 20},
    {"ANegativeNumberOfBoosts", "PurchaseBoost", {{"boostId", "forehandpower"}, {"count", -100}}, 20},
    {"AFreeMembership", "PurchaseProduct", {{"productId", "premiummonth"}, {"receipt", "mine"}}, 35},
    {"ANegativePriceForATournament", "JoinTournament", {{"tournamentId", "nowhere"}, {"price", -500}}, 25},
    {"AStepOfTheRoadThatIsFarAway", "ClaimRatingReward", {{"level", 30}}, 36},
    {"AStepBeforeTheRoad", "ClaimRatingReward", {{"level", -1}}, 36},
    {"AnotherSeasonsReward", "ClaimSeasonLevelReward", {{"season", 1}, {"seasonPass", false}, {"level", 1}}, 60},
    {"ASeasonPassThatHeDidNotBuy", "ClaimSeasonLevelReward", {{"season", 15}, {"seasonPass", true}, {"level", 1}}, 36},
    {"AnAchievementThatHeDidNotReach", "ClaimAchievement", {{"AchievementID", "leaguewins100"}}, 36},
    {"TheHoursPrizeWithoutAMatch", "ClaimHourlyLeaderboardReward", {{"place", 1}}, 36},
    {"ADoubledRewardWithoutAMatch", "ApplyAdsModifier", {{"coins", 100'000}}, 36},
    {"ALinkThatPaysNothing", "GetSocialLinkReward", {{"LR_Id", "MY_LR"}}, 21},
    {"CoinsForTheAsking", "Dev_SetCoins", {{"count", 1'000'000}}, 25},
    {"SomebodyElsesAgent", "SetUserDataFiles", {{"PlayerID", "RIVAL"}}, 25},
    {"AFileThatIsNotHis", "SetUserDataFiles", {{"ACData", JsonDictionary{{"url", "app://files/../world.db"}}}}, 14},
    {"AWrongKindOfArgument", "UpgradeEquipment", {{"itemId", "all"}}, 12},
    {"AMissingArgument", "UpgradeSkill", {}, 12},
    {"AFlagThatDoesNotExist", "SetPlayerFlag_V2", {{"flag", "<b>"}}, 20},
    {"HintsThatNeverEnd", "SetHints", {{"Hints", JsonDictionary{{"N_P", JsonList(1, std::string(70'000, 'x'))}}}}, 12},
};

INSTANTIATE_TEST_SUITE_P(Server, CheatTest, testing::ValuesIn(Cheats),
                         [](const auto& info) { return std::string(info.param.Name); });

using ServerCheatTest = ServerTest;

TEST_F(ServerCheatTest, NoRewardComesTwice)
{
    TestPlayer lena(Server);
    lena.LogIn();
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("CollectDailyReward")), 0);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("CollectDailyReward")), 36);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("GetSocialLinkReward", {{"LR_Id", "FB_LR"}})), 0);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("GetSocialLinkReward", {{"LR_Id", "FB_LR"}})), 21);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("WatchAdForLeague")), 0);
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("WatchAdForLeague")), 36);
}

/// Whatever place the game names.
TEST_F(ServerCheatTest, TheHoursPrizeIsForWhoHasWonIt)
{
    TestPlayer lena(Server);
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
    EXPECT_EQ(claim(), 36) << "many have won more";
    playHour(72, 70);
    EXPECT_EQ(claim(), 36) << "the hour isn't over";
    Server.Now += TimeUtility::HourLength;
    EXPECT_EQ(claim(), 0);
    EXPECT_EQ(claim(), 36);
}

TEST_F(ServerCheatTest, AMatchInNoTimeIsLost)
{
    TestPlayer lena(Server);
    std::string fixture = lena.LogIn()->CurrentLeague->Fixtures.front()->id;
    lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", lena.Id}});
    Server.Now += 5'000;
    JsonDictionary answer = lena.Ask("SavePlayedFixture", With(FakeGame::MatchResult(7, 0), "FixtureID", fixture));
    EXPECT_EQ(FakeGame::StatusOf(answer), 0);
    EXPECT_EQ(FromJson<RewardData>(FakeGame::At(answer["Data"], "reward")).Coins, 0);
    auto player = lena.LogIn();
    EXPECT_EQ(player->Statistics.LeagueMatchesPlayed, 1);
    EXPECT_EQ(player->Statistics.LeagueMatchesWon, 0);
}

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

TEST_F(ServerCheatTest, ADamagedRequestIsRefused)
{
    TestPlayer lena(Server);
    lena.LogIn();
    JsonDictionary request{{"Region", "DE"}};
    lena.Stamp("SetRegion", request);
    request["Sgn"] = "00000000";
    EXPECT_EQ(FakeGame::StatusOf(lena.Repeat("SetRegion", request)), 17);
}

TEST_F(ServerCheatTest, AChallengeTakesItsTime)
{
    TestPlayer lena(Server);
    int before = lena.LogIn()->Currency.PremiumCoins;
    JsonDictionary challenge{{"ChallengeType", "Timing"}};
    auto save = [&] { return FakeGame::StatusOf(lena.Ask("SavePlayedChallenge", challenge)); };
    EXPECT_EQ(save(), 29) << "it never began";
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("OnTrainingStarted", With(challenge, "TrainingType", "Basic"))), 0);
    EXPECT_EQ(save(), 9999) << "nobody has learned it so soon";
    EXPECT_EQ(lena.LogIn()->Currency.PremiumCoins, before);
    Server.Now += TimeUtility::MinuteLength;
    EXPECT_EQ(save(), 0);
    EXPECT_GT(lena.LogIn()->Currency.PremiumCoins, before);
}

} // namespace
} // namespace Orvanne::Kestrune
