// clicks [--count 5000] [--seed 1] [--follow]: a player with a full purse touches whatever can be touched, on any
// screen and window, without sense and without a picture. Whatever the game reports, a screen that stays blocked, and a
// wallet that the server doesn't know are told and make it fail, and so do buttons that no key and no gamepad finds.
// Built with the sanitizers it finds the memory faults too.
//
// clicks --album tools/viewing/windows.txt [NAME …] --count 1000 [--life FOLDER]: so many touches in each window of
// `view`'s album, opened again whenever he has left it. Each begins with the same player: one who has lived for some
// weeks in a folder that `evenings` has kept, or a new one.
//
// With --trouble the line to the server is bad or cut at times, he goes away for hours, friends challenge him, news
// come, the language changes: whatever can happen at any moment.
#include "engine/data/EnumNames.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Gamepad.h"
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
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/LoginProfiles.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/ChallengeNotificationWindow.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "server/LocalConnection.h"
#include "services/cloud/CloudClient.h"
#include "tools/Options.h"
#include "tools/viewing/Album.h"
#include "tools/viewing/ButtonCheck.h"
#include "tools/viewing/Guest.h"
#include "tools/viewing/Screens.h"

#include <SDL_events.h>
#include <chrono>
#include <cstdio>
#include <fstream>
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

/// What was paid where, and what has happened how often; told with --follow.
std::map<std::string, int> counted;

