// Plays matches between two devices, each a process of its own, with the relay between them, and tells whether both
// have seen the same match:
//
//     netmatches --ping 80 --matches 20      round trip of each device to the relay, in milliseconds
//                --jitter 30                 up to so much more, by chance
//                --loss 2                    percent of what is sent that has to be sent again
//                --cut 5                     seconds in which nothing arrives, once in a match
//                --drop 5                    seconds until a device has a new connection for one that it has lost
//                --kill 60                   one device is switched off after so many seconds
//                --players all               fingers and gamepads play too, with boosts, and sometimes for sets
//                --rounding                  one device reckons otherwise in the last bit, as another processor may
//                --watched                   a third device shows the match: does it see the same points?
//                --follow                    tells both matches point by point
//
// Time is simulated: a match takes about a second, and comes out the same again. With a relay that runs, in real time:
//
//     relay --key FILE --port 8000 &
//     netmatches --relay 8000 --key FILE

#include "engine/runtime/EngineLog.h"
#include "game/core/TimeUtility.h"
#include "server/relay/Relay.h"
#include "server/relay/RelayIdentity.h"
#include "server/relay/RelayTicket.h"
#include "services/relay/SecureRelayLink.h"
#include "tools/Options.h"
#include "tools/simulation/NetDevice.h"

#include <chrono>
#include <map>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr const char* Usage =
    "netmatches [--ping MS] [--ping2 MS] [--jitter MS] [--loss PERCENT] [--cut SECONDS] "
    "[--drop SECONDS] [--kill SECOND] [--matches N] [--seed S] "
    "[--level 1-10] [--players script|finger|gamepad|all] [--rounding] [--watched] [--follow]\n"
    "netmatches --relay PORT --key FILE [--seed S] [--level 1-10]";
constexpr double FrameLength = 1.0 / 60.0;
constexpr const char* Key = "only for these matches";

void Write(int pipe, const void* data, size_t length)
{
    for (const char* next = static_cast<const char*>(data); length > 0;) {
        ssize_t written = ::send(pipe, next, length, MSG_NOSIGNAL);
        if (written <= 0) {
            throw std::runtime_error("The other process has gone");
        }
        next += written;
        length -= static_cast<size_t>(written);
    }
}

void Read(int pipe, void* data, size_t length)
{
    for (char* next = static_cast<char*>(data); length > 0;) {
        ssize_t read = ::read(pipe, next, length);
        if (read <= 0) {
            throw std::runtime_error("The other process has gone");
        }
        next += read;
        length -= static_cast<size_t>(read);
    }
}

void WriteBlock(int pipe, ByteView bytes)
{
    auto length = static_cast<uint32_t>(bytes.size());
    Write(pipe, &length, sizeof length);
    Write(pipe, bytes.data(), bytes.size());
}

Bytes ReadBlock(int pipe)
{
    uint32_t length;
    Read(pipe, &length, sizeof length);
    Bytes bytes(length);
    Read(pipe, bytes.data(), bytes.size());
    return bytes;
}

// A device.

class Link final : public IRelayLink
{
public:
    bool IsOpen() const override { return IsConnected; }
    void Send(ByteView bytes) override { Sent.insert(Sent.end(), bytes.begin(), bytes.end()); }
    Bytes Receive() override { return std::exchange(Received, {}); }

    Bytes Sent;
    Bytes Received;
    bool IsConnected = true;
};

NetDevice::Match MatchOf(const Tools::Options& options, int seed, int side)
{
    using enum NetDevice::Players;
    const std::string& players = options.Text("players");
    NetDevice::Match match{.Seed = seed, .Level = options.Number("level", 1, 10)};
    match.IsRoundedOtherwise = options.IsSet("rounding");
    if (players == "all") {
        constexpr int everyFourth = 4;
        match.Player = std::array{Finger, Gamepad, Script}[static_cast<size_t>(seed + side * (1 + seed / 3)) % 3];
        match.HasBoosts = true;
        match.HasSets = seed % everyFourth == 0 && !options.IsSet("watched"); // where points tell the score
    } else {
        match.Player = players == "finger" ? Finger : players == "gamepad" ? Gamepad : Script;
    }
    return match;
}

