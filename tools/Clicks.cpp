// clicks [--count 5000] [--seed 1] [--follow]: a player with a full purse touches whatever can be touched, on any
// screen and window, without sense and without a picture. Whatever the game reports, a screen that stays blocked, and a
// wallet that the server doesn't know are told and make it fail, and so do buttons that no key and no gamepad finds.
// Built with the sanitizers it finds the memory faults too.
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HoldButton.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/ListView.h"
#include "game/ads/AdsSystem.h"
#include "game/ads/AdvertScreen.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/Tour.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "server/LocalConnection.h"
#include "services/cloud/CloudClient.h"
#include "tools/Options.h"

#include <chrono>
#include <cstdio>
#include <set>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr double frame = 1.0 / 30.0;

int64_t now = DateTime(2027, 3, 1, 12).Milliseconds();
int faults = 0;
/// What was touched last, to find the way to a fault.
std::vector<std::string> way;
std::set<std::string> seen;
/// Buttons that only fingers find; each is told once.
std::set<std::string> outOfReach;
/// And those that nobody listens to.
std::set<std::string> unheard;

void Report(const std::string& what)
{
    ++faults;
    std::printf("\n%s\n  at %s", what.c_str(), UIScreen::CurrentScreenId().c_str());
    for (const UIWindow* window : UIManager::OpenedWindows()) {
        std::printf(" with %s", window->Name().c_str());
    }
    std::printf(", after");
    for (size_t i = way.size() > 12 ? way.size() - 12 : 0; i < way.size(); ++i) {
        std::printf(" %s", way[i].c_str());
    }
    std::printf("\n");
    std::fflush(stdout);
}

void Frame()
{
    Loop::Frame(frame);
    now += static_cast<int64_t>(frame * 1000.0);
    if (Grid::Backend().HasRunningRequest()) {
        usleep(300); // it answers in real time
    }
}

/// False when that never comes, which is a fault.
template <class Condition>
bool Await(const char* what, Condition condition)
{
    // A busy machine may need long for what takes no time in the game.
    constexpr int patience = 20'000;
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    for (int i = 0; i < patience || std::chrono::steady_clock::now() < end; ++i) {
        if (condition() || Loop::IsQuitting()) {
            return true;
        }
        Frame();
    }
    Report(std::string("This never came: ") + what);
    return false;
}

void Ask(RequestMessage request)
{
    auto asked = Grid::PLC()->Ask(std::move(request));
    Await("an answer", [&] { return asked.IsCompleted(); });
}

void FindButtons(const SceneObject& object, std::vector<Button*>& found)
{
    if (!object.IsActiveInScene()) {
        return;
    }
    if (auto* button = object.Get<Button>()) {
        Vector2 middle = button->Object().Get<Box>()->Area().Center();
        Box* top = Canvas::TouchableAt(middle);
        for (const SceneObject* at = top ? &top->Object() : nullptr; at; at = at->Parent()) {
            if (at == &object) {
                found.push_back(button);
                break;
            }
        }
    }
    for (const auto& child : object.Children()) {
        FindButtons(*child, found);
    }
}

std::string PathOf(const SceneObject& object)
{
    return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.Name();
}

/// Arrow by arrow: lists scroll meanwhile, and what lies behind them comes near.
bool IsFoundByArrows(const Button& button)
{
    constexpr int patience = 60;
    Ref<const Button> wanted = button;
    Ref<TouchTarget> before;
    bool isAcross = false;
    for (int step = 0; step < patience && wanted && wanted->IsActiveAndEnabled(); ++step) {
        TouchTarget* chosen = KeySelection::Chosen();
        if (chosen == &button) {
            break;
        }
        Vector2 way = chosen
                          ? button.Object().Get<Box>()->Area().Center() - chosen->Object().Get<Box>()->Area().Center()
                          : Vector2();
        // Where it doesn't go on this way, it may the other.
        isAcross = chosen == before.Get() ? !isAcross : std::abs(way.x) > std::abs(way.y);
        before = chosen;
        KeySelection::Move(isAcross ? Vector2{way.x > 0.0f ? 1.0f : -1.0f, 0.0f}
                                    : Vector2{0.0f, way.y > 0.0f ? 1.0f : -1.0f});
        for (int frame = 0; frame < 10; ++frame) {
            Frame();
        }
    }
    bool isFound = !wanted || !wanted->IsActiveAndEnabled() || KeySelection::Chosen() == &button;
    KeySelection::Leave();
    return isFound;
}

