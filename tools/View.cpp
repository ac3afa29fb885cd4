// Draws a scene into a picture, without a display:
//     view --scene stadiums/Summer --picture court.png --size 540x960 --from 0,7,-24 --to 0,0,2 --angle 40
// or a screen, window or part of one, over a scene or over nothing:
//     view --screen windows/MessageBox --picture box.png --size 960x540 --language de --scene clubs/OldTownClub

#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Canvas.h"
#include "game/localization/LocalizationManager.h"
#include "tools/Options.h"

#include <chrono>
#include <cstdio>
#include <ctime>

using namespace Orvanne;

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

/// As its document has it: with the texts that stand there, or with those of a class that shows plausible ones.
void ShowScreen(const std::string& name, const std::string& language)
{
    Kestrune::LocalizationManager::Init();
    Kestrune::LocalizationManager::ShowIn(Kestrune::LocalizationManager::StringToLanguage(language));
    SceneObject& screen = SceneDocument::Create("ui/" + name + ".json");
    if (!screen.Get<Box>()) {
        screen.Add<Box>();
    }
    if (!screen.Get<Canvas>()) {
        screen.Add<Canvas>();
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
    std::string scene = options.Text("scene").empty() && screen.empty() ? "stadiums/Summer" : options.Text("scene");
    if (!scene.empty()) {
        SceneDocument::Create("scenes/" + scene + ".json");
    }
    if (!screen.empty()) {
        ShowScreen(screen, options.Text("language"));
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
         "view [--scene NAME] [--screen NAME] [--language CODE] [--picture FILE] [--size 540x960] [--from X,Y,Z] [--to X,Y,Z] [--angle DEGREES] "
         "[--samples N] [--frames N]",
         {{"scene", ""},
          {"screen", ""},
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
