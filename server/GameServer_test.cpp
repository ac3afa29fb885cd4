/*
 * Checks the server's answers as a player gets them: `TestPlayer` sends requests to `Server`, and
 * the tests look at profiles and error codes. They follow an account from its first log-in through
 * changed passwords to its log-out, and a message from a second server to the player who reads it.
 */
#include "server/GameServer.h"

#include "server/testing/TestPlayer.h"

namespace Orvanne::Kestrune {
namespace {

using GameServerTest = ServerTest;

TEST_F(GameServerTest, MakesAProfileAtTheFirstLogInAndKeepsIt)
{
    TestPlayer lena(Server);
    auto player = lena.LogIn();
    EXPECT_EQ(player->ID, lena.Id);
    EXPECT_TRUE(player->IsFirstSession());
    EXPECT_EQ(player->Currency.GoldCoins, GameData::Instance().NewPlayer.Coins);

    lena.Ask("SetRegion", {{"Region", "DE"}, {"Lang", "de"}});
    // Region and season must outlast a second start, so the memory of the first is not enough.
    Server.Start();
    EXPECT_EQ(lena.LogIn()->RegionForLeaderboard, "DE");
    EXPECT_EQ(lena.LogIn()->Season.Id, player->Season.Id);
}

TEST_F(GameServerTest, TellsPasswordsSessionsAndNamesApart)
{
    TestPlayer lena(Server);
    auto codeOf = [&](const char* method, const char* path, const Json& body) {
        return TestPlayer::CodeOf(lena.Send(method, path, body));
    };
    JsonDictionary known{{"name", "lena"}, {"password", "secret of lena"}};
    EXPECT_EQ(codeOf("POST", "sessions", known), 0);
    // A wrong password and an unknown name give the same code, so this answer alone doesn't tell
    // which it was.
    EXPECT_EQ(codeOf("POST", "sessions", JsonDictionary{{"name", "lena"}, {"password", "wrong"}}),
              CloudError::ObjectNotFound);
    EXPECT_EQ(codeOf("POST", "sessions", JsonDictionary{{"name", "nobody"}, {"password", "wrong"}}),
              CloudError::ObjectNotFound);
    EXPECT_EQ(codeOf("POST", "users", JsonDictionary{{"name", "lena"}, {"password", "wrong"}}),
              CloudError::UsernameTaken);

    // Each device keeps its own password; the sixth one takes the place of the first.
    for (int device = 1; device <= 5; ++device) {
        codeOf("PUT", "users/me", JsonDictionary{{"password", "device " + std::to_string(device)}});
        // With "device 4" there are five passwords and the first still opens; "device 5" makes
        // six, and the first is gone.
        EXPECT_EQ(codeOf("POST", "sessions", known), device < 5 ? 0 : CloudError::ObjectNotFound);
    }
    EXPECT_EQ(codeOf("POST", "sessions", JsonDictionary{{"name", "lena"}, {"password", "device 1"}}), 0);

    EXPECT_EQ(codeOf("DELETE", "sessions", {}), 0);
    for (const char* path : {"functions/Ping", "objects/ACLogFiles", "files/ac_primary"}) {
        EXPECT_EQ(codeOf("POST", path, JsonDictionary()), CloudError::InvalidSessionToken) << path;
    }
}

TEST_F(GameServerTest, HandsOnWhatTheOperatorSays)
{
    TestPlayer lena(Server);
    lena.LogIn();
    GameServer another(Server.Settings);
    // It goes through the tables that both servers share. Lena is the only one there, so the count
    // is 1.
    EXPECT_EQ(another.TellEverybody("We close at noon."), 1);
    const JsonDictionary answer = lena.Ask("GetMessages");
    EXPECT_EQ(ToText(FakeGame::At(answer.Find("Messages")->AsList()->front(), "Text")), "We close at noon.");
}

} // namespace
} // namespace Orvanne::Kestrune
