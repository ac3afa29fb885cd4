// The game. `tennis --help` tells how to play it.

#include "engine/audio/AudioDevice.h"
#include "engine/data/Format.h"
#include "engine/data/JsonForm.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/net/Http.h"
#include "engine/runtime/Heap.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/ads/HouseAdverts.h"
#include "game/core/Grid.h"
#include "game/devtools/Tour.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/rules/Judge.h"
#include "game/session/GameServices.h"
#include "game/session/ISessionScreens.h"
#include "game/session/PracticeMatch.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/look/FocusRing.h"
#include "game/ui/match/GreyShade.h"
#include "game/ui/match/ScreenTouchDisplayer.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "game/ui/meta/StartScreen.h"
#include "server/LocalConnection.h"
#include "services/DesktopBrowser.h"
#include "services/DesktopSharing.h"
#include "services/IDeepLinkService.h"
#include "services/LocalPlatform.h"
#include "services/LocalStore.h"
#include "services/PreciseLocaleController.h"
#include "services/cloud/CloudClient.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <optional>
#include <stdexcept>
#include <thread>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

struct Options
{
    bool isOffScreen = false;
    bool isDemonstration = false;
    bool isExhibition = false;
    int frames = 300;
    bool isMeasuring = false;
    bool isStart = false;
    bool isClubs = false;
    std::string picture;
    std::string stadium = "Summer";
    std::string server;
    std::string link;
    std::string tour;
    Newcomer::Manner newcomer{.Clumsiness = 0.0f};
    std::optional<bool> areTouchesShown;
    int width = 540;
    int height = 960;
    int seed = static_cast<int>(std::chrono::system_clock::now().time_since_epoch().count() & 0x7fffffff);
};

constexpr const char* Help = R"(tennis [OPTION …]     opens a window; the mouse is your finger

Tap in front to toss the ball, swipe to serve. Swipe when the ball comes; tap your half to run there.
Drag with the right mouse button, or hold Shift, to lob. A link in place of an option is an invitation.

  --demo              the game plays by itself
  --exhibition        a race for points without an account: against whom, where and for how long you like
  --stadium NAME      begins in that one of content/scenes/stadiums
  --server URL        plays in the world of that server (build/release/server), not in one of its own
  --trust FILE        certificates (PEM) to believe in beside the system's: for an HTTPS server with one of its own
  --size WxH          540x960 unless you say otherwise
  --seed S            the same one gives the same match offscreen
  --touches on        marks every finger in a match, also in replays, until it is off again

  --offscreen         the game plays by itself without a display, as fast as it goes:
    --seconds N         for so long, instead of 10
    --picture FILE.png  saves what a player sees at the end
    --frames N          for so many frames, and tells how long they take
  --start             goes into the club without a display, as a new player to his first point, and tells how long each
                      stage of the way takes
  --tour FOLDER       plays an evening from the icon to the next match without a display, as a new player who touches the
                      buttons, and saves a picture of each station there; with --exhibition a race
    --hands Gamepad     he takes his lessons with one, or with a Mouse
    --contrary          and never does what he is shown
  --clubs FOLDER      pictures of every club with the people in it
)";

/// Says what is wrong with a number that is none, or that makes no sense.
template <class T>
T Number(const std::string& option, std::string_view value, T min, T max)
{
    try {
        double number = std::is_integral_v<T> ? static_cast<double>(ToInteger(Json(value), INT32_MIN, INT32_MAX))
                                              : ToDouble(Json(value));
        if (number >= min && number <= max) {
            return static_cast<T>(number);
        }
    } catch (const JsonError&) {
    }
    throw std::invalid_argument(Format("{0} takes a number from {1} to {2}, not \"{3}\"", option, min, max, value));
}

