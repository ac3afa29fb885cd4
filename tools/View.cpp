// Draws a scene into a picture, without a display:
//     view --scene stadiums/Summer --picture court.png --size 540x960 --from 0,7,-24 --to 0,0,2 --angle 40
// or a screen, window or part of one, over a scene or over nothing:
//     view --screen windows/LeagueUI --picture league.png --size 960x540 --language de --scene clubs/OldTownClub
// after buttons on it were touched, by their names:
//     view --screen windows/LeagueUI --touch TournamentsTab,Tournament
// What a match shows is in the pictures of `tennis --tour`.

#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "server/LocalConnection.h"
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

Vector3 ReadPoint(const std::string& text)
{
    Vector3 point;
    if (std::sscanf(text.c_str(), "%f,%f,%f", &point.x, &point.y, &point.z) != 3) {
        throw std::runtime_error("A point is three numbers, such as 0,7,-24; this is none: " + text);
    }
    return point;
}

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
    Guest()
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
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(world)));
        GameServices::Start();
        SessionController::Create();
        Task<ProfileInfo> entering = GameServices::LogIn();
        while (!entering.IsCompleted()) {
            Loop::Frame(1.0 / 30.0);
            usleep(1000);
        }
        entering.Result(); // throws what went wrong
        Grid::PLC()->Apply(Play);
        MeetOpponents();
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
    static void Play(PlayerData& player)
    {
        player.Name = "Lena Vogel";
        player.Level = 7;
        player.EloRating = 1284;
        player.Currency.GoldCoins = 12'450;
        player.Currency.PremiumCoins = 85;
        if (player.CurrentLeague) {
            for (int day = 0; auto& fixture : player.CurrentLeague->Fixtures) {
                if (++day > 4) {
                    break;
                }
                fixture->status = FixtureState::Played;
                fixture->Stats.BottomPlayer.Points = fixture->score_0 = day == 2 ? 5 : 7;
                fixture->Stats.TopPlayer.Points = fixture->score_1 = day == 2 ? 7 : day;
            }
        }
    }

    /// Of the matches that he has played: people of his league.
    static void MeetOpponents()
    {
        const PlayerData& player = *Grid::PLC()->PlayerData();
        auto asked = Grid::PLC()->Ask<std::vector<LeaderboardRecord>>(
            RequestMessage("Get150HourlyLeaderboardPlayers", {{"Level", player.LeagueLevel}}));
        while (!asked.IsCompleted()) {
            Loop::Frame(1.0 / 30.0);
        }
        auto person = asked.Result().Data.begin();
        for (const auto& fixture : player.CurrentLeague->Fixtures) {
            if (fixture->IsPlayed()) {
                fixture->TopPlayer = std::make_shared<PlayerData>();
                fixture->TopPlayer->Name = person->Name;
                fixture->TopPlayer->EloRating = person++->EloRating;
            }
        }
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
    if (name.starts_with("windows/")) {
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

/// "Tab,Row": one after the other.
void Touch(const std::string& names)
{
    std::stringstream list(names);
    for (std::string name; std::getline(list, name, ',');) {
        SceneObject* element = SceneObject::Find(name);
        auto* button = element ? element->Get<Button>() : nullptr;
        if (!button) {
            throw std::runtime_error("There is no button " + name + " to touch");
        }
        button->Click();
        DrawFrames(40);
    }
}

void Run(const Tools::Options& options)
{
    int width = 0;
    int height = 0;
    if (std::sscanf(options.Text("size").c_str(), "%dx%d", &width, &height) != 2 || width <= 0 || height <= 0) {
        throw std::runtime_error("--size is width x height, such as 540x960");
    }
    Graphics::OpenOffScreen(width, height);
    const std::string& screen = options.Text("screen");
    std::optional<Guest> guest;
    if (!screen.empty()) {
        guest.emplace();
        LocalizationManager::Init();
        LocalizationManager::SetCurrentLanguage(ReadLanguage(options.Text("language")));
    }
    std::string scene = options.Text("scene").empty() && screen.empty() ? "stadiums/Summer" : options.Text("scene");
    if (!scene.empty()) {
        SceneDocument::Create("scenes/" + scene + ".json");
    }
    if (!screen.empty()) {
        ShowScreen(screen);
        DrawFrames(20); // it arrives
        Touch(options.Text("touch"));
    }

    RenderSettings::Current().multisampling = options.Number("samples");
    RenderSettings::Current().smoothsEdges = options.Number("samples") == 0;

    SceneObject& eye = SceneObject::Create("View");
    eye.SetTag("MainCamera");
    eye.Transform().SetPosition(ReadPoint(options.Text("from")));
    eye.Transform().LookAt(ReadPoint(options.Text("to")));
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
         "view [--scene NAME] [--screen NAME] [--touch BUTTONS] [--language CODE] [--picture FILE] [--size 540x960] [--from X,Y,Z] [--to X,Y,Z] [--angle DEGREES] "
         "[--samples N] [--frames N]",
         {{"scene", ""},
          {"screen", ""},
          {"touch", ""},
          {"language", "EN"},
          {"picture", "view.png"},
          {"size", "540x960"},
          {"from", "0,7,-24"},
          {"to", "0,0,2"},
          {"angle", "40"},
          {"frames", "0"},
          {"samples", "0"}}});
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
