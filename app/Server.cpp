// The game's server on its own, so that several games share one world. Games reach it when their server table has its
// address. `server --help` lists the options.

#include "engine/runtime/EngineLog.h"
#include "engine/storage/Folders.h"
#include "server/http/HttpServer.h"

#include <csignal>
#include <getopt.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr const char* Help = R"(server [OPTION …]     one world for several games, until Ctrl+C

  --port N                8098 unless you say otherwise; 0 takes a free one
  --listen ADDRESS        127.0.0.1, this machine alone; 0.0.0.0 for all, behind a proxy that speaks TLS
  --address URL           what games know the server by, when that is something else
  --data FOLDER           the world: its tables (world.db), players' files, and in `config` what games ask for
                          before they log in
  --threads N             4
  --service-account NAME  the user who may play matches for others
  --development           everybody is a developer
)";

struct Options
{
    HttpServer::Settings Http{.Port = 8098};
    ServerSettings Game;
    std::string Address;
};

Options Read(int count, char** words)
{
    static constexpr option known[] = {{"port", required_argument, nullptr, 'p'},
                                       {"listen", required_argument, nullptr, 'l'},
                                       {"address", required_argument, nullptr, 'a'},
                                       {"data", required_argument, nullptr, 'd'},
                                       {"threads", required_argument, nullptr, 't'},
                                       {"service-account", required_argument, nullptr, 's'},
                                       {"development", no_argument, nullptr, 'D'},
                                       {"help", no_argument, nullptr, 'h'},
                                       {}};
    Options options;
    options.Game.Folder = Folders::Data() / "server";
    for (int found; (found = getopt_long(count, words, "", known, nullptr)) != -1;) {
        switch (found) {
        case 'p': options.Http.Port = static_cast<uint16_t>(std::atoi(optarg)); break;
        case 'l': options.Http.Address = optarg; break;
        case 'a': options.Address = optarg; break;
        case 'd': options.Game.Folder = optarg; break;
        case 't': options.Http.Threads = std::max(std::atoi(optarg), 1); break;
        case 's': options.Game.ServiceAccount = optarg; break;
        case 'D': options.Game.IsDevelopment = true; break;
        default: std::fputs(Help, found == 'h' ? stdout : stderr); std::exit(found == 'h' ? 0 : 2);
        }
    }
    if (options.Address.empty()) {
        options.Address = "http://" + options.Http.Address + ":" + std::to_string(options.Http.Port);
    }
    options.Game.FileAddress = options.Address + "/files/";
    // Nothing proves who somebody is at another service: only this machine's own players are believed.
    options.Game.AccountRules.TrustsServices = options.Http.Address.starts_with("127.");
    return options;
}

} // namespace

int main(int count, char** words)
try {
    Options options = Read(count, words);
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr); // for the threads to come too

    GameServer game(std::move(options.Game));
    game.Prepare();
    HttpServer server(game, std::move(options.Http));
    std::printf("The world is open at %s (port %d)\n", options.Address.c_str(), server.Port());
    std::fflush(stdout);
    int end = 0;
    sigwait(&ends, &end);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
