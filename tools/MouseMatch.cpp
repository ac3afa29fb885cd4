// Plays the game in a window with the mouse alone: a training match, a match of the league to its end, and its
// highlights. Every button that there is around the court is pressed, and has to do what it is there for:
//
//     mousematch [--seed 1] [--pictures FOLDER]
//     xvfb-run -s "-screen 0 1280x1024x24" mousematch        where there is no display

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/backend/IBackend.h"
#include "game/cameras/CameraController.h"
#include "game/data/profile/BoostInstance.h"
#include "game/devtools/Newcomer.h"
#include "game/devtools/Tour.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/Finger.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/replay/MatchHighlightController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/GreyShade.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "game/ui/options/VolumeSetting.h"
#include "server/LocalConnection.h"
#include "services/cloud/CloudClient.h"
#include "tools/Options.h"

#include <SDL.h>
#include <chrono>
#include <cstdio>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr float FrameTime = 1.0f / 60.0f;

/// What the window hears when somebody moves the mouse or presses its button.
void MoveMouse(const PointerEvent& pointer)
{
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(window, &width, &height);
    int x = static_cast<int>(pointer.position.x * static_cast<float>(width) / static_cast<float>(Screen::Width()));
    int y = static_cast<int>((1.0f - pointer.position.y / static_cast<float>(Screen::Height())) *
                             static_cast<float>(height));
    SDL_Event event{};
    if (pointer.phase == PointerEvent::Phase::Moved) {
        event.motion = {
            .type = SDL_MOUSEMOTION, .windowID = SDL_GetWindowID(window), .state = SDL_BUTTON_LMASK, .x = x, .y = y};
    } else {
        bool isDown = pointer.phase == PointerEvent::Phase::Down;
        event.button = {.type = isDown ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP,
                        .windowID = SDL_GetWindowID(window),
                        .button = SDL_BUTTON_LEFT,
                        .state = isDown ? Uint8(SDL_PRESSED) : Uint8(SDL_RELEASED),
                        .clicks = 1,
                        .x = x,
                        .y = y};
    }
    SDL_PushEvent(&event);
}

/// A press of a button, and what it changes.
struct Deed
{
    const char* button;
    const char* effect;
    std::function<int()> state;
    /// In seconds: it may take so long.
    float patience = 3.0f;
    std::function<bool()> isTime = [] { return true; };
};
/// One after the other.
using Deeds = std::vector<Deed>;

class MousePlayer
{
public:
    MousePlayer(int seed, std::string folder) : _finger(seed, 0.3f, MoveMouse), _folder(std::move(folder)) {}

    int Faults() const { return _faults; }
    void Report(const std::string& what)
    {
        ++_faults;
        std::printf("FAULT  %s\n", what.c_str());
    }

    /// Until then he plays, when there is a match.
    template <class Condition>
    bool Await(const char* what, float seconds, Condition isThere)
    {
        // A busy machine may need long for what takes no time in the game.
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
        for (float waited = 0.0f; !isThere(); waited += FrameTime) {
            if ((waited > seconds && std::chrono::steady_clock::now() > end) || Loop::IsQuitting()) {
                Report(std::string("This never came: ") + what);
                return false;
            }
            Frame();
        }
        return true;
    }

    /// Goes through all of it in a match, whenever a button comes into reach. Ends with the match, or with the last
    /// deed.
    void PlayMatch(std::vector<Deeds> todo, bool isToTheEnd)
    {
        constexpr float longest = 1800.0f;
        if (!Await("the first serve", 60.0f, [] { return Grid::JDG() && Grid::JDG()->IsMatchPlaying(); })) {
            Save("stuck");
            return;
        }
        Await("the end of the match", longest, [&] {
            for (Deeds& deeds : todo) {
                while (!deeds.empty() && !_finger.IsDown() && deeds.front().isTime() &&
                       Tour::PlaceToTouch(deeds.front().button)) {
                    Use(deeds.front());
                    deeds.erase(deeds.begin());
                }
            }
            bool isOver =
                !isToTheEnd && std::all_of(todo.begin(), todo.end(), [](const Deeds& deeds) { return deeds.empty(); });
            return isOver || !Grid::JDG()->IsMatchPlaying();
        });
        for (const Deeds& deeds : todo) {
            if (!deeds.empty()) {
                Report(std::string("Never in reach: ") + deeds.front().button + ", where " + deeds.front().effect);
            }
        }
    }

    void Use(const Deed& deed)
    {
        int before = deed.state();
        Press(deed.button);
        float waited = 0.0f;
        for (; deed.state() == before && waited < deed.patience; waited += FrameTime) {
            Loop::Frame(FrameTime);
        }
        bool isDone = waited < deed.patience;
        _faults += !isDone;
        std::printf("%-6s %-12s %s\n", isDone ? "ok" : "FAULT", deed.button, deed.effect);
        Save(deed.button);
    }