Options Read(int count, char** words)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        std::string word = words[i];
        if (word == "--help") {
            std::fputs(Help, stdout);
            std::exit(EXIT_SUCCESS);
        }
        if (word == "--offscreen") {
            options.isOffScreen = options.isDemonstration = true;
            continue;
        }
        if (word == "--contrary") {
            options.newcomer.IsContrary = true;
            continue;
        }
        if (word == "--start") {
            options.isStart = options.isOffScreen = true;
            continue;
        }
        if (word == "--demo" || word == "--exhibition") {
            options.isDemonstration = true;
            options.isExhibition = word == "--exhibition";
            continue;
        }
        if (word.find("://") != word.npos) {
            options.link = word;
            continue;
        }
        if (i + 1 == count) {
            throw std::invalid_argument(word + " is no option, or needs a value. --help lists them all.");
        }
        const char* value = words[++i];
        if (word == "--seconds") {
            options.frames = static_cast<int>(std::lround(Number(word, value, 0.0, 1e6) * 30.0));
        } else if (word == "--frames") {
            options.frames = Number(word, value, 0, 100'000'000);
            options.isMeasuring = true;
        } else if (word == "--picture") {
            options.picture = value;
        } else if (word == "--stadium") {
            options.stadium = value;
        } else if (word == "--server") {
            options.server = value;
        } else if (word == "--trust") {
            Http::Trust(value);
        } else if (word == "--touches") {
            options.areTouchesShown = std::string_view(value) == "on";
        } else if (word == "--tour") {
            options.tour = value;
            options.isOffScreen = true;
        } else if (word == "--hands") {
            auto hands = EnumFromName<Newcomer::Hands>(value);
            options.newcomer.Hands =
                hands ? *hands : throw std::invalid_argument("--hands are Fingers, Mouse or Gamepad");
        } else if (word == "--clubs") {
            options.tour = value;
            options.isOffScreen = options.isClubs = true;
        } else if (word == "--seed") {
            options.seed = Number(word, value, INT32_MIN, INT32_MAX);
        } else if (word == "--size") {
            std::string_view size = value;
            size_t by = std::min(size.find('x'), size.size());
            constexpr int largest = 8192;
            options.width = Number(word + "'s width", size.substr(0, by), 1, largest);
            options.height = Number(word + "'s height", size.substr(std::min(by + 1, size.size())), 1, largest);
        } else {
            throw std::invalid_argument(word + " is no option. --help lists them all.");
        }
    }
    if (options.isStart || !options.tour.empty()) {
        options.isDemonstration = options.isExhibition; // with --offscreen too: somebody comes to play
    }
    return options;
}

/// As fast as it goes: every frame counts as a thirtieth of a second.
void PlayOffScreen(const Options& options)
{
    using Clock = std::chrono::steady_clock;
    using Milliseconds = std::chrono::duration<double, std::milli>;
    Clock::time_point start;
    Milliseconds whole{}, undrawn{}, longest{};
    int measured = 0;
    Subscription beforeDrawing = Loop::Layout_E.Add([&] { undrawn += Clock::now() - start; });
    for (int frame = 0; frame < options.frames; ++frame) {
        bool isLoading = !Grid::JDG()->IsMatchPlaying();
        start = Clock::now();
        Loop::Frame(1.0 / 30.0);
        if (isLoading) {
            undrawn = {};
            continue;
        }
        Milliseconds taken = Clock::now() - start;
        ++measured;
        whole += taken;
        longest = std::max(longest, taken);
    }
    if (options.isMeasuring && measured == 0) {
        std::puts("The match has not begun yet: more frames tell more.");
    } else if (options.isMeasuring) {
        std::printf("%d frames: %.1f ms each, %.2f ms of it besides drawing; the longest took %.0f ms\n", measured,
                    whole.count() / measured, undrawn.count() / measured, longest.count());
    }
    if (!options.picture.empty()) {
        Graphics::Screenshot().Save(options.picture);
    }
}

/// Of this thread: on a busy machine it tells more than the clock does.
std::chrono::duration<double, std::milli> WorkDone()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

