// Agents that have learned in an older form learn today's, on the server with that address:
//
//     convertagents CONVERTER --server http://127.0.0.1:8080 --login NAME --password FILE
//
// CONVERTER is a program that knows both forms. It is started in a folder of its own with two names, reads
// Files/FIRST.ack there and writes Files/SECOND.ack. What no agent can read afterwards isn't sent. The account must be
// a developer's; FILE holds its password. With --profiles the server writes all profiles in today's form first. Ends
// with 1 when something couldn't be converted.
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "game/devtools/DevConvertAgentFiles.h"
#include "game/player/DeveloperCommands.h"
#include "game/session/GameServices.h"
#include "tools/Options.h"

#include <chrono>
#include <thread>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

template <class T>
T Finish(Task<T> task)
{
    constexpr std::chrono::milliseconds moment(1);
    while (!task.IsCompleted()) {
        Loop::Frame(std::chrono::duration<double>(moment).count());
        std::this_thread::sleep_for(moment);
    }
    return task.Result();
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words,
                           "convertagents CONVERTER --server URL --login NAME --password FILE [--profiles]",
                           {{"server", ""}, {"login", ""}, {"password", ""}, {"profiles", "no"}});
    std::string converter = options.TakeWord();
    MainThreadDispatcher::Initialize();
    Time::UseManualClock(Time::UtcMilliseconds());
    GameServices::Start(options.Text("server"));
    ProfileInfo account{.Login = options.Text("login"), .Password = options.Secret("password")};
    if (account.Login.empty() || account.Password.empty()) {
        options.Refuse("Whose right is it? --login and --password say so");
    }
    Finish(GameServices::LogInOnlyAs(account));
    if (options.IsSet("profiles")) {
        std::printf("%d profiles have changed\n", Finish(Commands::DevConvertUserData()));
    }
    DevConvertAgentFiles::Outcome outcome = Finish(DevConvertAgentFiles::ExecuteAsync(converter));
    std::printf("%d agents converted, %d failed\n", outcome.Succeeded, outcome.Failed);
    GameServices::Stop();
    return outcome.Failed == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
