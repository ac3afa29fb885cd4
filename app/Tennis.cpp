// The game. `tennis --help` tells how to play it.

#include "engine/audio/AudioDevice.h"
#include "engine/data/Format.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/net/Http.h"
#include "engine/runtime/Heap.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/ads/AdsSystem.h"
#include "game/core/Grid.h"
#include "game/devtools/GameLog.h"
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
#include "game/ui/meta/RelayChallenges.h"
#include "game/ui/meta/StartScreen.h"
#include "server/LocalConnection.h"
#include "services/DesktopBrowser.h"
#include "services/DesktopSharing.h"
#include "services/IDeepLinkService.h"
#include "services/LocalPlatform.h"
#include "services/LocalStore.h"
#include "services/PreciseLocaleController.h"
#include "services/cloud/CloudClient.h"
#include "tools/CoveredScreen.h"
#include "tools/Options.h"
#include "tools/SoundTrack.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <optional>
#include <thread>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

// Read fills this and Run only reads it. Some of the flags are worked out from several options, so
// isOffScreen and isDemonstration may be set without the option of that name. A tour that isn't
// empty means that one of the three kinds of tour is wanted.
struct Settings
{
    bool isOffScreen = false;
    bool isDemonstration = false;
    bool isExhibition = false;
    int frames = 0;
    bool isMeasuring = false;
    bool isStart = false;
    bool isClubs = false;
    bool isLessons = false;
    std::string picture;
    std::string sound;
    std::string stadium;
    std::string server;
    std::string link;
    std::string tour;
    Newcomer::Manner newcomer{.Clumsiness = 0.0f};
    // Empty when --touches isn't given; then Run leaves the display of touches alone.
    std::optional<bool> areTouchesShown;
    Tools::Options::PictureSize size;
    int hole = 0;
    // The mask keeps the low 31 bits of the clock, so the number fits an int and isn't negative.
    // --seed replaces it.
    int seed = static_cast<int>(std::chrono::system_clock::now().time_since_epoch().count() & 0x7fffffff);
};

constexpr const char* Help = R"(tennis [OPTION …]     opens a window; the mouse is your finger

Swipe up to toss the ball, swipe again to serve. Swipe when the ball comes; tap your half to run there.
Drag with the right mouse button, or hold Shift, to lob. A link in place of an option is an invitation.

  --demo              the game plays by itself
  --exhibition        a race for points without an account: against whom, where and for how long you like
  --stadium NAME      begins in that one of content/scenes/stadiums
  --server URL        plays in the world of that server (build/release/server), not in one of its own
  --trust FILE        certificates (PEM) to believe in beside the system's: for an HTTPS server with one of its own
  --size WxH          540x960 unless you say otherwise
  --hole N            of a phone whose camera and round corners cover so many pixels at its short sides
  --seed S            the same one gives the same match offscreen
  --touches on        marks every finger in a match, also in replays, until it is off again

  --offscreen         the game plays by itself without a display, as fast as it goes:
    --seconds N         for so long, instead of 10
    --picture FILE.png  saves what a player sees at the end
    --sound FILE.wav    saves what he hears, and a text that tells when which sound began; only the last second is drawn
    --frames N          for so many frames, and tells how long they take
  --start             goes into the club without a display, as a new player to his first point, and tells how long each
                      stage of the way takes
  --tour FOLDER       plays an evening from the icon to the next match without a display, as a new player who touches the
                      buttons, and saves a picture of each station there; with --exhibition a race
    --hands Gamepad     he takes his lessons with one, or with a Mouse
    --contrary          and never does what he is shown
  --lessons FOLDER    the same with every lesson of the help and challenge of the coach, twice
  --clubs FOLDER      pictures of every club with the people in it)";

