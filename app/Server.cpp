// The game's server on its own, so that several games share one world. Games reach it when their server table has its
// address. `server --help` lists the options.

#include "engine/runtime/EngineLog.h"
#include "engine/storage/Folders.h"
#include "server/accounts/Secrets.h"
#include "server/http/HttpServer.h"
#include "server/referee/Referee.h"
#include "server/referee/RefereeProcess.h"
#include "server/relay/RelayServer.h"
#include "server/storage/MoveWorld.h"
#include "tools/Options.h"

#include <csignal>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

// Read hands this text to Tools::Options together with the table of defaults. The defaults named
// here are written by hand, so a change to the table, or to the number of threads chosen in Read,
// has to be made here too.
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
  --relay-port N          8000, or a free one when that is taken: where two players' games meet in a match
  --relay HOST:PORT       they meet at that relay instead (build/release/relay); with --database that is the only way
  --relay-key FILE        the same as the relay's
  --tell TEXT             leaves a message for every player, and ends; a server that runs on the same folder hands it on
  --move-to URL           postgresql://…, where no world is yet: brings the tables of the world in the folder there, whole or
                          not at all, and ends; then start servers with --database
  --development           everybody is a developer)";

// Read fills this from the command line. Http and Game are moved out whole, into HttpServer and
// GameServer; Address and Message stand beside them, so main can still use them after those moves.
struct Options
{
    HttpServer::Settings Http;
    ServerSettings Game;
    std::string Address;
    std::string Message;
    std::string NewDatabase;
    /// None takes the usual one, or another.
    std::optional<uint16_t> RelayPort;
};

Options Read(int count, char** words)
{
    // An empty default stands for "not given". For the port of the relay and the number of
    // threads, Read asks IsGiven before it reads a number, because what replaces them depends on
    // the other options.
    Tools::Options given(count, words, Help,
                         {{"port", "8098"},
                          {"listen", "127.0.0.1"},
                          {"certificate", ""},
                          {"key", ""},
                          {"address", ""},
                          {"data", (Folders::Data() / "server").string()},
                          {"database", ""},
                          {"threads", ""},
                          {"no-referee", "no"},
                          {"service-account", ""},
                          {"offer-wall-key", ""},
                          {"relay-port", ""},
                          {"relay", ""},
                          {"relay-key", ""},
                          {"tell", ""},
                          {"move-to", ""},
                          {"development", "no"}});
    Options options;
    options.Http.Port = static_cast<uint16_t>(given.Number("port", 0, UINT16_MAX));
    options.Http.Address = given.Text("listen");
    options.Http.Certificate = given.Text("certificate");
    options.Http.Key = given.Text("key");
    options.Address = given.Text("address");
    options.Message = given.Text("tell");
    if (given.IsGiven("relay-port")) {
        options.RelayPort = static_cast<uint16_t>(given.Number("relay-port", 0, UINT16_MAX));
    }
    options.Game.RelayAddress = given.Text("relay");
    options.Game.RelayKey = given.Secret("relay-key");
    options.NewDatabase = given.Text("move-to");
    options.Game.Folder = given.Text("data");
    options.Game.Database = given.Text("database");
    options.Game.HasReferee = !given.IsSet("no-referee");
    options.Game.ServiceAccount = given.Text("service-account");
    options.Game.OfferWallKey = given.Secret("offer-wall-key");
    options.Game.IsDevelopment = given.IsSet("development");
    constexpr int few = 4;
    constexpr int mostThreads = 1000;
    // A number that is given wins, within 1 and 1000. Otherwise it is 4 * 4 = 16 with --database
    // and 4 without.
    options.Http.Threads = given.IsGiven("threads")    ? given.Number("threads", 1, mostThreads)
                           : given.IsGiven("database") ? 4 * few
                                                       : few;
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
    // The two sides differ when just one of the pair is there; both or neither pass. StartRelay
    // builds on it: where it finds an address it leaves the key as it was given.
    if (options.Game.RelayAddress.empty() != options.Game.RelayKey.empty()) {
        given.Refuse("--relay and --relay-key belong together");
    }
    if (options.Http.Certificate.empty() != options.Http.Key.empty()) {
        given.Refuse("--certificate and --key belong together");
    }
    if (given.IsGiven("database") && !Database::IsOnServer(options.Game.Database)) {
        given.Refuse("--database takes postgresql://…, not " + options.Game.Database);
    }
    if (!given.IsGiven("address") && (options.Http.Address == "0.0.0.0" || options.Http.Address == "::")) {
        given.Refuse("--listen " + options.Http.Address + " needs an --address by which games reach this machine");
    }
    if (given.HasWord()) {
        given.Refuse(given.TakeWord() + " is no option");
    }
    return options;
}

