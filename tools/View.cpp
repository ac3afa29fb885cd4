// Draws a scene into a picture, without a display:
//     view --scene stadiums/Summer --picture court.png --size 540x960 --from 0,7,-24 --to 0,0,2 --angle 40
// or a screen, window or part of one, over a scene or over nothing:
//     view --screen windows/LeagueUI --picture league.png --size 960x540 --language de --scene clubs/OldTownClub
// after buttons on it were touched, by their names or texts:
//     view --screen windows/LeagueUI --touch "TournamentsTab,TBEV Stuttgart"
//     view --screen windows/FriendsWindow --touch "Input=Ann,Go"
//     view --screen windows/PlayerUI --gamepad Down,Down,A
// or a sponsor's page, or a banner on the loading screen:
//     view --screen sponsors/krummbo --film 6x0.8
//     view --screen advert-banner
// or what waits for the player when he comes into his club, such as the end of his league:
//     view --screen news --matches 9
//     view --screen news --message '{"Type": "Text", "Text": "Hello"}'
// or what the coach suggests there, by its name in TutorialStepId:
//     view --screen AdaptiveJoinClanClub --scene home --touch Club
// for a player who has lived for some weeks, in a folder that `evenings` has kept:
//     evenings --live 14 --folder LIFE && view --life LIFE --screen windows/ShopWindow --scene home
// for one who has more than others, or whose line to the server is slow or cut:
//     view --screen windows/PlayerUI --prepare 'Debug_SetPlayerLevel {"level": 20}; Dev_SetCoins {"count": 0}'
//     view --screen windows/ClubWindow --connection Lost
// or gets so only before the last buttons are touched:
//     view --screen windows/ClubWindow --touch 'TopTab,Lucky Netcords' --connection Slow --then Join --film 6x2
// in the player's club with all its people, where windows look at them:
//     view --screen windows/PlayerUI --scene home
// as a film, so many pictures beside each other with so many seconds between them:
//     view --screen news --matches 9 --film 8x0.5
// or many in the same world, each a line of options and the last word its name; `--picture` is their folder then:
//     view --album tools/viewing/windows.txt --picture pictures --language de --size 960x540
// or on a phone whose camera and round corners cover 65 pixels of its short sides:
//     view --screen windows/ShopWindow --size 540x1170 --hole 65
// What a match shows is in the pictures of `tennis --tour`.

#include "engine/data/EnumNames.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneDocument.h"
#include "game/localization/LocalizationManager.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/DiagnosticViews.h"
#include "tools/CoveredScreen.h"
#include "tools/FilmStrip.h"
#include "tools/Options.h"
#include "tools/viewing/Album.h"
#include "tools/viewing/Guest.h"
#include "tools/viewing/Screens.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <strings.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;
using Tools::DrawFrames;

