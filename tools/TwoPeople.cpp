// Two players, each with the whole game in a process of his own, meet at a server of their own and play each other, in
// real time and without a display:
//
//     twopeople FOLDER --ping 80 --ping2 300 --seconds 60 --each 0.2
//
// One finds the other among those who are here, asks him and plays: by the real buttons. It tells how long that takes,
// and saves what both see at the same moments, one above the other. Both players stay in the folder, so that the next
// time begins in the club. So many seconds after the first serve:
//
//     --leave 10      the one who has asked has had enough
//     --kill 10       his game ends at once
//     --away 10       he looks at something else, for six seconds
//     --restart 10    the relay ends, and is there again after two seconds, or as many as --gone says
//
//     --end           they play to the last ball, and go home to their clubs
//     --watched       a third one, who may, sees their match too
//     --late 10       the other one's game takes so many seconds longer to load the match

#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/Tour.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/PlayerController.h"
#include "game/pvp/RelayConnection.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/GreyShade.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "game/ui/meta/RelayChallenges.h"
#include "server/accounts/Secrets.h"
#include "server/http/HttpServer.h"
#include "server/relay/RelayServer.h"
#include "tools/FilmStrip.h"
#include "tools/Options.h"
#include "tools/SlowWay.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

using Clock = std::chrono::steady_clock; // the same in both processes

constexpr int Columns = 10;

struct Ports
{
    uint16_t Server;
    /// Each player's own, slower or faster.
    uint16_t Relay[2];
};

double Seconds(Clock::duration duration)
{
    return std::chrono::duration<double>(duration).count();
}

Routine Touch(const char* element)
{
    std::optional<Vector2> place;
    while (!(place = Tour::PlaceToTouch(element))) {
        co_await NextFrame();
    }
    Input::Point({PointerEvent::Phase::Down, 0, *place});
    co_await NextFrame();
    Input::Point({PointerEvent::Phase::Up, 0, *place});
    co_await NextFrame();
}

/// Who watches comes when they have met: else he would be the one who is asked.
std::filesystem::path Meeting()
{
    return Folders::Data().parent_path() / "met";
}

Routine Meet(std::string_view name)
{
    if (name == "cid") {
        while (!Grid::NCL()->IsWatching()) {
            std::string any = IChallenges::Current().PlayersHere().front();
            Grid::NCL()->SendWatchRequest({any, any});
            co_await RealSeconds(1.0f);
        }
    } else if (name == "ann") {
        for (const char* element : {"Friends", "PlayFriendly", "Yes"}) { // who is here is chosen already
            co_await Touch(element);
        }
    } else {
        while (!UIManager::IsWindowOpened("ChallengeNotificationWindow")) {
            co_await NextFrame();
        }
        co_await Touch("Yes");
    }
}

class Device
{
public:
    Device(const std::filesystem::path& folder, const char* name, Ports ports)
        : _name(name), _isAnn(_name == "ann"), _ports(ports)
    {
        Folders::SetData(folder / Name());
        std::filesystem::create_directories(Folders::Data());
        MainThreadDispatcher::Initialize();
        Time::UseManualClock(TimeUtility::UnixTimeStampNow());
        constexpr int width = 270;
        constexpr int height = 480;
        Graphics::OpenOffScreen(width, height);
        Graphics::IsDrawing() = false;
        LocalizationManager::Init();
        GameServices::Start("http://127.0.0.1:" + std::to_string(ports.Server));
        IMatchPresentation::SetCurrent(std::make_shared<GreyShade>());
        ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
        IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
        IChallenges::SetCurrent(std::make_shared<RelayChallenges>());
        SessionController::Create().LoadGame();
    }

    const char* Name() const { return _name.c_str(); }