/// Rows of a list are used again while it scrolls: who finds one finds all.
bool IsRowOfKnownList(const Button& button, const std::vector<TouchTarget*>& reached)
{
    auto* row = dynamic_cast<const ListItemBase*>(&button);
    return row && std::any_of(reached.begin(), reached.end(), [row](const TouchTarget* target) {
               auto* other = dynamic_cast<const ListItemBase*>(target);
               return other && &other->Owner() == &row->Owner();
           });
}

void FindOutOfReach(const SceneObject& object, const std::vector<TouchTarget*>& reached,
                    std::vector<Ref<Button>>& missing)
{
    if (!object.IsActive()) {
        return;
    }
    auto* button = object.Get<Button>();
    bool isMissing = button && button->IsActiveAndEnabled() && button->IsInteractable() &&
                     std::find(reached.begin(), reached.end(), button) == reached.end() &&
                     !IsRowOfKnownList(*button, reached);
    // What lies around a panel only closes it, as the back button does.
    if (isMissing && object.Name() != "Veil") {
        missing.emplace_back(button);
    }
    for (const auto& child : object.Children()) {
        FindOutOfReach(*child, reached, missing);
    }
}

/// Who has no finger can use the window too.
void CheckKeys()
{
    std::vector<UIWindow*> opened = UIManager::OpenedWindows();
    if (opened.empty() || !opened.back()->IsShown() || AdvertScreen::IsOpened()) {
        return;
    }
    std::vector<Ref<Button>> missing;
    FindOutOfReach(opened.back()->Object(), KeySelection::Reachable(), missing);
    for (const Ref<Button>& button : missing) {
        if (!button || !outOfReach.insert(PathOf(button->Object())).second) {
            continue;
        }
        // Looking for it takes some time, in which another window may come.
        bool isFound = IsFoundByArrows(*button);
        if (UIManager::OpenedWindows() != opened || AdvertScreen::IsOpened()) {
            return;
        }
        if (!isFound) {
            Vector2 place = button->Object().Get<Box>()->Area().Center();
            Report(Format("No key leads to {0} at {1:F0}, {2:F0}", PathOf(button->Object()), place.x, place.y));
        }
    }
}

/// A button that looks as if it did something.
void CheckEars(const Button& button)
{
    bool isHeard = button.Clicked.HasListeners() || dynamic_cast<const Toggle*>(&button) ||
                   dynamic_cast<const HoldButton*>(&button) ||
                   dynamic_cast<const ListItemBase*>(&button); // these know it by themselves
    if (!isHeard && button.IsInteractable() && unheard.insert(PathOf(button.Object())).second) {
        Report("Nobody listens to " + PathOf(button.Object()));
    }
}

void Touch(UniformRandom& random)
{
    auto anywhere = [&] { return Vector2(random.Range(0.0f, 540.0f), random.Range(0.0f, 960.0f)); };
    std::vector<Button*> buttons;
    for (Canvas* canvas : Canvas::All()) {
        FindButtons(canvas->Object(), buttons);
    }
    int kind = random.Range(0, 20);
    if (kind == 0) {
        way.emplace_back("<back>");
        UIManager::HandleBackButton();
        return;
    }
    Vector2 place = anywhere();
    Vector2 end = place;
    if (kind < 4 || buttons.empty()) {
        end = kind == 1 ? place : anywhere();
        way.emplace_back(kind == 1 ? "<anywhere>" : "<drag>");
    } else {
        Button& button = *buttons[static_cast<size_t>(random.Range(0, static_cast<int>(buttons.size())))];
        way.push_back(button.Object().Name());
        CheckEars(button);
        end = place = button.Object().Get<Box>()->Area().Center();
    }
    Input::Point({PointerEvent::Phase::Down, 0, place * Canvas::Scale()});
    Frame();
    if (end != place) {
        for (float part : {0.3f, 0.7f, 1.0f}) {
            Input::Point({PointerEvent::Phase::Moved, 0, Lerp(place, end, part) * Canvas::Scale()});
            Frame();
        }
    }
    Input::Point({PointerEvent::Phase::Up, 0, end * Canvas::Scale()});
    Frame();
}

