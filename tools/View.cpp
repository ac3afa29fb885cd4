// Draws a scene into a picture, without a display:
//     view --scene stadiums/Summer --picture court.png --size 540x960 --from 0,7,-24 --to 0,0,2 --angle 40
// or a screen, window or part of one, over a scene or over nothing:
//     view --screen windows/LeagueUI --picture league.png --size 960x540 --language de --scene clubs/OldTownClub
// after buttons on it were touched, by their names or texts:
//     view --screen windows/LeagueUI --touch "TournamentsTab,TBEV Stuttgart"
//     view --screen windows/FriendsWindow --touch "Input=Ann,Go"
//     view --screen windows/PlayerUI --gamepad Down,Down,A
// or what waits for the player when he comes into his club, such as the end of his league:
//     view --screen news --matches 9
//     view --screen news --message '{"Type": "Text", "Text": "Hello"}'
// What a match shows is in the pictures of `tennis --tour`.

#include "engine/data/EnumNames.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Gamepad.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FocusRing.h"
#include "game/ui/meta/IdleOffer.h"
#include "server/LocalConnection.h"
#include "services/LocalStore.h"
#include "services/cloud/CloudClient.h"
#include "tools/Options.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <sstream>
#include <strings.h>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

void DrawFrames(int count)
{
    for (int i = 0; i < count; ++i) {
        Loop::Frame(1.0 / 30.0);
    }
    Graphics::Screenshot(); // waits for the device
}

/// The best of several runs: others work on the machine too. A software device draws on all cores, so the processor
/// time says more than the clock.
void Measure(int frames)
{
    double clock = 1e9;
    double work = 1e9;
    for (int done = 0; done < frames; done += 10) {
        auto start = std::chrono::steady_clock::now();
        std::clock_t processor = std::clock();
        DrawFrames(10);
        clock = std::min(
            clock, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / 10);
        work = std::min(work, 100.0 * static_cast<double>(std::clock() - processor) / CLOCKS_PER_SEC);
    }
    std::printf("%.1f ms a frame, %.1f ms of all cores together, on %s\n", clock, work, Graphics::DeviceName().c_str());
}

/// Screens tell about somebody's game: that of a player in the middle of a league, in a world that is gone afterwards. The
/// player of this machine keeps his own.
class Guest
{
public:
    /// `matches`: of his league, that he has played.
    explicit Guest(int matches)
    {
        // Before anything reads a setting. What takes long to make is shared.
        std::filesystem::path kept = Folders::Data() / "cache";
        std::filesystem::create_directories(kept);
        std::filesystem::create_directories(_folder);
        std::filesystem::create_directory_symlink(kept, _folder / "cache");
        Folders::SetData(_folder);
        MainThreadDispatcher::Initialize();
        Time::UseManualClock(1'781'353'200'000); // 13 June 2026, in the midst of the calendar
        ServerSettings world{.Folder = _folder / "server"};
        world.AccountRules.TrustsServices = true;
        world.IsPaid = [](const std::string&, const std::string&) { return true; };
        IStoreService::SetCurrent(std::make_shared<LocalStore>());
        world.IsDevelopment = true;
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(world)));
        GameServices::Start();
        SessionController::Create();
        Wait(GameServices::LogIn());
        BecomeSomebody();
        for (int match = 1; match <= matches; ++match) {
            match == 2 ? PlayLeagueMatch(5, 7) : PlayLeagueMatch(7, match % 6);
        }
    }
    ~Guest()
    {
        GameServices::Stop();
        SceneObject::DestroyAll();
        ProcessStateBase::ResetAll();
        std::error_code kept;
        std::filesystem::remove_all(_folder, kept);
    }

