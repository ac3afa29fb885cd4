// Stands between games that play against each other on two devices. `relay --help` lists the options.

#include "engine/storage/Files.h"
#include "server/relay/RelayServer.h"

#include <csignal>
#include <cstdio>
#include <getopt.h>
#include <stdexcept>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr const char* Help = R"(relay --key FILE [OPTION …]     brings games together, until Ctrl+C

  --key FILE              the same as the game server's: without a ticket from there nobody gets in
  --port N                8000 unless you say otherwise; 0 takes a free one
  --listen ADDRESS        127.0.0.1, this machine alone; 0.0.0.0 for all
)";

RelayServer::Settings Read(int count, char** words)
{
    static constexpr option known[] = {{"key", required_argument, nullptr, 'k'},
                                       {"port", required_argument, nullptr, 'p'},
                                       {"listen", required_argument, nullptr, 'l'},
                                       {"help", no_argument, nullptr, 'h'},
                                       {}};
    RelayServer::Settings settings{.Port = 8000};
    for (int found; (found = getopt_long(count, words, "", known, nullptr)) != -1;) {
        switch (found) {
        case 'k':
            settings.Key = Files::ReadText(optarg).value_or("");
            settings.Key.erase(settings.Key.find_last_not_of(" \r\n\t") + 1); // as the server reads it
            break;
        case 'p':
            settings.Port = static_cast<uint16_t>(std::atoi(optarg));
            break;
        case 'l':
            settings.Address = optarg;
            break;
        default:
            std::fputs(Help, found == 'h' ? stdout : stderr);
            std::exit(found == 'h' ? 0 : 2);
        }
    }
    if (settings.Key.size() < 16) {
        throw std::invalid_argument("A key of at least 16 letters is needed: --key FILE");
    }
    return settings;
}

} // namespace

int main(int count, char** words)
try {
    RelayServer::Settings settings = Read(count, words);
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr); // for the threads to come too
    RelayServer relay(std::move(settings));
    std::printf("Games can meet at port %d\n", relay.Port());
    std::fflush(stdout);
    int end = 0;
    sigwait(&ends, &end);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