/// From the start of the process, in real time; each line is a stage that is over. A new player answers whatever he is
/// asked after a glance, and is followed to his first point.
void MeasureStart(std::chrono::steady_clock::time_point start)
{
    using Clock = std::chrono::steady_clock;
    using Milliseconds = std::chrono::duration<double, std::milli>;
    std::string stage = "program";
    Milliseconds last{};
    Milliseconds lastWork{};
    auto tell = [&] {
        Milliseconds now = Clock::now() - start;
        Milliseconds work = WorkDone();
        std::printf("%6.0f ms, %5.0f of them work; at %6.0f: %s\n", (now - last).count(), (work - lastWork).count(),
                    now.count(), stage.c_str());
        last = now;
        lastWork = work;
    };
    Tour player;
    RoutineHandle walk = RoutineRunner::StartRoutine(player.Arrive());
    bool hasPlayed = false;
    Subscription points = Judge::GoalScored.Add([&](const GoalEventArgs&) { hasPlayed = true; });
    Clock::time_point frame = Clock::now();
    while (!hasPlayed && UIScreen::CurrentScreenId() != "MainScreen") {
        bool isLoading = !Grid::SEC()->IsGameLoaded();
        if (const std::string& now = isLoading ? Grid::SEC()->LoadStage() : player.Station(); stage != now) {
            tell();
            stage = now;
        }
        std::this_thread::sleep_until(frame + std::chrono::microseconds(16'667));
        Clock::time_point next = Clock::now();
        Loop::Frame(std::chrono::duration<double>(next - frame).count());
        frame = next;
    }
    // The same frame has drawn the screen.
    Graphics::Screenshot();
    stage += hasPlayed ? ", and the first point is played" : ", and the club is seen";
    tell();
}

void PlayTour(const Options& options)
{
    Tour tour(options.tour, options.newcomer);
    FocusRing::Begin();
    Graphics::IsDrawing() = false;
    RoutineHandle walk = RoutineRunner::StartRoutine(options.isClubs        ? tour.SeeClubs()
                                                     : options.isExhibition ? tour.PlayRace()
                                                                            : tour.Run());
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::minutes longest(4);
    std::string station;
    for (auto since = Clock::now(); walk.IsRunning() && Clock::now() - since < longest;) {
        Loop::Frame(1.0 / 30.0);
        if (std::exchange(station, tour.Station()) != tour.Station()) {
            since = Clock::now();
        }
        // Without drawing, frames are over before the server and the modellers have done anything.
        if (!Grid::JDG() || !Grid::JDG()->IsMatchPlaying()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    if (!tour.IsOver()) {
        throw std::runtime_error("The tour got stuck at: " + tour.Station());
    }
}

void PlayInWindow()
{
    using Clock = std::chrono::steady_clock;
    bool isAway = false;
    Subscription paused = Loop::Paused_E.Add([&](bool isPaused) { isAway = isPaused; });
    auto last = Clock::now();
    while (!Loop::IsQuitting()) {
        auto start = Clock::now();
        // The match waits for a player whose window is minimized.
        if (isAway) {
            last = start;
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            Loop::GatherInput_E.Invoke();
            continue;
        }
        Loop::Frame(std::chrono::duration<double>(start - last).count());
        last = start;
        std::chrono::duration<double> shortest(UISettings::ShortestFrameSeconds());
        std::this_thread::sleep_until(start + std::chrono::duration_cast<Clock::duration>(shortest));
    }
}

/// Whatever ends the game, its objects go before what they stand on.
struct World
{
    ~World()
    {
        CloudClient::Current().Disconnect(); // the server inside the game ends its work while the tables still stand
        SceneObject::DestroyAll();
        ProcessStateBase::ResetAll();
        AudioDevice::Close();
    }
};

/// The player's world inside the game: it is made while the screen opens.
void StartServer()
{
    ServerSettings world{.Folder = Folders::Data() / "server"};
    world.AccountRules.TrustsServices = true;                                   // this machine's own player
    world.IsPaid = [](const std::string&, const std::string&) { return true; }; // the shop inside takes no money
    auto server = std::make_shared<LocalConnection>(std::move(world));
    CloudClient::Current().SetBuiltInServer(server);
    try {
        server->Prepare();
    } catch (const std::exception&) {
        // The first request meets it again, and tells the player.
    }
}

void EnterWorld(const Options& options)
{
    if (options.server.empty()) {
        LocalPlatform::Start();
        IStoreService::SetCurrent(std::make_shared<LocalStore>());
    }
    IAdsService::SetCurrent(std::make_shared<HouseAdverts>());
    IDeepLinkService::SetCurrent(std::make_shared<DesktopDeepLinks>(options.link));
    GameServices::Start(options.server);
    IMatchPresentation::SetCurrent(std::make_shared<GreyShade>());
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    SessionController::Create().LoadGame();
}

void Run(const Options& options)
{
    auto start = std::chrono::steady_clock::now();
    World world;
    if (!options.tour.empty()) {
        std::filesystem::create_directories(options.tour);
        Folders::SetData(std::filesystem::path(options.tour) / "player");
    }
    MainThreadDispatcher::Initialize();
    if (options.isOffScreen) {
        Time::UseManualClock(1'781'353'200'000); // 13 June 2026: tournaments are on
    }
    if (!options.isDemonstration && options.server.empty()) {
        StartServer();
    }
    if (options.isOffScreen) {
        Graphics::OpenOffScreen(options.width, options.height);
    } else {
        Graphics::OpenWindow("Tennis", options.width, options.height);
        Input::FollowWindow();
        FocusRing::Begin();
        Browser::SetCurrent(std::make_shared<DesktopBrowser>());
        ISharingService::SetCurrent(std::make_shared<DesktopSharing>());
        ILocaleController::SetCurrent(std::make_shared<PreciseLocaleController>());
        if (std::string problem = AudioDevice::Open(); !problem.empty()) {
            std::fprintf(stderr, "%s\n", problem.c_str());
        }
    }
    LocalizationManager::Init();
    ControlsSettings::Load();
    if (options.areTouchesShown) {
        ScreenTouchDisplayer::SetIsShown(*options.areTouchesShown);
    }
    if (options.isDemonstration) {
        PracticeMatch::Enter(options.stadium);
        if (options.isExhibition) {
            UIManager::Show<StartScreen>();
        } else {
            PracticeMatch::Play(options.seed, PracticeMatch::Demonstration());
        }
    } else {
        EnterWorld(options);
    }
    if (options.isStart) {
        MeasureStart(start);
        GameServices::Stop();
    } else if (!options.tour.empty()) {
        PlayTour(options);
        if (!options.isDemonstration) {
            GameServices::Stop();
        }
    } else if (options.isOffScreen) {
        PlayOffScreen(options);
    } else {
        PlayInWindow();
        ControlsSettings::Save();
        if (!options.isDemonstration) {
            GameServices::Stop();
        }
    }
}

} // namespace

int main(int count, char** words)
{
    Heap::Prepare();
    try {
        Run(Read(count, words));
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