Settings Read(int count, char** words)
{
    Tools::Options options(count, words, Help,
                           {{"demo", "no"},       {"exhibition", "no"}, {"stadium", "Summer"}, {"server", ""},
                            {"trust", ""},        {"size", "540x960"},  {"hole", "0"},         {"seed", ""},
                            {"touches", ""},      {"offscreen", "no"},  {"seconds", "10"},     {"picture", ""},
                            {"sound", ""},        {"frames", ""},       {"start", "no"},       {"tour", ""},
                            {"hands", "Fingers"}, {"contrary", "no"},   {"lessons", ""},       {"clubs", ""}});
    Settings settings;
    settings.isExhibition = options.IsSet("exhibition");
    settings.isStart = options.IsSet("start");
    settings.isClubs = options.IsGiven("clubs");
    settings.isLessons = options.IsGiven("lessons");
    // Three options share this folder: --clubs goes before --lessons, and that before --tour.
    // PlayTour chooses its routine in the same order, and the two must agree.
    settings.tour = options.Text(settings.isClubs ? "clubs" : settings.isLessons ? "lessons" : "tour");
    if (auto hands = EnumFromName<Newcomer::Hands>(options.Text("hands"))) {
        settings.newcomer = {*hands, 0.0f, options.IsSet("contrary")};
    } else {
        options.Refuse("--hands are Fingers, Mouse or Gamepad");
    }
    // --start and the tours work without a display even when nobody says --offscreen.
    settings.isOffScreen = options.IsSet("offscreen") || settings.isStart || !settings.tour.empty();
    settings.isDemonstration = options.IsSet("demo") || options.IsSet("offscreen") || settings.isExhibition;
    settings.isMeasuring = options.IsGiven("frames");
    // --frames goes before --seconds. Seconds become frames of a thirtieth each, so the usual 10
    // are 300 frames; even the greatest number allowed, a million seconds, makes 30 million and
    // fits an int.
    settings.frames = settings.isMeasuring ? options.Number("frames", 0, 100'000'000)
                                           : static_cast<int>(std::lround(options.Real("seconds", 0.0, 1e6) * 30.0));
    settings.picture = options.Text("picture");
    settings.sound = options.Text("sound");
    settings.stadium = options.Text("stadium");
    settings.server = options.Text("server");
    settings.size = options.Size();
    settings.hole = options.Number("hole", 0, 1000);
    if (options.IsGiven("trust")) {
        Http::Trust(options.Text("trust"));
    }
    if (options.IsGiven("touches")) {
        // "on" shows the touches, and any other word hides them.
        settings.areTouchesShown = options.Text("touches") == "on";
    }
    if (options.IsGiven("seed")) {
        settings.seed = options.Number("seed", INT32_MIN, INT32_MAX);
    }
    if (options.HasWord()) {
        settings.link = options.TakeWord();
        // The one word allowed beside the options must contain "://"; a word without it, or a
        // second word, is refused.
        if (settings.link.find("://") == settings.link.npos || options.HasWord()) {
            options.Refuse(settings.link + " is no link");
        }
    }
    // This must follow the flags above, because it takes back what --demo or --offscreen has set:
    // on a tour or with --start a player acts for himself. Only --exhibition still counts as a
    // demonstration there.
    if (settings.isStart || !settings.tour.empty()) {
        settings.isDemonstration = settings.isExhibition; // with --offscreen too: somebody comes to play
    }
    return settings;
}

/// As fast as it goes: every frame counts as a thirtieth of a second.
void PlayOffScreen(const Settings& settings)
{
    using Clock = std::chrono::steady_clock;
    using Milliseconds = std::chrono::duration<double, std::milli>;
    // Set before each frame and read by the listener below, which runs in the middle of that
    // frame.
    Clock::time_point start;
    Milliseconds whole{}, undrawn{}, longest{};
    int measured = 0;
    Subscription beforeDrawing = Loop::Layout_E.Add([&] { undrawn += Clock::now() - start; });
    for (int frame = 0; frame < settings.frames; ++frame) {
        // Asked before the frame, so the one in which the match begins still counts as loading and
        // stays out of the measurement.
        bool isLoading = !Grid::JDG()->IsMatchPlaying();
        // With --sound, drawing is left out until the last 30 frames: of 300, those from number
        // 270 on are drawn. The final frame is among them, so the picture saved after the loop has
        // something to show.
        Graphics::IsDrawing() = settings.sound.empty() || frame + 30 >= settings.frames;
        start = Clock::now();
        Loop::Frame(1.0 / 30.0);
        if (isLoading) {
            // The listener has already added the time of this frame. Clearing the sum lets it
            // start anew with the frames of the match, as the other sums do.
            undrawn = {};
            continue;
        }
        Milliseconds taken = Clock::now() - start;
        ++measured;
        whole += taken;
        longest = std::max(longest, taken);
    }
    // Without a measured frame the averages below would divide by zero.
    if (settings.isMeasuring && measured == 0) {
        std::puts("The match has not begun yet: more frames tell more.");
    } else if (settings.isMeasuring) {
        std::printf("%d frames: %.1f ms each, %.2f ms of it besides drawing; the longest took %.0f ms\n", measured,
                    whole.count() / measured, undrawn.count() / measured, longest.count());
    }
    if (!settings.picture.empty()) {
        Graphics::Screenshot().Save(settings.picture);
    }
}