void Report(const std::string& what)
{
    ++faults;
    std::printf("\n%s\n  at %s, %dx%d", what.c_str(), UIScreen::CurrentScreenId().c_str(), Screen::Width(),
                Screen::Height());
    for (const UIWindow* window : UIManager::OpenedWindows()) {
        std::printf(" with %s", window->Name().c_str());
    }
    if (const TutorialBasicStep* step = TutorialManager::Instance().OpenedStep()) {
        std::printf(" in %s", EnumName(step->StepId()).data());
    }
    if (AdvertScreen::IsOpened()) {
        std::printf(" behind an advert");
    }
    if (const Box* top = Canvas::TouchableAt(Canvas::ToPoints(
            {static_cast<float>(Screen::Width()) / 2.0f, static_cast<float>(Screen::Height()) / 2.0f}))) {
        std::printf(", %s on top", top->Root()->Object().Name().c_str());
    }
    if (FullScreenBlocker::IsActive()) {
        std::printf(", and nothing can be touched");
    }
    std::printf(", after");
    for (size_t i = way.size() > 20 ? way.size() - 20 : 0; i < way.size(); ++i) {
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

/// Here and at the server.
void Pass(int64_t milliseconds)
{
    now += milliseconds;
    Time::Sleep(milliseconds);
}

/// False when that never comes, which is a fault.
template <class Condition>
bool Await(const char* what, Condition condition, int patience = 20'000)
{
    // A busy machine may need long for what takes no time in the game.
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    for (int i = 0; i < patience || std::chrono::steady_clock::now() < end; ++i) {
        if (condition() || Loop::IsQuitting()) {
            return true;
        }
        Frame();
    }
    Report(std::string("This never came: ") + what);
    if (const Judge* judge = Grid::JDG()) {
        const IMatchPlayer* player = judge->GetPlayer(PlayerCourtSides::BottomPlayer);
        std::printf("%s, played by %s, serves %d, hits %d, time scale %g\n%s\n", judge->Score().ToString().c_str(),
                    player ? std::string(EnumName(player->CommanderType())).c_str() : "nobody",
                    judge->MatchStatistics() ? judge->MatchStatistics()->TotalServeCount : 0,
                    judge->MatchStatistics() ? judge->MatchStatistics()->TotalBallHitsCount : 0, Time::TimeScale(),
                    judge->GetJudgeStateLog().c_str());
    }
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

Tools::ButtonCheck buttonCheck(Frame, Report);

/// In pixels.
Vector2 Anywhere(UniformRandom& random)
{
    return {random.Range(0.0f, static_cast<float>(Screen::Width())),
            random.Range(0.0f, static_cast<float>(Screen::Height()))};
}

/// What doesn't wait until the player has finished.
void Happen(UniformRandom& random, Tools::Line& line)
{
    using Tools::Connection;
    auto any = [&](const auto& all) {
        return all[static_cast<size_t>(random.Range(0, static_cast<int>(std::size(all))))];
    };
    switch (random.Range(0, 6)) {
    case 0:
        line.State = any(std::vector{Connection::Slow, Connection::Lost, Connection::Deaf, Connection::Garbled});
        way.push_back("<line " + std::string(EnumName(line.State)) + ">");
        break;
    case 1: {
        int64_t away = any(std::vector{int64_t{5'000}, 11 * TimeUtility::MinuteLength, 9 * TimeUtility::HourLength});
        way.push_back("<away " + std::to_string(away / 1000) + " s>");
        Loop::Paused_E.Invoke(true);
        Frame();
        Pass(away);
        Loop::Paused_E.Invoke(false);
        break;
    }
    case 2: {
        Language language = any(AllLanguages()).Language;
        way.push_back("<" + std::string(EnumName(language)) + ">");
        LocalizationManager::SetCurrentLanguage(language);
        break;
    }
    case 3:
        way.emplace_back("<news>");
        IBackend::MessagesReceived_E.Invoke({JsonDictionary{{"Type", "Text"}, {"Text", "News"}}}, false);
        break;
    case 4:
        if (!Grid::SEC()->CurrentMatch() && ISessionScreens::Current().IsMainScreenShown()) {
            way.emplace_back("<challenge>");
            ChallengeNotificationWindow::Receive("Ann");
        }
        break;
    default: {
        way.emplace_back("<gamepad unplugged>");
        SDL_Event unplugged{};
        unplugged.type = SDL_CONTROLLERDEVICEREMOVED;
        Gamepad::Take(unplugged);
    }
    }
    ++counted[way.back()];
}

/// A key, the mouse wheel, a gamepad, or the phone is turned.
void UseOtherwise(UniformRandom& random)
{
    auto any = [&](auto count) { return static_cast<decltype(count)>(random.Range(0, static_cast<int>(count))); };
    switch (random.Range(0, 4)) {
    case 0: {
        Key key = any(Key::Count);
        way.push_back("<key " + std::to_string(static_cast<int>(key)) + ">");
        Input::SetKey(key, true);
        Frame();
        Input::SetKey(key, false);
        break;
    }
    case 1: {
        Gamepad::Button button = any(Gamepad::Button::Count);
        way.push_back("<gamepad " + std::string(EnumName(button)) + ">");
        Gamepad::SetHeld(button, true);
        Frame();
        Gamepad::SetHeld(button, false);
        break;
    }
    case 2:
        way.emplace_back("<wheel>");
        Input::Wheel_E.Invoke(Anywhere(random), {0.0f, random.Range(-5.0f, 5.0f)});
        break;
    default: {
        constexpr std::pair<int, int> sizes[] = {{540, 960}, {960, 540}, {768, 1024}, {1280, 720}, {360, 780}};
        auto [width, height] = sizes[any(std::size(sizes))];
        way.push_back(Format("<{0}x{1}>", width, height));
        Screen::SetSize(width, height);
    }
    }
    Frame();
}

/// Of all that is seen, or of one window.
void Touch(UniformRandom& random, const UIWindow* window = nullptr)
{
    std::vector<Button*> buttons;
    for (Canvas* canvas : Canvas::All()) {
        if (!window || &canvas->Object() == &window->Object()) {
            FindButtons(canvas->Object(), buttons);
        }
    }
    int kind = random.Range(0, 24);
    if (kind == 0) {
        way.emplace_back("<back>");
        UIManager::HandleBackButton();
        return;
    }
    if (kind == 1) {
        UseOtherwise(random);
        return;
    }
    auto anyButton = [&] {
        Button& button = *buttons[static_cast<size_t>(random.Range(0, static_cast<int>(buttons.size())))];
        way.push_back(button.Object().Name());
        buttonCheck.CheckEars(button);
        return button.Object().Get<Box>()->Area().Center() * Canvas::Scale();
    };
    if (kind < 5 || buttons.empty()) {
        Vector2 place = Anywhere(random);
        Vector2 end = kind == 2 ? place : Anywhere(random);
        way.emplace_back(kind == 2 ? "<anywhere>" : "<drag>");
        Input::Point({PointerEvent::Phase::Down, 0, place});
        Frame();
        for (float part : {0.3f, 0.7f, 1.0f}) {
            Input::Point({PointerEvent::Phase::Moved, 0, Lerp(place, end, part)});
            Frame();
        }
        Input::Point({PointerEvent::Phase::Up, 0, end});
        Frame();
        return;
    }
    // Mostly one finger, sometimes twice or with another one on another button.
    std::vector<Vector2> places{anyButton()};
    if (kind == 5) {
        way.emplace_back("<and>");
        places.push_back(anyButton());
    }
    for (int times = kind == 6 ? 2 : 1; times > 0; --times) {
        for (PointerEvent::Phase phase : {PointerEvent::Phase::Down, PointerEvent::Phase::Up}) {
            for (int finger = 0; finger < static_cast<int>(places.size()); ++finger) {
                Input::Point({phase, finger, places[static_cast<size_t>(finger)]});
            }
            Frame();
        }
    }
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

/// Nothing costs anything that he hasn't touched.
void CheckPayment(const PlayerCurrency& before)
{
    if (!Grid::SEC()->IsGameLoaded()) {
        return;
    }
    const PlayerCurrency& now = Grid::PLC()->PlayerData()->Currency;
    if (now.GoldCoins >= before.GoldCoins && now.PremiumCoins >= before.PremiumCoins) {
        return;
    }
    std::vector<UIWindow*> opened = UIManager::OpenedWindows();
    std::string price =
        Format("{0} coins, {1} premium", before.GoldCoins - now.GoldCoins, before.PremiumCoins - now.PremiumCoins);
    ++counted[(opened.empty() ? "no window" : opened.back()->Name()) + " after " + way.back() + ": " + price];
    if (way.back() == "Close" || way.back() == "<back>" || way.back() == "<wheel>" || way.back().ends_with("0>")) {
        Report("Paid without being asked: " + price);
    }
}

/// From wherever he has got to; false when nobody is logged in any more.
bool GoHome()
{
    auto isHome = [] {
        if (UIScreen::CurrentScreenId() == "MainScreen" || !Grid::SEC()->IsGameLoaded()) {
            return true;
        }
        Judge* judge = Grid::JDG();
        if (judge && judge->IsMatchPlaying()) {
            Grid::SEC()->LeaveMatch();
        } else if (UIScreen::CurrentScreenId() == "PreMatchScreen") {
            Vector2 middle = Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2.0f;
            Input::Point({PointerEvent::Phase::Down, 0, middle});
            Input::Point({PointerEvent::Phase::Up, 0, middle});
        } else {
            Grid::SEC()->ReturnToClub();
        }
        return false;
    };
    return Await("the way home", isHome) && Grid::SEC()->IsGameLoaded();
}

/// Lessons close theirs when they go on; in an album nobody does.
bool BelongsToLesson(const UIWindow& window)
{
    std::string name = window.Name();
    return name.find("Tutorial") != name.npos || name == "ShotCircleMessageWindow" || name == "HowToHoldDeviceWindow";
}

/// Whoever has opened a window can leave it: by the back button, or by one of its own where it wants an answer.
void CheckWayBack(UniformRandom& random)
{
    constexpr int patience = 300;
    for (int tries = 0; UIManager::IsAnyWindowOpened() && UIScreen::CurrentScreenId() == "MainScreen"; ++tries) {
        if (BelongsToLesson(*UIManager::OpenedWindows().back())) {
            return;
        }
        if (tries == patience) {
            Report("Nothing leads out");
            return;
        }
        Await("a screen that can be touched", [] { return !FullScreenBlocker::IsActive(); });
        if (tries % 2 == 0) {
            way.emplace_back("<back>");
            UIManager::HandleBackButton();
        } else {
            Touch(random, UIManager::OpenedWindows().back());
        }
        for (int frame = 0; frame < 20; ++frame) {
            Frame();
        }
    }
}

/// One page of `view`'s album, where he stays, or comes back to.
class Visit
{
public:
    explicit Visit(const Tools::Options& page) : _page(page) {}

    /// Before each touch. False when nobody is logged in any more.
    bool Return()
    {
        constexpr int longestAway = 40;
        if (!_page.IsGiven("screen") || (_isBegun && IsThere())) {
            _away = 0;
            return true;
        }
        bool isElsewhere = UIScreen::CurrentScreenId() != "MainScreen" || UIManager::IsAnyWindowOpened();
        if (_isBegun && isElsewhere && ++_away < longestAway) {
            return true;
        }
        _isBegun = true;
        _away = 0;
        if (UIScreen::CurrentScreenId() != "MainScreen" && !GoHome()) {
            return false;
        }
        Open();
        std::vector<UIWindow*> opened = UIManager::OpenedWindows();
        _window = opened.empty() ? "" : opened.front()->Name();
        return true;
    }

private:
    bool IsThere() const
    {
        return UIScreen::CurrentScreenId() == "MainScreen" &&
               (_window.empty() ? !UIManager::IsAnyWindowOpened() : UIManager::IsWindowOpened(_window));
    }

    /// As `view` does it. Where something is missing by now, he stands before it.
    void Open()
    {
        way.push_back("<" + _page.Text("screen") + ">");
        Pass(TimeUtility::DayLength); // there is always something new
        UIManager::CloseAllWindows();
        try {
            if (const std::string& message = _page.Text("message"); !message.empty()) {
                IBackend::MessagesReceived_E.Invoke({*Json::Parse(message).AsDictionary()}, false);
            }
            Tools::ShowScreen(_page.Text("screen"));
            Tools::Arrive();
            Tools::Touch(_page.Text("touch"));
        } catch (const std::exception& error) {
            if (_page.IsSet("follow")) {
                std::printf("%s\n", error.what());
            }
        }
    }

    const Tools::Options& _page;
    std::string _window;
    bool _isBegun = false;
    int _away = 0;
};

/// From the icon until he leaves the game, or has touched enough: of all that there is, or of one page of the album.
void PlayEvening(const std::filesystem::path& folder, UniformRandom& random, int& touches, const Tools::Options& page)
{
    bool isFollowed = page.IsSet("follow");
    Folders::SetData(folder);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock(now);
    LocalizationManager::Init();
    ServerSettings world{.Folder = folder / "server", .IsDevelopment = true};
    world.AccountRules.TrustsServices = true;
    world.Clock = [] { return now; };
    auto line = std::make_shared<Tools::Line>(std::make_shared<LocalConnection>(std::move(world)));
    CloudClient::Current().SetBuiltInServer(line);
    AdsSystem::Start();
    GameServices::Start();
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    Subscription reports = EngineLog::Written_E().Add([&page](const LogEntry& entry) {
        bool isBadLine =
            page.IsSet("trouble") && (entry.message.starts_with("[Session] ConnectionFailed") ||
                                      entry.message.starts_with("[Session] FixtureSaveFailed")); // goes later
        if (entry.type != LogType::Info && !isBadLine) {
            Report(entry.message);
        }
    });
    // Nobody swipes: his own arm does, but in lessons, which wait for what only a person can do.
    Subscription playing = Judge::MatchStarted.Add([](const MatchStartEventArgs& args) {
        if (!IsLesson(args.Matchtype())) {
            args.BottomCharacter->SetCommander(CommanderTypes::PluginAI);
        }
    });

    LoginProfiles::SetIsAutoLoginOn(true); // who logged out the evening before would have to choose an account
    SessionController::Create().LoadGame();
    Tour tour;
    RoutineHandle arriving = RoutineRunner::StartRoutine(tour.Arrive());
    constexpr int lessonsAndMatch = 60'000;
    auto hasArrived = [&] {
        if (page.IsSet("trouble")) { // already on his way
            using Tools::Connection;
            constexpr Connection ways[] = {Connection::Slow, Connection::Lost, Connection::Deaf, Connection::Good};
            constexpr int calm = 400;
            auto next = static_cast<size_t>(random.Range(0, calm));
            line->State = next < std::size(ways) ? ways[next] : line->State;
        }
        return !arriving.IsRunning();
    };
    if (Await("the club", hasArrived, lessonsAndMatch)) {
        line->State = Tools::Connection::Good; // until he begins
        Ask({"Debug_SetPlayerLevel", {{"level", 7}}});
        Ask({"Dev_SetSkillsLevel", {{"level", 6}}});
        Ask({"Dev_SetCoins", {{"count", 5000}}});
        Tools::Guest::Prepare(page.Text("prepare"));
        Task<> restoring = Grid::PLC()->Restore();
        Await("the server's profile", [&] { return restoring.IsCompleted(); });

        constexpr int untilCompared = 100;
        Visit visit(page);
        while (touches > 0 && !Loop::IsQuitting() && visit.Return()) {
            bool isPlaying = Grid::JDG() && Grid::JDG()->IsMatchPlaying();
            for (int frames = random.Range(1, isPlaying ? 1000 : 30); frames > 0; --frames) {
                Frame();
            }
            line->State = random.Range(0, 4) == 0 ? Tools::Connection::Good : line->State;
            if (page.IsSet("trouble") && random.Range(0, 30) == 0) {
                Happen(random, *line);
            }
            if (!Await("a screen that can be touched", [] { return !FullScreenBlocker::IsActive(); })) {
                FullScreenBlocker::DisposeAll();
            }
            buttonCheck.CheckKeys();
            PlayerCurrency purse = Grid::SEC()->IsGameLoaded() ? Grid::PLC()->PlayerData()->Currency : PlayerCurrency();
            Touch(random);
            CheckPayment(purse);
            for (const UIWindow* window : UIManager::OpenedWindows()) {
                if (seen.insert(window->Name()).second && isFollowed) {
                    std::printf("%s\n", window->Name().c_str());
                }
            }
            if (--touches % untilCompared == 0 && !isPlaying) {
                line->State = Tools::Connection::Good;
                CompareWallets();
                Pass(random.Range(0, 12) * TimeUtility::HourLength);
            }
        }
        if (!Loop::IsQuitting() && UIScreen::CurrentScreenId() == "MainScreen") {
            CheckWayBack(random);
        }
    } else {
        Report("The way to the club ended at: " + tour.Station());
    }
    reports.End();
    GameServices::Stop();
    ProcessStateBase::ResetAll();
}

/// Begins where somebody has lived, or in a new world.
std::filesystem::path MakeFolder(const std::filesystem::path& life)
{
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("tennis-clicks-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    if (life.empty()) {
        std::filesystem::create_directories(folder);
    } else {
        std::filesystem::copy(life, folder, std::filesystem::copy_options::recursive);
        std::ifstream(folder / "clock") >> now;
    }
    Folders::SetData(folder);
    return folder;
}

void TouchAll(const Tools::Options& page, int seed)
{
    std::filesystem::path folder = MakeFolder(page.Text("life"));
    UniformRandom random(static_cast<uint64_t>(seed));
    int before = faults;
    int touches = page.Number("count");
    int evenings = 0;
    for (; touches > 0; ++evenings) {
        PlayEvening(folder, random, touches, page);
    }
    std::filesystem::remove_all(folder);
    std::printf("%d touches in %d evenings, %zu windows seen, %d faults\n", page.Number("count"), evenings, seen.size(),
                faults - before);
    std::fflush(stdout);
}

void TouchAlbum(const Tools::Options& options)
{
    std::string prepared;
    for (const Tools::AlbumPage& page : Tools::ReadAlbum(options.Text("album"))) {
        Tools::Options own = options.With(page.Options);
        // Each has a world of its own, in which all has happened that came before it.
        if (own.IsGiven("prepare")) {
            prepared += (prepared.empty() ? "" : ";") + own.Text("prepare");
        }
        if (options.IsWanted(page.Name)) {
            way.clear();
            std::printf("%s: ", page.Name.c_str());
            std::fflush(stdout);
            TouchAll(own.With({"--prepare", prepared}), options.Number("seed"));
        }
    }
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words,
        "clicks [--count N] [--seed N] [--follow] [--trouble] [--life FOLDER] [--screen NAME [--touch BUTTONS] "
        "[--prepare REQUESTS] [--message JSON] | --album FILE [NAME …]]",
        {{"count", "5000"},
         {"seed", "1"},
         {"follow", "no"},
         {"trouble", "no"},
         {"life", ""},
         {"screen", ""},
         {"touch", ""},
         {"prepare", ""},
         {"message", ""},
         {"connection", ""},
         {"then", ""},
         {"album", ""}});
    EngineLog::SetPrintedFrom(LogType::Exception);
    options.IsGiven("album") ? TouchAlbum(options) : TouchAll(options, options.Number("seed"));
    if (options.IsSet("follow")) {
        for (const auto& [payment, times] : counted) {
            std::printf("%4d times %s\n", times, payment.c_str());
        }
    }
    return faults ? EXIT_FAILURE : EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
