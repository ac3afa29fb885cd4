// The game's server on its own, so that several games share one world. Games reach it when their server table has its
// address. `server --help` lists the options.

#include "engine/data/JsonForm.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "server/http/HttpServer.h"
#include "server/referee/Referee.h"
#include "server/referee/RefereeProcess.h"

#include <csignal>
#include <getopt.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr const char* Help = R"(server [OPTION …]     one world for several games, until Ctrl+C

  --port N                8098 unless you say otherwise; 0 takes a free one
  --listen ADDRESS        127.0.0.1, this machine alone; 0.0.0.0 for all: then with a certificate, or behind a proxy that has one
  --certificate FILE      speaks HTTPS; PEM, with those that vouch for it
  --key FILE              its private key, PEM
  --address URL           what games know the server by, when that is something else
  --data FOLDER           the world: its tables (world.db), players' files, and in `config` what games ask for
                          before they log in
  --database URL          postgresql://…: its tables are there, and any number of servers share them, and the folder;
                          give all of them the same --address. Without a password in it: ~/.pgpass has that
  --threads N             4; 16 with --database, where most of them wait
  --no-referee            doesn't play reported matches again; else it does, whenever the machine has nothing to do
  --service-account NAME  the user who may play matches for others
  --offer-wall-key FILE   holds what an offer wall proves itself with (POST offers)
  --tell TEXT             leaves a message for every player, and ends; a server that runs on the same folder hands it on
  --development           everybody is a developer
)";

struct Options
{
    HttpServer::Settings Http{.Port = 8098};
    ServerSettings Game;
    std::string Address;
    std::string Message;
};

/// On the command line everybody on the machine could read it.
std::string ReadKey(const char* file)
{
    std::string key = Files::ReadText(file).value_or("");
    while (!key.empty() && std::isspace(static_cast<unsigned char>(key.back()))) {
        key.pop_back();
    }
    if (key.empty()) {
        throw std::invalid_argument(std::string("There is no key in ") + file);
    }
    return key;
}

int Number(const char* option, const char* value, int min, int max)
{
    try {
        return static_cast<int>(ToInteger(Json(value), min, max));
    } catch (const JsonError& error) {
        throw std::invalid_argument(std::string(option) + ": " + error.what());
    }
}

Options Read(int count, char** words)
{
    static constexpr option known[] = {{"port", required_argument, nullptr, 'p'},
                                       {"listen", required_argument, nullptr, 'l'},
                                       {"address", required_argument, nullptr, 'a'},
                                       {"data", required_argument, nullptr, 'd'},
                                       {"database", required_argument, nullptr, 'b'},
                                       {"threads", required_argument, nullptr, 't'},
                                       {"service-account", required_argument, nullptr, 's'},
                                       {"no-referee", no_argument, nullptr, 'n'},
                                       {"certificate", required_argument, nullptr, 'c'},
                                       {"key", required_argument, nullptr, 'k'},
                                       {"offer-wall-key", required_argument, nullptr, 'o'},
                                       {"tell", required_argument, nullptr, 'm'},
                                       {"development", no_argument, nullptr, 'D'},
                                       {"help", no_argument, nullptr, 'h'},
                                       {}};
    Options options;
    options.Game.Folder = Folders::Data() / "server";
    options.Game.HasReferee = true;
    int threads = 0;
    for (int found; (found = getopt_long(count, words, "", known, nullptr)) != -1;) {
        switch (found) {
        case 'p':
            options.Http.Port = static_cast<uint16_t>(Number("--port", optarg, 0, UINT16_MAX));
            break;
        case 'l':
            options.Http.Address = optarg;
            break;
        case 'a':
            options.Address = optarg;
            break;
        case 'd':
            options.Game.Folder = optarg;
            break;
        case 'b':
            options.Game.Database = optarg;
            break;
        case 't':
            threads = Number("--threads", optarg, 1, 1000);
            break;
        case 's':
            options.Game.ServiceAccount = optarg;
            break;
        case 'n':
            options.Game.HasReferee = false;
            break;
        case 'c':
            options.Http.Certificate = optarg;
            break;
        case 'k':
            options.Http.Key = optarg;
            break;
        case 'o':
            options.Game.OfferWallKey = ReadKey(optarg);
            break;
        case 'm':
            options.Message = optarg;
            break;
        case 'D':
            options.Game.IsDevelopment = true;
            break;
        default:
            std::fputs(Help, found == 'h' ? stdout : stderr);
            std::exit(found == 'h' ? 0 : 2);
        }
    }
    options.Http.Threads = threads > 0 ? threads : options.Game.Database.empty() ? 4 : 16;
    if (options.Address.empty()) {
        options.Address = (options.Http.Certificate.empty() ? "http://" : "https://") + options.Http.Address + ":" +
                          std::to_string(options.Http.Port);
    }
    options.Game.FileAddress = options.Address + "/files/";
    // Nothing proves who somebody is at another service: only this machine's own players are believed. Through a proxy
    // on this machine comes anybody, and then games know another address.
    options.Game.AccountRules.TrustsServices = options.Http.Address.starts_with("127.") &&
                                               options.Game.Database.empty() &&
                                               options.Address.find("//127.") != options.Address.npos;
    return options;
}

} // namespace

int main(int count, char** words)
try {
    if (count > 1 && words[1] == RefereeProcess::Word) {
        return RefereeProcess::Run(); // the server has started itself once more
    }
    Options options = Read(count, words);
    bool hasReferee = options.Game.HasReferee;
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr); // for the threads to come too

    GameServer game(std::move(options.Game));
    if (!options.Message.empty()) {
        std::printf("%d players will read it\n", game.TellEverybody(options.Message));
        return EXIT_SUCCESS;
    }
    game.Prepare();
    HttpServer server(game, std::move(options.Http));
    RefereeProcess process;
    Referee referee(game, [&process](const GameServer::ReportedMatch& match) { return process.Judge(match); });
    if (hasReferee) {
        referee.Start();
    }
    std::printf("The world is open at %s (port %d)\n", options.Address.c_str(), server.Port());
    std::fflush(stdout);
    int end = 0;
    sigwait(&ends, &end);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
