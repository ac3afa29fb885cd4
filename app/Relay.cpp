// Stands between games that play against each other on two devices. `relay --help` lists the options.

#include "server/relay/RelayServer.h"
#include "tools/Options.h"

#include <csignal>
#include <cstdio>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

// The defaults named here are set separately in Read, so a change to one needs the other.
constexpr const char* Help = R"(relay --key FILE [OPTION …]     brings games together, until Ctrl+C

  --key FILE              the same as the game server's: without a ticket from there nobody gets in
  --port N                8000 unless you say otherwise; 0 takes a free one
  --listen ADDRESS        127.0.0.1, this machine alone; 0.0.0.0 for all)";

RelayServer::Settings Read(int count, char** words)
{
    Tools::Options options(count, words, Help, {{"key", ""}, {"port", "8000"}, {"listen", "127.0.0.1"}});
    RelayServer::Settings settings;
    settings.Key = options.Secret("key");
    // The range given to Number makes the cast to 16 bits lossless.
    settings.Port = static_cast<uint16_t>(options.Number("port", 0, UINT16_MAX));
    settings.Address = options.Text("listen");
    if (settings.Key.size() < 16) {
        options.Refuse("A key of at least 16 letters is needed: --key FILE");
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
    // Must come before the relay is made, because threads inherit the mask of the one that starts
    // them. A signal reaching an unblocked thread would end the process at once, past sigwait and
    // the relay's destructor.
    pthread_sigmask(SIG_BLOCK, &ends, nullptr); // for the threads to come too
    RelayServer relay(std::move(settings));
    // Asks the relay, since with port 0 the settings don't know the number.
    std::printf("Games can meet at port %d\n", relay.Port());
    // Into a pipe or file the line would otherwise wait in the buffer while sigwait sleeps.
    std::fflush(stdout);
    int end = 0;
    sigwait(&ends, &end);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