private:
    template <class T>
    static auto Wait(const Task<T>& task) -> decltype(task.Result())
    {
        while (!task.IsCompleted()) {
            Loop::Frame(1.0 / 30.0);
            usleep(500);
        }
        return task.Result(); // throws what went wrong
    }

    static void BecomeSomebody()
    {
        PlayerController& player = *Grid::PLC();
        Wait(player.Ask({"SetPlayerName", {{"Name", "Lena Vogel"}, {"Region", "DE"}, {"tutorial", true}}}));
        Wait(player.Ask({"Dev_SetLeagueLevel", {{"level", 4}}}));
        Wait(player.Ask({"Debug_SetEloRating", {{"rating", 1284}}}));
        Wait(player.Ask({"Debug_SetPlayerLevel", {{"level", 7}}}));
        Wait(player.Ask({"Dev_SetCoins", {{"count", 12'450}}}));
        Wait(player.Ask({"Dev_SetPremiumCoins", {{"count", 85}}}));
        Wait(player.Restore());
        Wait(Commands::ResetLeague());
    }

    static void PlayLeagueMatch(int own, int other)
    {
        const PlayerData& player = *Grid::PLC()->PlayerData();
        MatchEndEventArgs result;
        result.MatchInfo = std::make_shared<MatchInfo>();
        result.MatchInfo->Type = MatchTypes::League;
        result.MatchInfo->OpponentData = Wait(Commands::FindLeagueOpponent());
        result.Fixture = player.CurrentLeague->GetNextFixture(player.ID);
        Wait(Commands::StartMatch(result.MatchInfo, result.Fixture));
        constexpr int64_t duration = 120'000;
        Time::SetUtcMilliseconds(Time::UtcMilliseconds() + duration);
        result.Statistics = std::make_shared<MatchStatisticsData>();
        result.Statistics->BottomPlayer.Points = own;
        result.Statistics->TopPlayer.Points = other;
        result.Statistics->Duration = 60.0f;
        result.WinnerSide = own > other ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
        Wait(Commands::SaveMatch(result));
    }

    std::filesystem::path _folder = std::filesystem::temp_directory_path() / ("tennis-view-" + std::to_string(getpid()));
};

/// "de" or "DE".
Language ReadLanguage(std::string code)
{
    for (const LanguageInfo& info : AllLanguages()) {
        if (strcasecmp(code.c_str(), std::string(info.InternalCode).c_str()) == 0) {
            return info.Language;
        }
    }
    throw std::runtime_error("There are no texts in the language " + code);
}

/// Windows and screens as the game shows them, everything else as its document has it.
void ShowScreen(const std::string& name)
{
    std::string file = name.substr(name.find('/') + 1);
    if (name == "news") {
        UIManager::ShowScreen("MainScreen");
    } else if (name.starts_with("windows/")) {
        UIManager::OpenWindow(file);
    } else if (name.starts_with("screens/")) {
        UIManager::ShowScreen(file);
    } else {
        SceneObject& screen = SceneDocument::Create("ui/" + name + ".json");
        if (!screen.Get<Box>()) {
            screen.Add<Box>();
        }
        if (!screen.Get<Canvas>()) {
            screen.Add<Canvas>();
        }
    }
}

/// What was opened is there, with all that comes from the server and the pictures that are made for it.
void Arrive()
{
    for (int frame = 0; frame < 60 || (Grid::Backend().HasRunningRequest() && frame < 2000); ++frame) {
        if (UIScreen::CurrentScreenId() == "MainScreen" && !UIManager::IsAnyWindowOpened()) {
            IdleOffer::OfferNext();
        }
        Loop::Frame(1.0 / 30.0);
        usleep(5000);
    }
}

/// The button of that name, or on which the text stands.
Button* FindButton(const SceneObject& object, const std::string& name)
{
    if (!object.IsActiveInScene()) {
        return nullptr;
    }
    auto* label = object.Get<Label>();
    if (object.Name() == name || (label && label->Text() == name)) {
        for (const SceneObject* at = &object; at; at = at->Parent()) {
            if (auto* button = at->Get<Button>(); button && button->IsActiveAndEnabled()) {
                return button;
            }
        }
    }
    for (const auto& child : object.Children()) {
        if (Button* found = FindButton(*child, name)) {
            return found;
        }
    }
    return nullptr;
}

/// "Input=Ann"
void WriteInto(const std::string& field, const std::string& text)
{
    SceneObject* found = SceneObject::Find(field);
    auto* input = found ? found->Get<CustomInputField>() : nullptr;
    if (!input) {
        throw std::runtime_error("There is no field " + field + " to write into");
    }
    input->SetText(text);
}

/// "TournamentsTab,TBEV Stuttgart": one after the other.
void Touch(const std::string& names)
{
    std::stringstream list(names);
    for (std::string name; std::getline(list, name, ',');) {
        if (size_t equals = name.find('='); equals != name.npos) {
            WriteInto(name.substr(0, equals), name.substr(equals + 1));
            continue;
        }
        Button* button = nullptr;
        for (int second = 0; second < 8 && !button; ++second) { // some come late
            for (const auto& root : SceneObject::Roots()) {
                button = button ? button : FindButton(*root, name);
            }
            if (!button) {
                DrawFrames(30);
            }
        }
        if (!button) {
            throw std::runtime_error("There is no button " + name + " to touch");
        }
        button->Click();
        Arrive();
    }
}

/// "Down,Down,A": as if somebody used the screen with one.
void UseGamepad(const std::string& buttons)
{
    if (!buttons.empty()) {
        FocusRing::Begin();
    }
    std::stringstream list(buttons);
    for (std::string name; std::getline(list, name, ',');) {
        auto button = EnumFromName<Gamepad::Button>(name);
        if (!button) {
            throw std::runtime_error("A gamepad has no button " + name);
        }
        Gamepad::SetHeld(*button, true);
        Loop::Frame(1.0 / 30.0);
        Gamepad::SetHeld(*button, false);
        Arrive();
    }
}

void Run(const Tools::Options& options)
{
    auto [width, height] = options.Size();
    Graphics::OpenOffScreen(width, height);
    const std::string& screen = options.Text("screen");
    std::optional<Guest> guest;
    if (!screen.empty()) {
        guest.emplace(options.Number("matches"));
        LocalizationManager::Init();
        LocalizationManager::SetCurrentLanguage(ReadLanguage(options.Text("language")));
    }
    std::string scene = options.Text("scene").empty() && screen.empty() ? "stadiums/Summer" : options.Text("scene");
    if (!scene.empty()) {
        SceneDocument::Create("scenes/" + scene + ".json");
    }
    if (!screen.empty()) {
        if (const std::string& message = options.Text("message"); !message.empty()) {
            IBackend::MessagesReceived_E.Invoke({*Json::Parse(message).AsDictionary()}, false);
        }
        ShowScreen(screen);
        Arrive();
        Touch(options.Text("touch"));
        UseGamepad(options.Text("gamepad"));
    }

    auto quality = EnumFromName<QualityLevel>(options.Text("quality"));
    if (!quality) {
        throw std::runtime_error("--quality is Low, Medium or High");
    }
    GraphicsController::Show(*quality);
    GraphicsController::QualityLevelChanged.Invoke(*quality);

    SceneObject& eye = SceneObject::Create("View");
    eye.SetTag("MainCamera");
    eye.Transform().SetPosition(options.Point("from"));
    eye.Transform().LookAt(options.Point("to"));
    eye.Add<Camera>().SetFieldOfView(std::stof(options.Text("angle")));

    DrawFrames(3); // shaders and textures are made in the first ones
    if (int frames = options.Number("frames")) {
        Measure(frames);
    }
    Graphics::Screenshot().Save(options.Text("picture"));
}

} // namespace

int main(int count, char** words)
try {
    Run({count, words,
         "view [--scene NAME] [--screen NAME] [--touch BUTTONS] [--gamepad BUTTONS] [--matches N] [--language CODE] [--picture FILE] [--size 540x960] [--from X,Y,Z] [--to X,Y,Z] [--angle DEGREES] "
         "[--quality Low|Medium|High] [--frames N]",
         {{"scene", ""},
          {"screen", ""},
          {"touch", ""},
          {"gamepad", ""},
          {"matches", "4"},
          {"message", ""},
          {"language", "EN"},
          {"picture", "view.png"},
          {"size", "540x960"},
          {"from", "0,7,-24"},
          {"to", "0,0,2"},
          {"angle", "40"},
          {"frames", "0"},
          {"quality", "Medium"}}});
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
