// Plays the matches that a server wants played between its people's agents, without a screen and faster than life:
//
//     leagueplayer "-CustomArgs:Login=umpire;Pass=…;ServerID=0;Label=tonight" [http://127.0.0.1:8098]
//
// Everybody on the machine can read that: "PassFile=…" names a file with the password instead.
//
// "Mode=Replay" plays recordings again instead that people have sent with their reports, of "PlayerForReplayCount"
// users: does the same come out?
//
// "Mode=Referee" plays rated matches again that players have reported: did they come out so? A server does that by
// itself, but only for games of its own build. For others start this one of theirs every few minutes.
//
// Each match is recorded as what the players did. With "RecordMode=1" it is what was seen, and the players can watch it
// in their clubs; with 2 nothing is kept.
//
// The account must be the one that the server was told of (`server --service-account umpire`).

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/ai/ServerReplayController.h"
#include "game/analytics/BackendLog.h"
#include "game/core/CommandLineReader.h"
#include "game/core/Grid.h"
#include "game/match/MatchWorld.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"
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

/// Empty when there is none.
std::string Optional(const std::string& name)
{
    std::string value;
    CommandLineReader::TryGetCustomArgument(name, value);
    return value;
}

std::string ReadPassword()
{
    std::string file = Optional("PassFile");
    std::string password = file.empty() ? Optional("Pass") : Files::ReadText(file).value_or("");
    return password.substr(0, password.find_last_not_of(" \r\n") + 1);
}

ProfileInfo ReadAccount()
{
    ProfileInfo account;
    account.ServerId = std::stoi(CommandLineReader::GetCustomArgument("ServerID"));
    account.Login = CommandLineReader::GetCustomArgument("Login");
    account.Password = ReadPassword();
    return account;
}

GameRecorder::Format ReadRecordFormat()
{
    std::string mode = Optional("RecordMode");
    return {mode == "1"   ? RecordFormatMode::Animation
            : mode == "2" ? RecordFormatMode::Disabled
                          : RecordFormatMode::Full,
            true};
}

template <class T>
T Finish(Task<T> task)
{
    constexpr std::chrono::milliseconds moment(1);
    while (!task.IsCompleted()) {
        // Time flies while they play. The server answers in real time.
        bool isPlaying = Grid::JDG() && Grid::JDG()->IsMatchPlaying();
        Loop::Frame(isPlaying ? Time::FixedDeltaTime() : std::chrono::duration<float>(moment).count());
        if (!isPlaying) {
            std::this_thread::sleep_for(moment);
        }
    }
    return task.Result();
}

} // namespace

int main(int count, char** words)
try {
    if (Optional("Login").empty() || ReadPassword().empty() || Optional("ServerID").empty()) {
        std::fprintf(
            stderr,
            "leagueplayer \"-CustomArgs:Login=NAME;Pass=PASSWORD|PassFile=FILE;ServerID=0[;Mode=Referee]\" [URL]\n");
        return 2;
    }
    ProfileInfo account = ReadAccount();
    MainThreadDispatcher::Initialize();
    Time::UseManualClock(Time::UtcMilliseconds());
    GameServices::Start(count > 2 ? words[2] : "");
    BackendLog::Send(LogEvent::server, "Init");
    BackendLog::Send(LogEvent::server, "Login", "start");
    Finish(GameServices::LogInOnlyAs(account));
    BackendLog::Send(LogEvent::server, "Login", "end");
    GameRecorder::RecorderFormat() = ReadRecordFormat();
    IMatchSession::SetCurrent(std::make_shared<Simulation>());
    MatchWorld::Create();

    ServerReplayController player;
    if (Optional("Mode") == "Replay") {
        std::string users = Optional("PlayerForReplayCount");
        auto replays =
            player.ReplayReports(users.empty() ? 10 : std::stoi(users), Folders::Data() / "replay_statistics.json");
        std::puts(Finish(replays).ToString().c_str());
    } else if (Optional("Mode") == "Referee") {
        GameRecorder::RecorderFormat().Mode = RecordFormatMode::Disabled;
        std::printf("%d matches judged\n", Finish(player.JudgeReportedMatches()));
    } else {
        std::printf("%d matches played\n",
                    Finish(player.PlayFixtures(Optional("Label"), Folders::Data() / "simulation_statistics.json")));
    }
    GameServices::Stop();
    return EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
