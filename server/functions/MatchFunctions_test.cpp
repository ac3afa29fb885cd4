/*
 * Plays matches through the server's functions and checks what they leave in the profile: energy,
 * coins, rating, leagues and messages. A league match is started, the clock is moved on, and its
 * result is saved; the next fixture is read from a new login each time. Two tests leave this path:
 * one saves a friendly match that was never started, the other sends one result twice.
 */
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "server/testing/TestPlayer.h"

namespace Orvanne::Kestrune {
namespace {

class MatchFunctionsTest : public ServerTest
{
protected:
    JsonDictionary Start(const std::string& fixture)
    {
        return Lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", Rival.Id}});
    }
    JsonDictionary Save(const std::string& fixture, int own, int other)
    {
        // Lets time pass between start and result, as a real match would.
        Server.Now += 120'000;
        return Lena.Ask("SavePlayedFixture", LeagueResult(fixture, own, other));
    }
    // Separate from Save, so that a test can stamp the request itself and send the same one again.
    JsonDictionary LeagueResult(const std::string& fixture, int own, int other)
    {
        JsonDictionary result = FakeGame::MatchResult(own, other);
        result["FixtureID"] = fixture;
        result["OpponentId"] = Rival.Id;
        return result;
    }
    // Logs in each time, because the answer has to come from the server's present state and not
    // from an older copy of the profile.
    std::string NextFixture() { return Lena.LogIn()->CurrentLeague->GetNextFixture(Lena.Id)->id; }

    TestPlayer Rival{Server, "rival"};
    TestPlayer Lena{Server};
};

TEST_F(MatchFunctionsTest, AMatchCostsABallAndBringsItsReward)
{
    Rival.LogIn();
    auto before = Lena.LogIn();
    std::string fixture = NextFixture();
    EXPECT_EQ(TestPlayer::StatusOf(Start(fixture)), ResponseStatus::Ok);
    EXPECT_EQ(Lena.LogIn()->Currency.Energy, before->Currency.Energy - 1);

    JsonDictionary answer = Save(fixture, 7, 3);
    ASSERT_EQ(TestPlayer::StatusOf(answer), ResponseStatus::Ok) << ToText(answer["Mess"]);
    auto reward = FromJson<RewardData>(TestPlayer::At(answer["Data"], "reward"));
    auto after = Lena.LogIn();
    EXPECT_GT(reward.Coins, 0);
    // The reward in the answer is held against the growth of the balance, so what the game is told
    // and what is stored must agree.
    EXPECT_EQ(after->Currency.GoldCoins, before->Currency.GoldCoins + reward.Coins);
    EXPECT_GT(after->EloRating, before->EloRating);
    EXPECT_EQ(after->Statistics.AcePointsLeague, 2);
    EXPECT_EQ(after->LastMatches().front()->id, fixture);
    EXPECT_NE(NextFixture(), fixture);
}

TEST_F(MatchFunctionsTest, AMatchOnTwoDevicesIsCountedAndBringsNothing)
{
    auto before = Lena.LogIn();
    // No start was sent, so SaveFriendlyMatch finds none and takes the way for matches on two
    // devices.
    EXPECT_EQ(TestPlayer::StatusOf(Lena.Ask("SavePlayedFriendly", FakeGame::MatchResult(7, 3))), ResponseStatus::Ok);
    auto after = Lena.LogIn();
    EXPECT_EQ(after->Statistics.FriendlyMatchesWon, before->Statistics.FriendlyMatchesWon + 1);
    // The whole wallet is compared as JSON, so a change in any of its currencies would show.
    EXPECT_EQ(ToJson(after->Currency), ToJson(before->Currency));
}

TEST_F(MatchFunctionsTest, ALostAnswerComesAgainAndCountsOnce)
{
    Rival.LogIn();
    Lena.LogIn();
    std::string fixture = NextFixture();
    Start(fixture);
    Server.Now += 120'000;
    JsonDictionary request = LeagueResult(fixture, 7, 5);
    Lena.Stamp("SavePlayedFixture", request);
    JsonDictionary first = Lena.Repeat("SavePlayedFixture", request);
    auto once = Lena.LogIn();
    Server.Now += 40'000;
    // Started again, the server has to find the kept answer in what it has stored, not in its
    // memory.
    Server.Start();
    // The whole answers are compared, the time in "ST" included, although the clock has moved by
    // 40'000 since the first.
    EXPECT_EQ(Json(Lena.Repeat("SavePlayedFixture", request)), Json(first));
    EXPECT_EQ(Lena.LogIn()->Currency.GoldCoins, once->Currency.GoldCoins);

    // Asked for anew it is another match, which there isn't.
    EXPECT_EQ(TestPlayer::StatusOf(Save(fixture, 7, 5)), ResponseStatus::ErrorFixtureAlreadyPlayed);
}

TEST_F(MatchFunctionsTest, TheLastMatchEndsTheLeagueAndBeginsTheNext)
{
    Rival.LogIn();
    Lena.LogIn();
    JsonDictionary last;
    // Nine matches make up the league. Eight are won 7 to 2 and the fifth is lost 7 to 9, which
    // leaves the second place expected below.
    for (int match = 1; match <= 9; ++match) {
        Server.Now += 3'600'000;
        std::string fixture = NextFixture();
        Start(fixture);
        last = Save(fixture, 7, match == 5 ? 9 : 2);
    }
    auto player = Lena.LogIn();
    ASSERT_EQ(player->LastLeagues.size(), 1u);
    EXPECT_EQ(player->LastLeagues.front().Place, 2);
    // The league in the answer must be the very one the profile now holds as current.
    EXPECT_EQ(ToText(TestPlayer::At(TestPlayer::At(last["Data"], "nextLeague"), "ID")), player->CurrentLeague->ID);
    // The message came with the answer, and waits in the profile until it is confirmed.
    const Json& message = last["Messages"].AsList()->at(0);
    EXPECT_EQ(ToText(TestPlayer::At(message, "Type")), "LeagueEnd");
    ASSERT_EQ(player->RawMessages.size(), 1u);
    // Confirmed by the id that came with the answer, which shows that both copies are the same
    // message.
    Lena.Ask("ConfirmReadMessages", {{"IDs", JsonList{TestPlayer::At(message, "ID")}}});
    EXPECT_TRUE(Lena.LogIn()->RawMessages.empty());
}

} // namespace
} // namespace Orvanne::Kestrune