    /// As fast as it goes.
    void Arrive()
    {
        RoutineHandle walk = RoutineRunner::StartRoutine(_player.Arrive());
        while (walk.IsRunning()) {
            Loop::Frame(1.0 / 30.0);
            if (!Grid::JDG() || !Grid::JDG()->IsMatchPlaying()) {
                std::this_thread::sleep_for(std::chrono::milliseconds(2)); // the server and the modellers take time
            }
        }
        while (_name == "cid" && !std::filesystem::exists(Meeting())) {
            RelayConnection::Instance()->Disconnect();
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
        RelayConnection::Instance()->Connect("127.0.0.1:" + std::to_string(_ports.Relay[_isAnn ? 0 : 1]));
        _last = Clock::now();
    }

    /// How it ends, if not by itself.
    struct Fate
    {
        int Leave;
        int Kill;
        int Away;
        int Restart;
        int Late;
        /// It ends as matches do: they play on until they are in the club again.
        bool IsPlayedOut;
    };

    void Play(double seconds, double each, Fate fate, const std::filesystem::path& folder)
    {
        while (!IChallenges::Current().IsHere("") && IChallenges::Current().PlayersHere().empty()) {
            IChallenges::Current().LookAround();
            for (int i = 0; i < 30; ++i) {
                Frame();
            }
        }
        Clock::time_point start = Clock::now();
        RoutineHandle home;
        Subscription serves = NetplayClient::TroubleOver_E.Add([&] {
            if (std::exchange(_isWaiting, false)) {
                std::printf("%s: %.1f s until the first serve\n", Name(), Seconds(Clock::now() - start));
                _begun = Clock::now();
                if (fate.IsPlayedOut) {
                    home = RoutineRunner::StartRoutine(_player.PlayToEnd());
                }
            }
        });
        auto tell = [&](const char* what) {
            std::printf("%s: %.1f s, %s\n", Name(), Seconds(Clock::now() - start), what);
        };
        Subscription agreement = NetplayClient::MatchAgreed_E.Add([&](const auto&) {
            tell("they have agreed");
            std::ofstream{Meeting()};
            std::this_thread::sleep_for(std::chrono::seconds(_isAnn ? 0 : fate.Late));
        });
        Subscription court = Judge::MatchStarted.Add([&](const auto&) { tell("on court"); });
        Subscription points = Judge::GoalScored.Add([&](const GoalEventArgs& args) {
            std::printf("%s: %.1f s, %d:%d\n", Name(), Seconds(Clock::now() - _begun), args.Score.BottomPlayerScore(),
                        args.Score.TopPlayerScore());
        });
        Subscription trouble = NetplayClient::Trouble_E.Add(
            [&](ErrorCode code) { std::printf("%s: %s\n", Name(), EnumName(code).c_str()); });
        Subscription end = Judge::MatchEnded.Add([&](const MatchEndEventArgs& args) {
            const MatchSideData& own = args.Statistics->BottomPlayer;
            const MatchSideData& other = args.Statistics->TopPlayer;
            std::printf("%s: %.1f s, has %s %d:%d, winners %d:%d, errors %d:%d, aces %d:%d\n", Name(),
                        Seconds(Clock::now() - _begun),
                        IsBottom(args.WinnerSide) ? "won"
                        : IsTop(args.WinnerSide)  ? "lost"
                                                  : "played",
                        args.Score.BottomPlayerScore(), args.Score.TopPlayerScore(), own.WinnersCount,
                        other.WinnersCount, own.UnforcedErrors, other.UnforcedErrors, own.Aces, other.Aces);
        });
        auto isTime = [&](int second) {
            return _isAnn && !_isWaiting && second > 0 && Seconds(Clock::now() - _begun) > second;
        };
        RoutineHandle meeting = RoutineRunner::StartRoutine(Meet(_name));
        Tools::FilmStrip strip;
        auto isOver = [&] { return fate.IsPlayedOut ? !home.IsRunning() : Seconds(Clock::now() - _begun) >= seconds; };
        auto step = std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(each));
        Clock::duration next = (Clock::now().time_since_epoch() / step + 1) * step;
        while (_isWaiting || !isOver()) {
            if (isTime(fate.Leave)) {
                fate.Leave = 0;
                Grid::SEC()->LeaveMatch();
            }
            if (isTime(fate.Kill)) {
                ::raise(SIGKILL);
            }
            if (isTime(fate.Away)) {
                fate.Away = 0;
                Loop::Paused_E.Invoke(true);
                std::this_thread::sleep_for(std::chrono::seconds(6));
                Loop::Paused_E.Invoke(false);
                _last = Clock::now();
            }
            if (isTime(fate.Restart)) {
                fate.Restart = 0;
                ::kill(::getppid(), SIGUSR1);
            }
            // At the same moments on both sides.
            bool isShown = Clock::now().time_since_epoch() >= next;
            Graphics::IsDrawing() = isShown;
            Frame();
            for (; isShown && next <= Clock::now().time_since_epoch(); next += step) {
                strip.Take();
            }
        }
        if (fate.IsPlayedOut) {
            tell("in the club again");
        }
        for (int i = 0; i < strip.Count(); i += Columns) {
            strip.Save(folder / (std::string(Name()) + std::to_string(i / Columns) + ".png"), i, Columns);
        }
    }

private:
    void Frame()
    {
        constexpr std::chrono::microseconds shortest(16'667);
        std::this_thread::sleep_until(_last + shortest);
        Clock::time_point now = Clock::now();
        Loop::Frame(Seconds(now - std::exchange(_last, now)));
    }

    std::string _name;
    bool _isAnn;
    Ports _ports;
    Tour _player;
    Clock::time_point _last;
    Clock::time_point _begun;
    bool _isWaiting = true;
};

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words,
                           "twopeople FOLDER [--ping MS] [--ping2 MS] [--seconds N] [--each SECONDS] "
                           "[--leave SECOND] [--kill SECOND] [--away SECOND] [--restart SECOND] [--gone SECONDS] "
                           "[--late SECONDS] [--end] [--watched]",
                           {{"ping", "80"},
                            {"ping2", "80"},
                            {"seconds", "30"},
                            {"each", "0.5"},
                            {"leave", "0"},
                            {"kill", "0"},
                            {"away", "0"},
                            {"restart", "0"},
                            {"gone", "2"},
                            {"late", "0"},
                            {"end", "no"},
                            {"watched", "no"}});
    std::filesystem::path folder = options.TakeWord();
    std::filesystem::create_directories(folder / "world");
    std::filesystem::remove(folder / "met");
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    std::vector<const char*> names{"ann", "ben"};
    if (options.IsSet("watched")) {
        names.push_back("cid");
    }
    std::vector<std::array<int, 2>> pipes(names.size());
    for (size_t side = 0; side < names.size(); ++side) {
        if (::pipe(pipes[side].data()) != 0) {
            throw std::runtime_error("There is no pipe");
        }
        if (::fork() == 0) {
            ::prctl(PR_SET_PDEATHSIG, SIGKILL);
            Ports ports{};
            if (::read(pipes[side][0], &ports, sizeof ports) == sizeof ports) {
                Device device(folder, names[side], ports);
                device.Arrive();
                device.Play(options.Number("seconds"), std::stod(options.Text("each")),
                            {options.Number("leave"), options.Number("kill"), options.Number("away"),
                             options.Number("restart"), options.Number("late"), options.IsSet("end")},
                            folder);
            }
            ::_exit(0);
        }
    }
    sigset_t signs;
    sigemptyset(&signs);
    sigaddset(&signs, SIGUSR1);
    sigaddset(&signs, SIGCHLD);
    pthread_sigmask(SIG_BLOCK, &signs, nullptr);
    std::string key = Secrets::NewToken();
    auto relay = std::make_unique<RelayServer>(RelayServer::Settings{.Key = key});
    uint16_t relayPort = relay->Port();
    ServerSettings world{.Folder = folder / "world"};
    world.IsDevelopment = options.IsSet("watched");
    world.RelayAddress = ":" + std::to_string(relayPort);
    world.RelayKey = key;
    GameServer game(std::move(world));
    game.Prepare();
    HttpServer server(game, {});
    Tools::SlowWay ways[] = {{relayPort, options.Number("ping") / 1000.0},
                             {relayPort, options.Number("ping2") / 1000.0}};
    Ports ports{server.Port(), {ways[0].Port(), ways[1].Port()}};
    for (const auto& pipe : pipes) {
        if (::write(pipe[1], &ports, sizeof ports) != sizeof ports) {
            throw std::runtime_error("A player has gone");
        }
    }
    for (int playing = static_cast<int>(names.size()), sign = 0; playing > 0 && sigwait(&signs, &sign) == 0;) {
        if (sign == SIGUSR1) {
            relay.reset();
            std::this_thread::sleep_for(std::chrono::seconds(options.Number("gone")));
            relay = std::make_unique<RelayServer>(RelayServer::Settings{.Port = relayPort, .Key = key});
            std::puts("The relay is there again");
        }
        while (::waitpid(-1, nullptr, WNOHANG) > 0) {
            --playing;
        }
    }
    for (int i = 0;; ++i) {
        Tools::FilmStrip both;
        for (const char* player : names) {
            std::filesystem::path file = folder / (player + std::to_string(i) + ".png");
            if (auto picture = Files::Read(file)) {
                both.Add(Picture::Decode(*picture));
                std::filesystem::remove(file);
            }
        }
        if (both.Count() < 2) {
            break;
        }
        both.Save(folder / (std::to_string(i) + ".png"), 1);
    }
    return EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
