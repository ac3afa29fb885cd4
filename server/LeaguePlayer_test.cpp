// Matches that the server has played by people's agents, from its table of fixtures to both profiles.

#include "engine/data/JsonForm.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/ai/ServerReplayController.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/match/MatchWorld.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/GameRecorder.h"
#include "game/session/GameServices.h"
#include "server/LocalConnection.h"
#include "server/testing/TestPlayer.h"
#include "services/cloud/CloudClient.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

// Tells whoever asks the current session that this is a simulation.
struct Simulation final : IMatchSession
{
    bool IsSimulation() const override { return true; }
};

// The steps build on each other: the recording of the match "tonight" is kept as `match` and comes
// back at the end as the one that Lena complains of. "to watch" is played in between, in another
// format of recording.
TEST(LeaguePlayer, PlaysForTwoPeopleWhoAreNotThere)
{
    TestWorld world;
    TestServer server;
    server.Settings.IsDevelopment = true;
    // Set before the start. The same name logs in below, as the account that plays the fixtures.
    server.Settings.ServiceAccount = "umpire";
    server.Start();
    TestPlayer lena(server, "lena");
    TestPlayer boris(server, "boris");
    TestPlayer umpire(server, "umpire");
    lena.LogIn();
    boris.LogIn();
    // One fixture for each label, so that a second call with the same label has nothing left to
    // play.
    for (const char* label : {"tonight", "to watch"}) {
        EXPECT_EQ(
            FakeGame::StatusOf(lena.Ask("GenerateFixturesForGroupListWithLabel", {{"Limit", 1}, {"Label", label}})),
            ResponseStatus::Ok);
    }
    // Both agents know something, and shall note what comes of it.
    for (TestPlayer* player : {&lena, &boris}) {
        Bytes knowledge = Files::Read(Folders::Content() / "agents/CoachData.knowledge").value();
        // The answer to the upload describes the stored file, and the profile takes it over as
        // `ACData`. From then on each agent has an address of its knowledge that can change.
        CloudAnswer saved = server.Server->Handle({"POST", "files/ac_primary", player->Session, knowledge});
        EXPECT_EQ(FakeGame::StatusOf(player->Ask("SetUserDataFiles", {{"ACData", Json::Parse(TextOf(saved.body))}})),
                  ResponseStatus::Ok);
    }
    constexpr int noting = static_cast<int>(AIFlags::SaveKnowledge) + static_cast<int>(AIFlags::UpdateRLWeights);
    Database tables(server.Settings.DatabaseAddress());
    // Written straight into the stored profiles: `"ACFlags":0` becomes the same key with the sum
    // of both flags. A profile with any other value there would stay as it is, and its agent would
    // note nothing.
    tables.Run("UPDATE players SET document = REPLACE(document, '\"ACFlags\":0', '\"ACFlags\":' || ?)", noting);
    // Read after the upload and the flags, so that a later difference comes from the match alone.
    std::array before = {lena.LogIn()->Agent, boris.LogIn()->Agent};

    // The game gets a connection of its own on the same settings. What it saves is therefore seen
    // by Lena and Boris, who ask through `server`.
    CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(server.Settings));
    GameServices::Start();
    IMatchSession::SetCurrent(std::make_shared<Simulation>());
    MatchWorld::Create();
    GameRecorder::RecorderFormat() = {RecordFormatMode::Full, true};
    ServerReplayController player;
    std::filesystem::path statistics = server.Settings.Folder / "simulation_statistics.json";
    ProfileInfo account{.ServerId = BackendManager::ProdServerId, .Login = "umpire", .Password = "secret of umpire"};
    // Drives the game by hand until the task is done, and moves the server's clock by the same
    // time. A match goes in steps of 20 ms, so 60'000 frames are at most 20 minutes of play; a
    // task that hangs fails here instead of blocking the test.
    auto wait = [&](auto& task) {
        for (int frame = 0; frame < 60'000 && !task.IsCompleted(); ++frame) {
            // Files come and go in real time.
            int milliseconds = Grid::JDG()->IsMatchPlaying() ? 20 : 1;
            if (milliseconds == 1) {
                std::this_thread::sleep_for(std::chrono::microseconds(300));
            }
            world.Frame(0.001 * milliseconds);
            server.Now += milliseconds;
        }
        ASSERT_TRUE(task.IsCompleted());
    };
    Task<ProfileInfo> login = GameServices::LogIn(account);
    wait(login);
    // The first call plays the only fixture; the second must find none, and the counts below must
    // still be 1.
    for (int matches : {1, 0}) {
        Task<int> playing = player.PlayFixtures("tonight", statistics);
        wait(playing);
        EXPECT_EQ(playing.Result(), matches);
    }
    EXPECT_EQ(lena.LogIn()->Statistics.MatchesPlayedAgentVsAgent, 1);
    EXPECT_EQ(boris.LogIn()->Statistics.MatchesPlayedAgentVsAgent, 1);
    EXPECT_EQ(FromJson<ServerSimulationStatistics>(Json::Parse(*Files::ReadText(statistics))).MatchCount, 1);

    std::array after = {lena.LogIn()->Agent, boris.LogIn()->Agent};
    // Each comparison gives 0 or 1. A sum of 1 says that exactly one address is new, though not
    // whose.
    int changed = (before[0].PrimaryAcDataUrl != after[0].PrimaryAcDataUrl) +
                  (before[1].PrimaryAcDataUrl != after[1].PrimaryAcDataUrl);
    EXPECT_EQ(changed, 1) << "Only the first player's agent keeps its notes";
    // Taken now, before the next match is recorded.
    Bytes match = Grid::GMR()->CurrentRecord()->ToBytes();

    // What was recorded as it was seen, the second player can watch. Nobody else may bring a recording of it.
    GameRecorder::RecorderFormat().Mode = RecordFormatMode::Animation;
    Task<int> playing = player.PlayFixtures("to watch", statistics);
    wait(playing);
    // How the agents play isn't fixed beforehand, so the match itself says what to expect: with 3
    // points or more for the top player one highlight in both profiles together, with 2 none.
    bool wasClose = Grid::JDG()->MatchStatistics()->TopPlayer.Points >= 3; // else he needn't see it
    EXPECT_EQ(lena.LogIn()->AgentHighlights.size() + boris.LogIn()->AgentHighlights.size(), wasClose ? 1u : 0u);
    EXPECT_EQ(tables.Find<int>("SELECT COUNT(*) FROM files WHERE bound_to = 'fixture'"), 2);
    auto fixture = tables.Find<std::string>("SELECT id FROM simulated_fixtures WHERE label = 'to watch'");
    // The fixture is in the table, and still the request is answered as if it were not.
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("SaveRecordingForFixture", {{"FixtureID", *fixture}})),
              ResponseStatus::FixtureNotFound);
    GameRecorder::RecorderFormat().Mode = RecordFormatMode::Full;

    // Lena has complained of that match, and of another that nobody can read.
    for (Bytes recording : {match, Bytes{1, 2, 3}}) {
        CloudAnswer saved = server.Server->Handle({"POST", "files/report", lena.Session, recording});
        // The report names its recording only by the address within its text.
        std::string url = ToText(FakeGame::At(Json::Parse(TextOf(saved.body)), "url"));
        lena.Ask("SaveLogEntry", {{"Type", "Support"}, {"Message", "The ball was in! Recording: " + url}});
    }
    Task<RecordReplayStatistics> replaying = player.ReplayReports(5, server.Settings.Folder / "replay_statistics.json");
    wait(replaying);
    // The serves can only come from `match`, since three bytes hold none. The unreadable recording
    // must not count as a failed serve either.
    EXPECT_GT(replaying.Result().TotalReplayedServesCount, 6);
    EXPECT_EQ(replaying.Result().FailedReplayServesCount, 0) << replaying.Result().ReplayFailLog.front().Log;
    GameServices::Stop();
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