/// Games of this world meet here, unless they do so elsewhere. None when that isn't possible.
std::unique_ptr<RelayServer> StartRelay(Options& options)
{
    // The settings stay as they were given, so GameServer gets the address and key of the other
    // relay, or two empty texts with --database alone.
    if (!options.Game.RelayAddress.empty() || !options.Game.Database.empty()) {
        return nullptr; // players of several servers need one place
    }
    constexpr uint16_t usualPort = 8000;
    // Each start makes a new key. It goes into the settings of the game and of the relay alike,
    // since both sides must hold the same one.
    options.Game.RelayKey = Secrets::NewToken();
    RelayServer::Settings settings{
        .Address = options.Http.Address, .Port = options.RelayPort.value_or(usualPort), .Key = options.Game.RelayKey};
    std::unique_ptr<RelayServer> relay;
    try {
        relay = std::make_unique<RelayServer>(settings);
    } catch (const std::exception&) {
        // A port that somebody named isn't swapped for another: the error goes up to main, which
        // prints it and returns EXIT_FAILURE. Only the usual port gives way to a free one.
        if (options.RelayPort) {
            throw;
        }
        settings.Port = 0;
        relay = std::make_unique<RelayServer>(settings);
    }
    // The relay is asked for its port, because 0 in the settings leaves the choice to the system.
    // No host stands before the colon: on the usual port this is ":8000".
    options.Game.RelayAddress = ":" + std::to_string(relay->Port());
    return relay;
}

} // namespace

// The try encloses the whole body, so an exception from reading the options, moving the world or
// opening a port ends as one line on stderr and EXIT_FAILURE. After a signal main runs off its
// end, which returns 0.
int main(int count, char** words)
try {
    // This is asked before Read, so that the word isn't taken for an option of the server.
    if (count > 1 && words[1] == RefereeProcess::Word) {
        return RefereeProcess::Run(); // the server has started itself once more
    }
    Options options = Read(count, words);
    // Copied now, because options.Game is moved into GameServer long before the referee may start.
    bool hasReferee = options.Game.HasReferee;
    // By default either signal would end the process at once, without destructors. Blocked, they
    // stay pending until sigwait takes one, even when they come while the world is still being
    // prepared. That holds for --move-to and --tell too, which run to their end in spite of
    // Ctrl+C.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr); // for the threads to come too

    if (!options.NewDatabase.empty()) {
        int64_t rows = MoveWorld(options.Game.Folder / "world.db", options.NewDatabase);
        std::printf("The world has moved: %lld rows. Its old tables lie in world.db.moved\n",
                    static_cast<long long>(rows));
        return EXIT_SUCCESS;
    }
    if (!options.Message.empty()) {
        std::filesystem::path file = options.Game.Folder / "world.db";
        // A world in a database has no such file, so it is looked for only without --database.
        // ExpectNotMoved has the first word; the general error follows if it returns.
        if (options.Game.Database.empty() && !std::filesystem::exists(file)) {
            ExpectNotMoved(file);
            throw std::invalid_argument("There is no world in " + file.string());
        }
        // This GameServer is a temporary that lives until the line is done. No port is opened for
        // it.
        std::printf("%d players will read it\n", GameServer(std::move(options.Game)).TellEverybody(options.Message));
        return EXIT_SUCCESS;
    }
    // StartRelay writes the address and key into options.Game, so it must run before the settings
    // are moved into GameServer. The locals from here on are destroyed in reverse order: the
    // referee first, the relay last.
    std::unique_ptr<RelayServer> relay = StartRelay(options);
    GameServer game(std::move(options.Game));
    game.ExpectOwners();
    game.Prepare();
    game.Gather();
    // Nothing further starts the HTTP server, so requests can arrive from here on; that is why the
    // game has been prepared before.
    HttpServer server(game, std::move(options.Http));
    // It is declared before the referee, whose callback refers to it, and so outlives him.
    RefereeProcess process;
    Referee referee(game, [&process](const GameServer::ReportedMatch& match) { return process.Judge(match); });
    if (hasReferee) {
        referee.Start();
    }
    std::printf("The world is open at %s (port %d)\n", options.Address.c_str(), server.Port());
    if (relay) {
        std::printf("Two players meet at port %d\n", relay->Port());
    }
    // Into a file or pipe, stdout is buffered in blocks. Without this, whoever waits there for the
    // address would see nothing until the server ends.
    std::fflush(stdout);
    int end = 0;
    sigwait(&ends, &end);
    process.Interrupt(); // where the machine is busy, it would be long at its match
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