/// What he has seen change is what the server has written down.
void CompareWallets()
{
    if (!Await("peace", [] { return !Grid::Backend().HasRunningRequest() && !FullScreenBlocker::IsActive(); }) ||
        Loop::IsQuitting() || !Grid::SEC()->IsGameLoaded()) {
        return;
    }
    PlayerCurrency shown = Grid::PLC()->PlayerData()->Currency;
    Task<> restoring = Grid::PLC()->Restore();
    Await("the server's profile", [&] { return restoring.IsCompleted(); });
    const PlayerCurrency& known = Grid::PLC()->PlayerData()->Currency;
    if (known.GoldCoins != shown.GoldCoins ||
        known.PremiumCoins != shown.PremiumCoins) { // the rest comes back with time
        Report("The wallet shows " + JsonForm<PlayerCurrency>::Write(shown).Write() + "\n  the server knows " +
               JsonForm<PlayerCurrency>::Write(known).Write() + "\n  and tells " +
               Json(Grid::PLC()->PlayerData()->RawMessages).Write());
    }
}

/// From the icon until he leaves the game, or has touched enough.
void PlayEvening(const std::filesystem::path& folder, UniformRandom& random, int& touches, bool isFollowed)
{
    MainThreadDispatcher::Initialize();
    Time::UseManualClock(now);
    LocalizationManager::Init();
    ServerSettings world{.Folder = folder / "server", .IsDevelopment = true};
    world.AccountRules.TrustsServices = true;
    world.Clock = [] { return now; };
    CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(world)));
    AdsSystem::Start();
    GameServices::Start();
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    Subscription reports = EngineLog::Written_E().Add([](const LogEntry& entry) {
        if (entry.type != LogType::Info) {
            Report(entry.message);
        }
    });
    // Nobody swipes: his own arm does.
    Subscription playing = Judge::MatchStarted.Add(
        [](const MatchStartEventArgs& args) { args.BottomCharacter->SetCommander(CommanderTypes::PluginAI); });

    SessionController::Create().LoadGame();
    Tour tour;
    RoutineHandle arriving = RoutineRunner::StartRoutine(tour.Arrive());
    if (Await("the club", [&] { return !arriving.IsRunning(); })) {
        Ask({"Debug_SetPlayerLevel", {{"level", 7}}});
        Ask({"Dev_SetSkillsLevel", {{"level", 6}}});
        Ask({"Dev_SetCoins", {{"count", 5000}}});
        Task<> restoring = Grid::PLC()->Restore();
        Await("the server's profile", [&] { return restoring.IsCompleted(); });

        constexpr int untilCompared = 100;
        while (touches > 0 && !Loop::IsQuitting()) {
            bool isPlaying = Grid::JDG() && Grid::JDG()->IsMatchPlaying();
            for (int frames = random.Range(1, isPlaying ? 1000 : 30); frames > 0; --frames) {
                Frame();
            }
            if (!Await("a screen that can be touched", [] { return !FullScreenBlocker::IsActive(); })) {
                FullScreenBlocker::DisposeAll();
            }
            CheckKeys();
            Touch(random);
            for (const UIWindow* window : UIManager::OpenedWindows()) {
                if (seen.insert(window->Name()).second && isFollowed) {
                    std::printf("%s\n", window->Name().c_str());
                }
            }
            if (--touches % untilCompared == 0 && !isPlaying) {
                CompareWallets();
                now += random.Range(0, 12) * TimeUtility::HourLength;
            }
        }
    } else {
        Report("The way to the club ended at: " + tour.Station());
    }
    reports.End();
    GameServices::Stop();
    ProcessStateBase::ResetAll();
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, "clicks [--count N] [--seed N] [--follow]",
                           {{"count", "5000"}, {"seed", "1"}, {"follow", "no"}});
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("tennis-clicks-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    Folders::SetData(folder);
    EngineLog::SetPrintedFrom(LogType::Exception);
    UniformRandom random(static_cast<uint64_t>(options.Number("seed")));
    int touches = options.Number("count");
    int evenings = 0;
    while (touches > 0) {
        PlayEvening(folder, random, touches, options.IsSet("follow"));
        ++evenings;
    }
    std::filesystem::remove_all(folder);
    std::printf("%zu touches in %d evenings, %zu windows seen, %d faults\n", way.size(), evenings, seen.size(), faults);
    return faults ? EXIT_FAILURE : EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