namespace {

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

template <class T>
T Choice(const Tools::Options& options, const char* name)
{
    auto chosen = EnumFromName<T>(options.Text(name));
    if (!chosen) {
        throw std::runtime_error(std::string("--") + name + " can't be " + options.Text(name));
    }
    return *chosen;
}

void Save(const Tools::Options& options, const std::filesystem::path& picture)
{
    const std::string& film = options.Text("film");
    if (film.empty()) {
        DrawFrames(3); // shaders and textures are made in the first ones
        Graphics::Screenshot().Save(picture);
        return;
    }
    int count = 0;
    float seconds = 0.0f;
    if (std::sscanf(film.c_str(), "%dx%f", &count, &seconds) != 2) {
        throw std::runtime_error("--film is how many pictures and the seconds between them, such as 8x0.5");
    }
    Tools::FilmStrip strip;
    for (int i = 0; i < count; ++i) {
        DrawFrames(std::max(static_cast<int>(std::lround(seconds * 30.0f)), 1));
        strip.Take();
    }
    strip.Save(picture);
}

void DrawScreen(Tools::Guest& guest, const Tools::Options& options, const std::filesystem::path& picture)
{
    guest.Prepare(options.Text("prepare"));
    LocalizationManager::SetCurrentLanguage(ReadLanguage(options.Text("language")));
    auto connection = Choice<Tools::Connection>(options, "connection");
    auto change = [&guest](Tools::Connection now) {
        guest.SetConnection(now);
        Tools::AreAnswersComing = now != Tools::Connection::Slow;
        Tools::WaitingFrame = now == Tools::Connection::Lost ? 0.25 : 1.0 / 30.0;
    };
    change(options.IsGiven("then") ? Tools::Connection::Good : connection);
    if (const std::string& message = options.Text("message"); !message.empty()) {
        while (!NotificationManager::Waiting().empty()) { // nobody has answered what the last page showed
            NotificationManager::RemoveNotification(NotificationManager::Waiting().front());
        }
        IBackend::MessagesReceived_E.Invoke({*Json::Parse(message).AsDictionary()}, false);
    }
    Tools::ShowScreen(options.Text("screen"));
    if (options.Text("film").empty() || !options.Text("touch").empty()) {
        Tools::Arrive();
    }
    Tools::Touch(options.Text("touch"));
    change(connection);
    Tools::Touch(options.Text("then"));
    Tools::UseGamepad(options.Text("gamepad"));
    if (auto* frames = SceneObject::FindFirst<ViewFpsUI>()) {
        frames->Object().SetActive(false); // players don't see it
    }
    Save(options, picture);
    guest.SetConnection(Tools::Connection::Good);
}

void DrawAlbum(Tools::Guest& guest, const Tools::Options& options)
{
    std::filesystem::path folder = options.Text("picture");
    std::filesystem::create_directories(folder);
    int missed = 0;
    for (const Tools::AlbumPage& page : Tools::ReadAlbum(options.Text("album"))) {
        if (!options.IsWanted(page.Name)) {
            continue;
        }
        std::filesystem::path picture = folder / (page.Name + ".png");
        std::filesystem::remove(picture); // an old one would look as if all were well
        try {
            DrawScreen(guest, options.With(page.Options), picture);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", page.Name.c_str(), error.what());
            ++missed;
        }
        UIManager::CloseAllWindows();
        DrawFrames(10);
    }
    if (missed > 0) {
        throw std::runtime_error("Pages that could not be reached: " + std::to_string(missed));
    }
}

void Run(const Tools::Options& options)
{
    auto [width, height] = options.Size();
    Subscription hole = Tools::CoverCorners(options.Number("hole", 0, 1000));
    Graphics::OpenOffScreen(width, height);
    Input::SetDotsPerInch(160.0f); // 540x960 is a phone, 800x1280 a tablet
    const std::string& screen = options.Text("screen");
    const std::string& album = options.Text("album");
    bool isScreen = !screen.empty() || !album.empty();
    std::optional<Tools::Guest> guest;
    if (isScreen) {
        guest.emplace(options.Number("matches"), options.Text("life"));
        LocalizationManager::Init();
        IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    }
    std::string scene = options.Text("scene").empty() && !isScreen ? "stadiums/Summer" : options.Text("scene");
    if (scene == "home") {
        Tools::GoHome();
    } else if (!scene.empty()) {
        SceneDocument::Create("scenes/" + scene + ".json");
    }
    auto quality = Choice<QualityLevel>(options, "quality");
    GraphicsController::Show(quality);
    GraphicsController::QualityLevelChanged.Invoke(quality);

    if (scene != "home") { // there they have their own
        SceneObject& eye = SceneObject::Create("View");
        eye.SetTag("MainCamera");
        eye.Transform().SetPosition(options.Point("from"));
        eye.Transform().LookAt(options.Point("to"));
        eye.Add<Camera>().SetFieldOfView(std::stof(options.Text("angle")));
    }

    if (!album.empty()) {
        DrawAlbum(*guest, options);
    } else if (!screen.empty()) {
        DrawScreen(*guest, options, options.Text("picture"));
    } else {
        Save(options, options.Text("picture"));
    }
    if (int frames = options.Number("frames")) {
        Measure(frames);
    }
}

} // namespace

int main(int count, char** words)
try {
    Run({count,
         words,
         "view [--scene NAME] [--screen NAME] [--touch BUTTONS] [--gamepad BUTTONS] [--matches N] [--life FOLDER] "
         "[--prepare REQUESTS] "
         "[--message JSON] [--connection Good|Slow|Lost [--then BUTTONS]] [--language CODE] [--album FILE [NAME …]] "
         "[--picture FILE] "
         "[--film 8x0.5] [--size 540x960] [--hole PIXELS] [--from X,Y,Z] [--to X,Y,Z] [--angle DEGREES] "
         "[--quality Low|Medium|High] [--frames N]",
         {{"then", ""},         {"scene", ""},       {"screen", ""},          {"touch", ""},   {"gamepad", ""},
          {"matches", "4"},     {"life", ""},        {"prepare", ""},         {"message", ""}, {"connection", "Good"},
          {"language", "EN"},   {"album", ""},       {"picture", "view.png"}, {"film", ""},    {"size", "540x960"},
          {"hole", "0"},        {"from", "0,7,-24"}, {"to", "0,0,2"},         {"angle", "40"}, {"frames", "0"},
          {"quality", "Medium"}}});
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
