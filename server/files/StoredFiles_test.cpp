#include "server/files/StoredFiles.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "server/testing/TestPlayer.h"
#include "server/world/PeopleKnowledge.h"
#include "server/world/WorldTables.h"

namespace Orvanne::Kestrune {
namespace {

class StoredFilesTest : public ServerTest
{
protected:
    CloudAnswer Send(const std::string& method, const std::string& path, const std::string& body = {})
    {
        return Server.Server->Handle({method, path, Lena.Session, Bytes(body.begin(), body.end())});
    }
    // Gives the address from the answer, not the key.
    std::string Save(const std::string& name, const std::string& content)
    {
        return ToText(FakeGame::At(Json::Parse(TextOf(Send("POST", "files/" + name, content).body)), "url"));
    }

    TestPlayer Lena{Server};
};

/// Whoever they are, and in whatever league.
TEST_F(StoredFilesTest, HaveWhatThePeopleOfTheWorldKnow)
{
    for (const WorldTables::Style& style : WorldTables::Load().Styles) {
        for (int league : {1, 5, 10}) {
            CloudAnswer answer = Send("GET", "files/" + PeopleKnowledge::KeyOf(style.Id, league, 1));
            EXPECT_EQ(answer.status, 200) << style.Id;
            EXPECT_GT(answer.body.size(), 1000u) << style.Id;
            EXPECT_EQ(Send("GET", "files/" + PeopleKnowledge::KeyOf(style.Id, league, 2)).status, 200);
        }
    }
    // Each misses a valid key in one way: a part is missing, the number 3 is not offered, a zero
    // stands in front, a path step, no style, an unknown style.
    for (const char* other : {"wall-1", "wall-1-3", "wall-01-1", "../wall-1-1", "-1-1", "nobody-1-1"}) {
        EXPECT_EQ(Send("GET", std::string("files/") + other).status, 404) << other;
    }
}

/// An operator gives his server a name of its own, or the world moves out of somebody's game.
TEST_F(StoredFilesTest, GamesFindThemWhateverTheServerIsCalledNow)
{
    JsonDictionary file{{"name", "x"}, {"url", Save("agent", "what she knows")}};
    Lena.Ask("SetUserDataFiles", {{"ACData", file}, {"ACDataCRC", 7}});
    std::string fixture = Lena.LogIn()->CurrentLeague->Fixtures.front()->id;
    Lena.Ask("SaveRecordingForFixture", {{"FixtureID", fixture}, {"Recording", file}, {"Format", 1}, {"HR", 500}});
    // Set after the file was named in her profile and her league match, so both still hold the old
    // address when the server starts again.
    Server.Settings.FileAddress = "https://tennis.example/files/";
    Server.Start();
    std::string address = "https://tennis.example/files/" + ToText(file["url"]).substr(12);
    TestPlayer rival(Server, "rival");
    // The rival asks while Lena hasn't logged in since the change, so the server must put the new
    // address into the answer by itself.
    Json met = rival.Ask("GetCustomUserData", {{"UserID_or_Email", Lena.Id}})["Data"];
    EXPECT_EQ(ToText(FakeGame::At(met, "ACData")), address) << "before she has come again";
    Json highlights = rival.Send("POST", "functions/GetHighlights", JsonDictionary());
    EXPECT_EQ(ToText(FakeGame::At(FakeGame::At(highlights, "result").AsList()->at(0), "RecordUrl")), address);
    auto player = Lena.LogIn();
    EXPECT_EQ(player->Agent.PrimaryAcDataUrl, address);
    EXPECT_EQ(player->CurrentLeague->Fixtures.front()->replayUrl, address);
}

TEST_F(StoredFilesTest, KeepsThemByTheirKeyAlone)
{
    // The name looks like a path, but only serves for show; the content lies under the random key.
    std::string url = Save("../../world.db", "what she knows");
    ASSERT_TRUE(url.starts_with("app://files/"));
    std::string key = url.substr(12);
    EXPECT_EQ(TextOf(Send("GET", "files/" + key).body), "what she knows");
    for (const char* other : {"../world.db", "%2e%2e/world.db", "", ".", "nothing"}) {
        EXPECT_EQ(Send("GET", std::string("files/") + other).status, 404) << other;
    }

    // A game names the address as it has it, with whatever proxy stood before.
    JsonDictionary file{{"name", "x"}, {"url", "https://proxy/files/" + key}};
    EXPECT_EQ(FakeGame::StatusOf(Lena.Ask("SetUserDataFiles", {{"ACData", file}, {"ACDataCRC", 7}})),
              ResponseStatus::Ok);
    EXPECT_EQ(Lena.LogIn()->Agent.PrimaryAcDataUrl, url);
    TestPlayer rival(Server, "rival");
    // The rival knows the key, which is enough to read the file, but only its owner may put it
    // into a profile.
    EXPECT_EQ(FakeGame::StatusOf(rival.Ask("SetUserDataFiles", {{"ACData", file}})),
              ResponseStatus::SavingUserDataFilesFailed);
}

TEST_F(StoredFilesTest, KeepsTheRecordingThatAReportNames)
{
    Server.Settings.ServiceAccount = "lena";
    Server.Start();
    Lena.LogIn();
    std::string url = Save("match", "recording");
    // The address stands in free text, and the list of reports has to pick it out as the link.
    Lena.Ask("SaveLogEntry", {{"Type", "Support"}, {"Message", "The ball was in!  Recording: " + url}});
    const JsonDictionary answer = Lena.Ask("UserReportRecordings", {{"NumberOfUsers", 5}});
    ASSERT_EQ(answer.Find("Data")->AsList()->size(), 1u);
    EXPECT_EQ(ToText(FakeGame::At(answer.Find("Data")->AsList()->front(), "Link")), url);
}

TEST_F(StoredFilesTest, ForgetsWhatNobodyUses)
{
    std::string agent = Save("agent", "knowledge");
    std::string forgotten = Save("match", "recording");
    Lena.Ask("SetUserDataFiles", {{"ACData", JsonDictionary{{"url", agent}}}});
    // One day past the 60 after which ForgetOld drops unused files. The agent's file is just as
    // old and stays because the profile names it.
    Server.Now += 61 * TimeUtility::DayLength;
    Server.Server->KeepHouse();
    EXPECT_EQ(Send("GET", "files/" + agent.substr(12)).status, 200);
    EXPECT_EQ(Send("GET", "files/" + forgotten.substr(12)).status, 404);
    // 9 MiB, above the 8 that Save takes.
    EXPECT_EQ(Send("POST", "files/large", std::string(9 << 20, 'x')).status, 413);
}

} // namespace
} // namespace Orvanne::Kestrune
