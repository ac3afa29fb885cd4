// How many requests the server answers when many games ask at once:
//
//     serverload [--clients 100] [--seconds 10] [--function GetUserData_v2] [--port 8197]
//     serverload --database postgresql://…|new [--servers 4]
//
// It starts the program `server` beside it with a new world, or several that share one. One line a second: answers, the
// slowest ones, what they cost, and the first server's memory, which must stay level.

#include "tools/Options.h"
#include "tools/server/ServerGroup.h"
#include "tools/server/WebGame.h"

#include <atomic>
#include <mutex>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

/// In milliseconds, since it was last asked.
class Delays
{
public:
    void Add(double delay)
    {
        std::lock_guard lock(_lock);
        _delays.push_back(delay);
    }
    std::vector<double> Take()
    {
        std::lock_guard lock(_lock);
        return std::exchange(_delays, {});
    }

private:
    std::mutex _lock;
    std::vector<double> _delays;
};

void Play(int number, const Tools::ServerGroup& servers, const std::string& function, Delays& delays,
          const std::atomic<bool>& isOver)
{
    using Clock = std::chrono::steady_clock;
    Tools::WebGame game(servers.Port(), servers.Count(), number);
    game.SignUp("load " + std::to_string(number));
    while (!isOver) {
        auto start = Clock::now();
        JsonDictionary answer = game.Ask(function, {{"fixture", ""}, {"isLosing", false}});
        delays.Add(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        if (FakeGame::StatusOf(answer) != ResponseStatus::Ok) {
            std::fprintf(stderr, "%s\n", Json(answer).Write().substr(0, 500).c_str());
            std::exit(1);
        }
    }
}

/// `work`: the processor time that the servers have taken in this second.
void PrintSecond(int second, std::vector<double> delays, double work, int memory)
{
    std::sort(delays.begin(), delays.end());
    auto slowest = [&](double share) {
        return delays.empty() ? 0.0 : delays[static_cast<size_t>(static_cast<double>(delays.size() - 1) * share)];
    };
    std::printf("%3d s  %6zu answers  half within %5.1f ms, 99 of 100 within %5.1f ms  %.2f ms of work each  %4d MB\n",
                second, delays.size(), slowest(0.5), slowest(0.99),
                work * 1000.0 / std::max(static_cast<double>(delays.size()), 1.0), memory);
    std::fflush(stdout);
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words,
        "serverload [--clients N] [--seconds N] [--function NAME] [--port N] [--database URL] [--servers N]",
        {{"clients", "100"},
         {"seconds", "10"},
         {"function", "GetUserData_v2"},
         {"port", "8197"},
         {"database", ""},
         {"servers", "1"}});
    {
        Tools::ServerGroup servers("serverload", options);
        Delays delays;
        std::atomic<bool> isOver = false;
        std::vector<std::jthread> clients;
        for (int i = 0; i < options.Number("clients"); ++i) {
            clients.emplace_back([&, i] { Play(i, servers, options.Text("function"), delays, isOver); });
        }
        double work = servers.ProcessorTime();
        for (int second = 1; second <= options.Number("seconds"); ++second) {
            std::this_thread::sleep_for(std::chrono::seconds(1));
            double before = std::exchange(work, servers.ProcessorTime());
            PrintSecond(second, delays.Take(), work - before, servers[0].Memory());
        }
        isOver = true;
    }
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
