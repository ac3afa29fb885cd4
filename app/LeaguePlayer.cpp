// Plays the matches that a server wants played between its people's agents, without a screen and faster than life:
//
//     leagueplayer "-CustomArgs:Login=umpire;Pass=…;ServerID=1;Label=tonight" [http://127.0.0.1:8098]
//
// "Mode=Replay" plays recordings again instead that people have sent with their reports, of "PlayerForReplayCount" users:
// does the same come out?
//
// The account must be the one that the server was told of (`server --service-account umpire`).

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/ai/ServerReplayController.h"
#include "game/backend/IBackend.h"
#include "game/core/CommandLineReader.h"
#include "game/core/Grid.h"
#include "game/match/MatchWorld.h"
#include "game/match/rules/IMatchSession.h"
#include "game/session/GameServices.h"

#include <chrono>
#include <cstdio>
#include <thread>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

struct Simulation final : IMatchSession
{
    bool IsSimulation() const override { return true; }
};

ProfileInfo ReadAccount()
{
    ProfileInfo account;
    account.ServerId = std::stoi(CommandLineReader::GetCustomArgument("ServerID"));
    account.Login = CommandLineReader::GetCustomArgument("Login");
    account.Password = CommandLineReader::GetCustomArgument("Pass");
    return account;
}

/// Empty when there is none.
std::string Optional(const std::string& name)
{
    std::string value;
    CommandLineReader::TryGetCustomArgument(name, value);
    return value;
}

template <class T>
T Finish(Task<T> task)
{
    while (!task.IsCompleted()) {
        Loop::Frame(Time::FixedDeltaTime());
        if (Grid::Backend().HasRunningRequest()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    return task.Result();
}

} // namespace

int main(int count, char** words)
try {
    ProfileInfo account = ReadAccount();
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    GameServices::Start(count > 2 ? words[2] : "");
    Finish(GameServices::LogIn(account));
    IMatchSession::SetCurrent(std::make_shared<Simulation>());
    MatchWorld::Create();

    ServerReplayController player;
    if (Optional("Mode") == "Replay") {
        std::string users = Optional("PlayerForReplayCount");
        auto replays = player.ReplayReports(users.empty() ? 10 : std::stoi(users), Folders::Data() / "replay_statistics.json");
        std::puts(Finish(replays).ToString().c_str());
    } else {
        std::printf("%d matches played\n", Finish(player.PlayFixtures(Optional("Label"), Folders::Data() / "simulation_statistics.json")));
    }
    GameServices::Stop();
    return EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