    /// As soon as it can be pressed.
    void Press(const char* button)
    {
        if (Await(button, 60.0f, [&] { return Tour::PlaceToTouch(button).has_value(); })) {
            Click(button);
        }
    }

    /// Lets balls go, until somebody tells him what to do better.
    void LoseUntilAdvised()
    {
        bool isAdvised = false;
        Subscription advice =
            MatchHighlightController::AdviceShown_E.Add([&](const auto&, const std::string&) { isAdvised = true; });
        _isLazy = true;
        Await("the coach's advice", 300.0f, [&] { return isAdvised; });
        _isLazy = false;
        Save("advice");
    }

    /// What the club offers by itself, until he is left alone there.
    void LeaveOffers()
    {
        constexpr float longEnough = 2.0f;
        float calm = 0.0f;
        Await("peace in the club", 120.0f, [&] {
            bool isAlone = UIScreen::CurrentScreenId() == "MainScreen" && !UIManager::IsAnyWindowOpened();
            calm = isAlone ? calm + FrameTime : 0.0f;
            for (const char* answer : {"No", "Close", "Collect", "Ok", "Continue"}) {
                if (calm == 0.0f && Tour::PlaceToTouch(answer)) {
                    Click(answer);
                }
            }
            return calm > longEnough;
        });
    }

    /// Of the match whose result he sees.
    void WatchHighlights()
    {
        Press("Again");
        Await("the film", 60.0f, [this] {
            if (Tour::PlaceToTouch("Highlights")) { // where there are lessons too, he is asked
                Click("Highlights");
            }
            return Grid::JDG()->IsMatchPlaying();
        });
    }

private:
    void Click(const char* button)
    {
        std::optional<Vector2> place = Tour::PlaceToTouch(button);
        for (PointerEvent::Phase phase : {PointerEvent::Phase::Down, PointerEvent::Phase::Up}) {
            MoveMouse({phase, PointerEvent::LeftButton, *place});
            Loop::Frame(FrameTime);
        }
    }

    void Frame()
    {
        bool isPlaying = Grid::JDG() && Grid::JDG()->IsMatchPlaying() && !IsReplay(Grid::JDG()->OngoingMatchType());
        if (isPlaying && !_finger.IsDown() && TutorialManager::Instance().isOpenedStepsExist()) {
            _newcomer.Frame(FrameTime); // the match waits until he has done what the coach's hand shows
        } else if (isPlaying && !_isLazy && (_finger.IsDown() || !UIManager::IsAnyWindowOpened())) {
            _finger.Touch(FrameTime);
        }
        Loop::Frame(FrameTime);
        if (!isPlaying) {
            usleep(300); // the server and the modellers take real time
        }
    }

    void Save(const char* name)
    {
        if (_folder.empty()) {
            return;
        }
        Graphics::IsDrawing() = true;
        constexpr int untilAllIsThere = 15;
        for (int i = 0; i < untilAllIsThere; ++i) {
            Loop::Frame(FrameTime);
        }
        Graphics::Screenshot().Save(_folder + "/" + std::to_string(++_number) + "-" + name + ".png");
        Graphics::IsDrawing() = false;
    }

    Finger _finger;
    Newcomer _newcomer{1, {Newcomer::Hands::Mouse}};
    std::string _folder;
    int _number = 0;
    int _faults = 0;
    bool _isLazy = false;
};

// What buttons change.

int IsPaused()
{
    return Grid::SEC()->IsGamePaused();
}
int IsPlaying()
{
    return Grid::JDG()->IsMatchPlaying();
}
int IsAsked()
{
    return UIManager::IsWindowOpened("MessageBox");
}
int AreOptionsOpen()
{
    return UIManager::IsWindowOpened("OptionsUI");
}
int IsSoundOn()
{
    return VolumeSetting(VolumeSetting::Of::Sounds).IsOn();
}
int IsAssisted()
{
    return Commands::IsAssistantEnabled();
}
int CurrentCamera()
{
    return static_cast<int>(SceneObject::FindFirst<CameraController>()->CurrentCameraType());
}
int AreBoostsShown()
{
    return Tour::PlaceToTouch("BoostCard").has_value();
}
int ServesPlayed()
{
    return Grid::JDG()->MatchStatistics()->TotalServeCount;
}
int ChosenBoost()
{
    const auto& boost = Grid::JDG()->BottomPlayer()->Object().Get<BoostManager>()->Boost();
    return boost ? static_cast<int>(boost->BoostType()) : 0;
}
PowerShotStates PowerShot()
{
    return Grid::JDG()->BottomPlayer()->GameBehaviour().PowerShotController().State();
}