void PlayOn(int pipe, int side, const NetDevice::Match& match)
{
    EngineLog::SetPrintedFrom(LogType::Error); // strokes that look odd are `filmstrips`' to find
    Time::UseManualClock();
    NetDevice device(side, match);
    std::shared_ptr<Link> link;
    while (!device.IsOver()) {
        Bytes received = ReadBlock(pipe);
        bool isThere = ReadBlock(pipe).empty();
        if (isThere && (!link || !link->IsConnected)) {
            link = std::make_shared<Link>();
            device.Connect(link, Key, 0);
        }
        link->IsConnected = isThere;
        link->Received.insert(link->Received.end(), received.begin(), received.end());
        device.Frame(FrameLength);
        WriteBlock(pipe, std::exchange(link->Sent, {}));
        std::string told = device.IsOver() ? device.Told() : "";
        WriteBlock(pipe, BytesOf(told));
    }
}

/// Over a real relay, as long as a match lasts.
void PlayLive(const Tools::Options& options)
{
    bool isAnn = ::fork() != 0;
    std::string key = options.Secret("key");
    int side = isAnn ? 0 : 1;
    NetDevice device(side, MatchOf(options, options.Number("seed"), side));
    auto socket = SecureSocket::Open("127.0.0.1", static_cast<uint16_t>(options.Number("relay", 1, 65'535)),
                                     RelayIdentity(key).PublicKey());
    while (!socket.IsCompleted()) {
        Loop::Frame(0.0);
    }
    device.Connect(std::make_shared<SecureRelayLink>(socket.Result()), key, TimeUtility::UnixTimeStampNow());
    using Clock = std::chrono::steady_clock;
    for (auto last = Clock::now(); !device.IsOver();) {
        std::this_thread::sleep_until(last + std::chrono::duration<double>(FrameLength));
        auto now = Clock::now();
        device.Frame(std::chrono::duration<double>(now - last).count());
        last = now;
    }
    if (isAnn) {
        ::wait(nullptr); // so that they don't speak at once
    }
    std::printf("--- %s\n%s\n", isAnn ? "Ann" : "Ben", device.Told().c_str());
}

// The way between the devices.

struct Weather
{
    double Ping[3];
    double Jitter;
    double Loss;
    double Cut;
    double Drop;
    double Kill;
};

class Network
{
public:
    Network(Weather weather, int seed, std::vector<int> pipes)
        : Told(pipes.size()), _weather(weather), _random(seed), _pipes(std::move(pipes)), _ways(_pipes.size())
    {
        EngineLog::SetPrintedFrom(LogType::Info); // why it sends somebody away
        Relay::Settings settings{.Key = Key, .Clock = [] { return int64_t{0}; }};
        settings.Send = [this](Relay::Connection to, Bytes bytes) { Post(SideOf(to), false, std::move(bytes)); };
        settings.Close = [](Relay::Connection connection) {
            std::printf("the relay has sent %d away\n", static_cast<int>(connection));
        };
        _relay = std::make_unique<Relay>(std::move(settings));
        for (Relay::Connection side = 0; side < _pipes.size(); ++side) {
            _relay->OnConnected(side, 0.0);
        }
    }

    /// False when they never came to an end.
    bool Play()
    {
        constexpr double forEver = 3600.0;
        auto isOver = [this] { return std::ranges::none_of(Told, &std::string::empty); };
        for (; _now < forEver && !isOver(); _now += FrameLength) {
            Deliver();
            _relay->Tick(_now);
            constexpr double dropAt = 40.0;
            bool isDropped = _weather.Drop > 0.0 && _now > dropAt && _now < dropAt + _weather.Drop;
            if (isDropped != _isDropped) {
                _isDropped = isDropped;
                if (isDropped) {
                    _relay->OnClosed(0);
                    _ways[0].Arrived.clear();
                    std::erase_if(_parcels, [](const auto& parcel) { return parcel.second.Side == 0; });
                } else {
                    _relay->OnConnected(_connection = NewConnection, _now);
                }
            }
            if (_weather.Kill > 0.0 && _now > _weather.Kill && Told[0].empty()) {
                Told[0] = "switched off\nheld 0";
                _relay->OnClosed(0);
                _endedAt = _now;
            }
            for (size_t side = 0; side < _pipes.size(); ++side) {
                if (!Told[side].empty()) {
                    continue;
                }
                WriteBlock(_pipes[side], std::exchange(_ways[side].Arrived, {}));
                WriteBlock(_pipes[side], side == 0 && _isDropped ? Bytes(1) : Bytes());
            }
            for (size_t side = 0; side < _pipes.size(); ++side) {
                if (!Told[side].empty()) {
                    continue;
                }
                if (Bytes sent = ReadBlock(_pipes[side]); !sent.empty() && !(side == 0 && _isDropped)) {
                    Post(side, true, std::move(sent));
                }
                Bytes told = ReadBlock(_pipes[side]);
                Told[side] = std::string(TextOf(told));
                if (!Told[side].empty() && _endedAt == 0.0) {
                    _endedAt = _now;
                }
            }
            if (_endedAt > 0.0 && _now - _endedAt > 60.0) {
                return false;
            }
        }
        return isOver();
    }

    std::vector<std::string> Told;
    double Length() const { return _now; }
    int OutOfSyncs() const { return _relay->OutOfSyncs(); }

private:
    /// Of who has lost his first one.
    static constexpr Relay::Connection NewConnection = 10;
    static size_t SideOf(Relay::Connection connection) { return connection % NewConnection; }

    struct Parcel
    {
        size_t Side;
        bool IsToRelay;
        Bytes Content;
    };

    void Post(size_t side, bool isToRelay, Bytes bytes)
    {
        double& last = _ways[side].Last[isToRelay];
        double time = _sending + _weather.Ping[side] / 2.0 + _random.Value() * _weather.Jitter;
        if (_random.Value() < _weather.Loss) {
            time += 0.2 + _weather.Ping[side];
        }
        constexpr double cutAt = 40.0;
        if (_weather.Cut > 0.0 && side == 0 && time > cutAt && time < cutAt + _weather.Cut) {
            time = cutAt + _weather.Cut;
        }
        last = std::max(time, last); // nothing overtakes
        _parcels.emplace(last, Parcel{side, isToRelay, std::move(bytes)});
    }

    void Deliver()
    {
        while (!_parcels.empty() && _parcels.begin()->first <= _now) {
            auto parcel = _parcels.extract(_parcels.begin());
            Parcel& content = parcel.mapped();
            _sending = parcel.key();
            if (content.IsToRelay) {
                _relay->OnReceived(content.Side == 0 ? _connection : content.Side, content.Content, parcel.key());
            } else {
                Bytes& arrived = _ways[content.Side].Arrived;
                arrived.insert(arrived.end(), content.Content.begin(), content.Content.end());
            }
        }
        _sending = _now;
    }

    Weather _weather;
    UniformRandom _random;
    std::vector<int> _pipes;
    struct Way
    {
        double Last[2] = {};
        Bytes Arrived;
    };
    std::vector<Way> _ways;
    std::unique_ptr<Relay> _relay;
    std::multimap<double, Parcel> _parcels;
    double _now = 0.0;
    double _sending = 0.0;
    double _endedAt = 0.0;
    bool _isDropped = false;
    Relay::Connection _connection = 0;
};

struct Sum
{
    int Matches = 0;
    int Agreed = 0;
    int Counted = 0;
    int Seen = 0;
    int Points = 0;
    int Again = 0;
    int Unfinished = 0;
    double Held = 0.0;
    double RallyHeld = 0.0;
    double Stalls = 0.0;
    double Silence = 0.0;
    double Jumps = 0.0;
    double AirShots = 0.0;
    double Length = 0.0;
};

/// Without the judges' reasons: they may call a ball that nobody got by its first or its second bounce.
std::string ScoresOf(const std::string& points)
{
    std::string scores;
    bool isScore = true;
    for (char letter : points) {
        isScore = letter == '\n' || (isScore && letter != ' ');
        if (isScore) {
            scores += letter;
        }
    }
    return scores;
}

std::string CountsOf(const std::string& points)
{
    return points.substr(std::min(points.find("counted"), points.size()));
}

void Play(const Tools::Options& options, int seed, Sum& sum)
{
    std::vector<int> pipes;
    std::vector<pid_t> children;
    bool isWatched = options.IsSet("watched");
    for (int side = 0; side < (isWatched ? 3 : 2); ++side) {
        int ends[2];
        if (::socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0) {
            throw std::runtime_error("There is no pipe");
        }
        children.push_back(::fork());
        if (children.back() == 0) {
            ::close(ends[0]);
            try {
                PlayOn(ends[1], side, MatchOf(options, seed, side));
            } catch (const std::exception& error) {
                std::fprintf(stderr, "device %d: %s\n", side, error.what());
            }
            ::_exit(0);
        }
        ::close(ends[1]);
        pipes.push_back(ends[0]);
    }
    double ping = options.Number("ping") / 1000.0;
    double other = options.Number("ping2") / 1000.0;
    Weather weather{{ping, other > 0.0 ? other : ping, ping},
                    options.Number("jitter") / 1000.0,
                    options.Number("loss") / 100.0,
                    static_cast<double>(options.Number("cut")),
                    static_cast<double>(options.Number("drop")),
                    static_cast<double>(options.Number("kill"))};
    Network network(weather, seed, pipes);
    bool isOver = false;
    try {
        isOver = network.Play();
    } catch (const std::exception& error) {
        std::printf("seed %d: %s\n", seed, error.what());
    }
    std::ranges::for_each(pipes, ::close);
    for (pid_t child : children) {
        ::waitpid(child, nullptr, 0);
    }
    ++sum.Matches;
    sum.Unfinished += !isOver;
    std::string points[3];
    for (size_t side = 0; side < pipes.size(); ++side) {
        size_t end = network.Told[side].rfind("held ");
        points[side] = network.Told[side].substr(0, end);
        if (side > 1) {
            break;
        }
        double held = 0.0;
        double rallyHeld = 0.0;
        double stalls = 0.0;
        double silence = 0.0;
        double jumps = 0.0;
        double airShots = 0.0;
        if (end != std::string::npos) {
            std::sscanf(network.Told[side].c_str() + end, "held %lf %lf %lf %lf %lf %lf", &held, &rallyHeld, &stalls,
                        &silence, &jumps, &airShots);
        }
        sum.Held += held / 2.0;
        sum.RallyHeld += rallyHeld / 2.0;
        sum.Stalls += stalls / 2.0;
        sum.Silence = std::max(sum.Silence, silence);
        sum.Jumps += jumps / 2.0;
        sum.AirShots += airShots / 2.0;
    }
    sum.Agreed += isOver && ScoresOf(points[0]) == ScoresOf(points[1]);
    sum.Counted += isOver && CountsOf(points[0]) == CountsOf(points[1]);
    // He comes when the match has begun already.
    sum.Seen += isWatched && isOver && !points[2].empty() && ScoresOf(points[0]).ends_with(ScoresOf(points[2]));
    sum.Points += static_cast<int>(std::ranges::count(points[0], '\n'));
    sum.Again += network.OutOfSyncs();
    sum.Length += network.Length();
    if (options.IsSet("follow") || !isOver) {
        std::printf("seed %d, %.0f s, %s\n--- Ann\n%s--- Ben\n%s", seed, network.Length(),
                    isOver ? "over" : "NEVER OVER", network.Told[0].c_str(),
                    points[0] == points[1] ? "the same\n" : network.Told[1].c_str());
        if (isWatched) {
            std::printf("--- Cid, who watches Ann\n%s\n", network.Told[2].c_str());
        }
    }
}

} // namespace

int main(int count, char** words)
{
    Tools::Options options(count, words, Usage,
                           {{"ping", "0"},
                            {"ping2", "0"},
                            {"jitter", "0"},
                            {"loss", "0"},
                            {"cut", "0"},
                            {"drop", "0"},
                            {"kill", "0"},
                            {"matches", "1"},
                            {"seed", "1"},
                            {"level", "7"},
                            {"players", "script"},
                            {"relay", ""},
                            {"key", ""},
                            {"rounding", "no"},
                            {"watched", "no"},
                            {"follow", "no"}});
    if (!options.Text("relay").empty()) {
        PlayLive(options);
        return EXIT_SUCCESS;
    }
    Sum sum;
    int first = options.Number("seed");
    for (int i = 0; i < options.Number("matches", 1); ++i) {
        Play(options, first + i, sum);
    }
    std::printf(
        "ping %s: %d matches, %d unfinished, %d with the same score after every point, %d with the same counts at the "
        "end; %d points, %d played "
        "again; %.1f s long, held %.1f s, "
        "in rallies %.1f times for %.0f ms, at most %.0f ms without a word; the opponent jumped %.2f times a match and "
        "hit %.2f balls without his racket\n",
        options.Text("ping").c_str(), sum.Matches, sum.Unfinished, sum.Agreed, sum.Counted, sum.Points, sum.Again,
        sum.Length / sum.Matches, sum.Held / sum.Matches, sum.Stalls / sum.Matches,
        1000.0 * sum.RallyHeld / std::max(sum.Stalls, 1.0), 1000.0 * sum.Silence, sum.Jumps / sum.Matches,
        sum.AirShots / sum.Matches);
    if (options.IsSet("watched")) {
        std::printf("%d of them were seen the same by who watched\n", sum.Seen);
    }
}
