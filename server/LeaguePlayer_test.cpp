// Matches that the server has played by people's agents, from its table of fixtures to both profiles.

#include "engine/data/JsonForm.h"
#include "engine/storage/Files.h"
#include "game/ai/ServerReplayController.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/match/MatchWorld.h"
#include "game/match/rules/IMatchSession.h"
#include "game/replay/GameRecorder.h"
#include "game/session/GameServices.h"
#include "server/LocalConnection.h"
#include "server/testing/GameFrame.h"
#include "services/cloud/CloudClient.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

struct Simulation final : IMatchSession
{
    bool IsSimulation() const override { return true; }
};

TEST(LeaguePlayer, PlaysForTwoPeopleWhoAreNotThere)
{
    TestWorld world;
    TestServer server;
    server.Settings.IsDevelopment = true;
    server.Settings.ServiceAccount = "umpire";
    server.Start();
    TestPlayer lena(server, "lena");
    TestPlayer boris(server, "boris");
    TestPlayer umpire(server, "umpire");
    lena.LogIn();
    boris.LogIn();
    EXPECT_EQ(FakeGame::StatusOf(lena.Ask("GenerateFixturesForGroupListWithLabel", {{"Limit", 1}, {"Label", "tonight"}})), 0);

    CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(server.Settings));
    GameServices::Start();
    IMatchSession::SetCurrent(std::make_shared<Simulation>());
    MatchWorld::Create();
    GameRecorder::RecorderFormat() = {RecordFormatMode::Full, true};
    ServerReplayController player;
    std::filesystem::path statistics = server.Settings.Folder / "simulation_statistics.json";
    ProfileInfo account{.ServerId = BackendManager::ProdServerId, .Login = "umpire", .Password = "secret of umpire"};
    auto wait = [&](auto& task) {
        for (int frame = 0; frame < 60'000 && !task.IsCompleted(); ++frame) {
            GameFrame(world, server);
        }
        ASSERT_TRUE(task.IsCompleted());
    };
    Task<ProfileInfo> login = GameServices::LogIn(account);
    wait(login);
    for (int matches : {1, 0}) {
        Task<int> playing = player.PlayFixtures("tonight", statistics);
        wait(playing);
        EXPECT_EQ(playing.Result(), matches);
    }
    EXPECT_EQ(lena.LogIn()->Statistics.MatchesPlayedAgentVsAgent, 1);
    EXPECT_EQ(boris.LogIn()->Statistics.MatchesPlayedAgentVsAgent, 1);
    EXPECT_EQ(FromJson<ServerSimulationStatistics>(Json::Parse(*Files::ReadText(statistics))).MatchCount, 1);

    // Lena has complained of that match, and of another that nobody can read.
    for (Bytes recording : {Grid::GMR()->CurrentRecord()->ToBytes(), Bytes{1, 2, 3}}) {
        CloudAnswer saved = server.Server->Handle({"POST", "files/report", lena.Session, recording});
        std::string url = ToText(FakeGame::At(Json::Parse(TextOf(saved.body)), "url"));
        lena.Ask("SaveLogEntry", {{"Type", "Support"}, {"Message", "The ball was in! Recording: " + url}});
    }
    Task<RecordReplayStatistics> replaying = player.ReplayReports(5, server.Settings.Folder / "replay_statistics.json");
    wait(replaying);
    EXPECT_GT(replaying.Result().TotalReplayedServesCount, 6);
    EXPECT_EQ(replaying.Result().FailedReplayServesCount, 0) << replaying.Result().ReplayFailLog.front().Log;
    GameServices::Stop();
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
