// Prints what games tell the statistics server, event by event, as it comes. Games on this machine send it here unless
// their server's configuration names another place.

#include "engine/data/Json.h"
#include "engine/net/UdpSocket.h"
#include "tools/Options.h"

using namespace Orvanne;

namespace {

constexpr const char* usage = "listen [--port 9050] [--others] [--raw] [EVENT …]     others: from other machines too;\n"
                              "raw: the messages as they stand; EVENT: only these, such as session or backendLatency";

std::string Text(const JsonDictionary& event, const char* key)
{
    const Json* value = event.Find(key);
    const std::string* text = value ? value->AsText() : nullptr;
    return text ? *text : value && !value->IsNull() ? value->Write() : std::string();
}

void Print(const std::string& message, const Tools::Options& options)
{
    Json parsed;
    try {
        parsed = Json::Parse(message);
    } catch (const JsonError& error) {
        std::printf("not an event: %s\n", error.what());
        return;
    }
    const JsonDictionary* whole = parsed.AsDictionary();
    const Json* inner = whole ? whole->Find("e") : nullptr;
    const JsonDictionary* event = inner ? inner->AsDictionary() : nullptr;
    if (!event || !options.IsWanted(Text(*event, "t"))) {
        return;
    }
    if (options.IsSet("raw")) {
        std::printf("%s\n", message.c_str());
        return;
    }
    std::string time = Text(*event, "ct");
    std::printf("%s  %-6.6s %4s  %-16s %-24s %s", time.substr(std::min<size_t>(time.size(), 11), 12).c_str(),
                Text(*event, "sid").c_str(), Text(*event, "sn").c_str(), Text(*event, "t").c_str(),
                Text(*event, "c").c_str(), Text(*event, "v").c_str());
    std::string duration = Text(*event, "dur");
    std::printf(duration.empty() || duration == "0.0" ? "\n" : "  (%s s)\n", duration.c_str());
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, usage, {{"port", "9050"}, {"others", "no"}, {"raw", "no"}});
    auto socket = UdpSocket::Listen(static_cast<uint16_t>(options.Number("port")), options.IsSet("others"));
    std::printf("Listening on port %d. Time, session, number, event, code, value.\n", socket->Port());
    while (true) {
        std::fflush(stdout);
        if (auto message = socket->Receive(std::chrono::seconds(1))) {
            Print(*message, options);
        }
    }
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