Deeds Boosts()
{
    return {{"Open", "the boosts slide in", AreBoostsShown},
            {"BoostCard", "he plays with that one", ChosenBoost},
            {"Chosen", "they slide in again", AreBoostsShown},
            {"BoostCard", "he plays without", ChosenBoost}};
}
Deeds PowerShots()
{
    return {{"Power", "the next hit is a power shot", [] { return static_cast<int>(PowerShot()); }, 0.5f,
             [] { return PowerShot() == PowerShotStates::ReadyToUse; }}};
}
Deeds Skips()
{
    // By itself it takes more than two seconds. A ball in the net has to be seen for one.
    auto isTold = [] {
        const Judge& judge = *Grid::JDG();
        return judge.IsServeWaitAfterScore() && !judge.IsMatchEndTransition() &&
               judge.MatchStatistics()->LastGoalReason != GoalReasonTypes::NetShot;
    };
    return {{"Skip", "the next serve comes", ServesPlayed, 1.2f, isTold}};
}

/// From the icon on.
void Play(MousePlayer& player)
{
    Tour tour;
    RoutineHandle arriving = RoutineRunner::StartRoutine(tour.Arrive());
    player.Await("the club", 600.0f, [&] { return !arriving.IsRunning(); });
    auto ask = [&](RequestMessage request) {
        auto asked = Grid::PLC()->Ask(std::move(request));
        player.Await("an answer", 60.0f, [&] { return asked.IsCompleted(); });
    };
    ask({"Debug_SetPlayerLevel", {{"level", 12}}});
    ask({"Dev_SetSkillsLevel", {{"level", 6}}});
    ask({"Dev_AddBoostCards", {{"count", 5}}});
    Task<> restoring = Grid::PLC()->Restore();
    player.Await("his profile", 60.0f, [&] { return restoring.IsCompleted(); });

    std::puts("A training match");
    player.LeaveOffers();
    player.Press("Coach");
    player.Press("Start");
    player.PlayMatch({{{"Assistant", "no more hints", IsAssisted}, {"Assistant", "hints again", IsAssisted}},
                      {{"Pause", "the game waits", IsPaused},
                       {"Sound", "it is silent", IsSoundOn},
                       {"Sound", "it is heard again", IsSoundOn},
                       {"View", "the court from elsewhere", CurrentCamera},
                       {"AllOptions", "the options open", AreOptionsOpen},
                       {"Close", "and close", AreOptionsOpen},
                       {"LeaveMatch", "it asks first", IsAsked},
                       {"Yes", "he stays", IsAsked},
                       {"Resume", "play goes on", IsPaused}},
                      Boosts(),
                      PowerShots(),
                      Skips()},
                     false);
    player.LoseUntilAdvised();
    player.Press("Pause");
    player.Press("LeaveMatch");
    player.Use({"No", "he is back in the club", IsPlaying});

    std::puts("A match of the league");
    player.LeaveOffers();
    player.Press("Ball");
    player.Press("PlayButton");
    player.PlayMatch(
        {{{"Leave", "it asks first", IsAsked}, {"Yes", "he stays", IsAsked}}, Boosts(), PowerShots(), Skips()}, true);
    std::printf("%d:%d\n", Grid::JDG()->MatchStatistics()->BottomPlayer.Points,
                Grid::JDG()->MatchStatistics()->TopPlayer.Points);

    std::puts("Its highlights");
    player.WatchHighlights();
    player.PlayMatch({{{"Pause", "the film stands still", IsPaused},
                       {"Pause", "it goes on", IsPaused},
                       {"Camera", "seen from elsewhere", CurrentCamera},
                       {"Leave", "it is over", IsPlaying}}},
                     false);
    player.Press("Home");
    player.Await("the club", 60.0f, [] { return UIScreen::CurrentScreenId() == "MainScreen"; });
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, "mousematch [--seed N] [--pictures FOLDER] [--size 540x960]",
                           {{"seed", "1"}, {"pictures", ""}, {"size", "540x960"}});
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("tennis-mouse-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    if (!options.Text("pictures").empty()) {
        std::filesystem::create_directories(options.Text("pictures"));
    }
    Folders::SetData(folder);
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock(1'781'353'200'000);
    Tools::Options::PictureSize size = options.Size();
    Graphics::OpenWindow("Tennis", size.width, size.height);
    Graphics::IsDrawing() = false;
    Input::FollowWindow();
    LocalizationManager::Init();
    ServerSettings world{.Folder = folder / "server", .IsDevelopment = true};
    world.AccountRules.TrustsServices = true;
    CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(world)));
    GameServices::Start();
    IMatchPresentation::SetCurrent(std::make_shared<GreyShade>());
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());

    MousePlayer player(options.Number("seed"), options.Text("pictures"));
    Subscription reports = EngineLog::Written_E().Add([&](const LogEntry& entry) {
        if (entry.type != LogType::Info) {
            player.Report(entry.message);
        }
    });
    SessionController::Create().LoadGame();
    Play(player);
    reports.End();
    GameServices::Stop();
    ProcessStateBase::ResetAll();
    std::filesystem::remove_all(folder);
    std::printf("%d faults\n", player.Faults());
    return player.Faults() ? EXIT_FAILURE : EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