/// Of this thread: on a busy machine it tells more than the clock does.
std::chrono::duration<double, std::milli> WorkDone()
{
    // This clock counts the processor time of the calling thread and stands still while it sleeps
    // or waits. One second and 500,000,000 nanoseconds come back as 1500.0 milliseconds.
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
    // The name of the stage under way. It is printed when the stage is over, so the time in a line
    // belongs to the name at its end.
    std::string stage = "program";
    Milliseconds last{};
    Milliseconds lastWork{};
    Milliseconds longest{}; // frame: so long the screen stood still
    // Prints what has passed since the last call, then takes the present as the new beginning. The
    // first line covers everything since `start`, and all the work this thread has done so far.
    auto tell = [&] {
        Milliseconds now = Clock::now() - start;
        Milliseconds work = WorkDone();
        std::printf("%6.0f ms, %5.0f of them work, %4.0f the longest frame; at %6.0f: %s\n", (now - last).count(),
                    (work - lastWork).count(), longest.count(), now.count(), stage.c_str());
        last = now;
        lastWork = work;
        longest = {};
    };
    Tour player;
    RoutineHandle walk = RoutineRunner::StartRoutine(player.Arrive());
    bool hasPlayed = false;
    Subscription points = Judge::GoalScored.Add([&](const GoalEventArgs&) { hasPlayed = true; });
    // It is there only when all is drawn: a window waits for that too.
    Subscription shown = Loop::Draw_E.Add([] { Graphics::Screenshot(); });
    Clock::time_point frame = Clock::now();
    // Two things end the way: the first point, or the main screen, where a player arrives without
    // having scored one. The text added after the loop tells which it was.
    while (!hasPlayed && UIScreen::CurrentScreenId() != "MainScreen") {
        bool isLoading = !Grid::SEC()->IsGameLoaded();
        // While the game loads, the session names the stage; after that the station of the player
        // does. The old stage has to be told before its name is replaced.
        if (const std::string& now = isLoading ? Grid::SEC()->LoadStage() : player.Station(); stage != now) {
            tell();
            stage = now;
        }
        // About sixty frames a second. After a slow frame the moment has already passed, and the
        // next one begins without sleep.
        std::this_thread::sleep_until(frame + std::chrono::microseconds(16'667));
        Clock::time_point next = Clock::now();
        Loop::Frame(std::chrono::duration<double>(next - frame).count());
        // Counts the frame alone, without the sleep before it, so a quiet wait doesn't look like a
        // screen that stood still.
        longest = std::max<Milliseconds>(longest, Clock::now() - next);
        frame = next;
    }
    stage += hasPlayed ? ", and the first point is played" : ", and the club is seen";
    tell();
}

// Starts the routine of the tour and turns the loop until it has ended. Frames count as a
// thirtieth of a second for the game, but the limit is in real time, since the server and other
// work don't hurry along with the game's clock.
void PlayTour(const Settings& settings)
{
    Tour tour(settings.tour, settings.newcomer);
    FocusRing::Begin();
    Graphics::IsDrawing() = false;
    RoutineHandle walk = RoutineRunner::StartRoutine(settings.isClubs        ? tour.SeeClubs()
                                                     : settings.isLessons    ? tour.SeeLessons()
                                                     : settings.isExhibition ? tour.PlayRace()
                                                                             : tour.Run());
    using Clock = std::chrono::steady_clock;
    // The limit holds for one station and not for the whole tour: `since` starts again when the
    // station changes.
    constexpr std::chrono::minutes longest(4);
    std::string station;
    for (auto since = Clock::now(); walk.IsRunning() && Clock::now() - since < longest;) {
        Loop::Frame(1.0 / 30.0);
        // std::exchange stores the new station and returns the old one, so a single line both
        // compares and remembers.
        if (std::exchange(station, tour.Station()) != tour.Station()) {
            since = Clock::now();
        }
        // Without drawing, frames are over before the server and the modellers have done anything.
        if (!Grid::JDG() || !Grid::JDG()->IsMatchPlaying()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    // Reached when the time at a station has run out, and also when the routine stopped before the
    // tour was over. The exception makes the process return EXIT_FAILURE, which a script can
    // notice.
    if (!tour.IsOver()) {
        throw std::runtime_error("The tour got stuck at: " + tour.Station());
    }
}

// Frames run in real time until the loop is told to quit. While the window is away no frame runs
// at all; just the input is gathered, twenty times a second at most.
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
            // Moved along with the clock, so the time away isn't handed to the first frame after
            // it. Without this, a minute in the background would be one step of sixty seconds.
            last = start;
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            // Nothing else of the loop runs while the window is away, so the news that it is back
            // or closed has to come through here. Without it the game would stay asleep.
            Loop::GatherInput_E.Invoke();
            continue;
        }
        Loop::Frame(std::chrono::duration<double>(start - last).count());
        last = start;
        std::chrono::duration<double> shortest(UISettings::ShortestFrameSeconds());
        // Counted from the start of the frame, so its own work is part of the time: if a frame
        // must last 16 ms and its work took 10, the sleep is 6. A longer frame isn't followed by
        // any sleep.
        std::this_thread::sleep_until(start + std::chrono::duration_cast<Clock::duration>(shortest));
    }
}

/// Whatever ends the game, its objects go before what they stand on.
struct World
{
    ~World()
    {
        CloudClient::Current().Disconnect(); // the server inside the game ends its work while the tables still stand
        ProcessStateBase::ResetAll();
        AudioDevice::Close();
    }
};

/// The player's world inside the game: it is made while the screen opens.
void StartServer(bool isDevelopment)
{
    ServerSettings world{.Folder = Folders::Data() / "server"};
    world.IsDevelopment = isDevelopment;
    world.AccountRules.TrustsServices = true;                                   // this machine's own player
    world.IsPaid = [](const std::string&, const std::string&) { return true; }; // the shop inside takes no money
    auto server = std::make_shared<LocalConnection>(std::move(world));
    // The client gets the server before Prepare is tried. If that fails, there is still a server
    // for the first request to ask, and the error can reach the player there.
    CloudClient::Current().SetBuiltInServer(server);
    try {
        server->Prepare();
    } catch (const std::exception&) {
        // The first request meets it again, and tells the player.
    }
}

// Puts the parts that the session works with in place, and loads the game last, so that loading
// finds all of them set. The order matters to whoever adds a service: it belongs before LoadGame.
void EnterWorld(const Settings& settings)
{
    // The platform and the shop of this machine belong to the world inside the game. With --server
    // they are left out.
    if (settings.server.empty()) {
        LocalPlatform::Start();
        IStoreService::SetCurrent(std::make_shared<LocalStore>());
    }
    AdsSystem::Start();
    IDeepLinkService::SetCurrent(std::make_shared<DesktopDeepLinks>(settings.link));
    GameServices::Start(settings.server);
    IMatchPresentation::SetCurrent(std::make_shared<GreyShade>());
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    IChallenges::SetCurrent(std::make_shared<RelayChallenges>());
    GameLog::Start();
    SessionController::Create().LoadGame();
}

// Sets up data, clock, server, screen and sound in this order, then enters either a practice match
// or the world, and at last hands over to one of four loops. A failure on the way leaves as an
// exception, and `world` still cleans up.
void Run(const Settings& settings)
{
    auto start = std::chrono::steady_clock::now();
    // Looked for before anything is opened or created, so a wrong folder ends in a message that
    // says what to do, without a window or a new data folder.
    if (std::filesystem::path content = Folders::Content(); !std::filesystem::exists(content / "scenes")) {
        throw std::runtime_error("The game's content isn't in " + content.string() +
                                 ": start it with ./play, or name the folder in TENNIS_CONTENT");
    }
    // Declared before the sound track and the subscription, so its destructor runs after theirs.
    // It also runs when anything further down throws.
    World world;
    if (!settings.tour.empty()) {
        // A tour keeps its player in its own folder. This must happen before StartServer, which
        // takes its folder from Folders::Data(); else the tour would play in the world of whoever
        // uses this machine.
        std::filesystem::create_directories(settings.tour);
        Folders::SetData(std::filesystem::path(settings.tour) / "player");
    }
    MainThreadDispatcher::Initialize();
    // --start keeps the real clock, because it measures how long a player really waits.
    if (settings.isOffScreen && !settings.isStart) {
        Time::UseManualClock(1'781'353'200'000); // 13 June 2026: tournaments are on
    }
    // A demonstration needs no world, and with --server the world is elsewhere. In both cases no
    // server is made inside the game.
    if (!settings.isDemonstration && settings.server.empty()) {
        StartServer(settings.isLessons); // where a player has any level that he likes
    }
    // Declared out here and not in the branch that fills it, so that the track lives until the
    // playing is over.
    std::optional<Tools::SoundTrack> sound;
    Subscription hole = Tools::CoverCorners(settings.hole);
    if (settings.isOffScreen) {
        Graphics::OpenOffScreen(settings.size.width, settings.size.height);
        if (!settings.sound.empty()) {
            sound.emplace(settings.sound);
        } else if (settings.isStart) {
            AudioDevice::OpenTape(); // players have loudspeakers, whose sounds are made meanwhile
        }
    } else {
        Graphics::OpenWindow("Tennis", settings.size.width, settings.size.height);
        Input::FollowWindow();
        FocusRing::Begin();
        Browser::SetCurrent(std::make_shared<DesktopBrowser>());
        ISharingService::SetCurrent(std::make_shared<DesktopSharing>());
        ILocaleController::SetCurrent(std::make_shared<PreciseLocaleController>());
        // A machine without sound is no reason to stop: the problem is printed, and the game goes
        // on silently.
        if (std::string problem = AudioDevice::Open(); !problem.empty()) {
            std::fprintf(stderr, "%s\n", problem.c_str());
        }
    }
    LocalizationManager::Init();
    ControlsSettings::Load();
    if (settings.areTouchesShown) {
        ScreenTouchDisplayer::SetIsShown(*settings.areTouchesShown);
    }
    // A demonstration goes into a practice match and past EnterWorld. With --exhibition the start
    // screen asks for the race; otherwise the match begins at once, with the seed.
    if (settings.isDemonstration) {
        PracticeMatch::Enter(settings.stadium);
        if (settings.isExhibition) {
            UIManager::Show<StartScreen>();
        } else {
            PracticeMatch::Play(settings.seed, PracticeMatch::Demonstration());
        }
    } else {
        EnterWorld(settings);
    }
    // The order of these tests matters: --start and the tours have isOffScreen set as well, and
    // would end up in PlayOffScreen if that were asked first.
    if (settings.isStart) {
        MeasureStart(start);
        GameServices::Stop();
    } else if (!settings.tour.empty()) {
        PlayTour(settings);
        // The services were started in EnterWorld, which a demonstration doesn't go through, so
        // there is nothing to stop after one.
        if (!settings.isDemonstration) {
            GameServices::Stop();
        }
    } else if (settings.isOffScreen) {
        PlayOffScreen(settings);
    } else {
        PlayInWindow();
        // Saved only after play in a window, so that a tour or a measurement leaves the player's
        // controls as they were.
        ControlsSettings::Save();
        if (!settings.isDemonstration) {
            GameServices::Stop();
        }
    }
}

} // namespace

// The heap is prepared before the options are read. The settings that Read returns are a temporary
// which lasts until Run is back, so Run and its loops can hold references to them.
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
