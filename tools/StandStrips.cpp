// Lets the game play by itself, and draws what umpires and stands do around calls and points as film strips:
//
//     standstrips FOLDER [--seconds N] [--seed S] [--stadium Summer] [--size 480x270] [--camera ActionCamera]
//                        [--from X,Y,Z --to X,Y,Z --angle A] [WORD…]
//
// With words only what holds one of them: umpires' signs (TopLeft-StayToBallOutsideRight …), Applause0 to Applause4.

#include "engine/data/EnumNames.h"
#include "engine/graphics/Camera.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/match/rules/Judge.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/session/PracticeMatch.h"
#include "tools/FilmStrip.h"
#include "tools/OffScreen.h"

#include <deque>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

void Run(const Tools::Options& options, const std::string& folder)
{
    constexpr double frame = 1.0 / 30.0;
    constexpr int framesPerPicture = 8;
    constexpr size_t before = 1;
    constexpr int pictures = 8;
    Tools::OpenOffScreen(options);
    PracticeMatch::Enter(options.Text("stadium"));
    PracticeMatch::Play(options.Number("seed"), PracticeMatch::Demonstration());

    if (!options.Text("from").empty()) {
        // Over what the match shows.
        SceneObject& eye = SceneObject::Create("View");
        eye.KeepAcrossScenes();
        eye.Transform().SetPosition(options.Point("from"));
        eye.Transform().LookAt(options.Point("to"));
        auto& camera = eye.Add<Camera>();
        camera.SetFieldOfView(std::stof(options.Text("angle")));
        camera.SetDepth(10.0f);
    }

    Subscription choosing = Judge::MatchStarted.Add([&](const MatchStartEventArgs&) {
        if (!options.Text("camera").empty()) {
            SceneObject::FindFirst<CameraController>()->SetCamera(
                EnumFromName<CameraTypes>(options.Text("camera")).value(), CameraUsingType::Match);
        }
    });

    std::string wanted;
    auto note = [&](const std::string& name) {
        if (wanted.empty() && options.IsWanted(name)) {
            wanted = name;
        }
    };
    Subscription signs = Judge::LineUmpireStateChangeForRecord.Add([&](const LineUmpireEventFrame& event) {
        if (event.UmpireState > UmpireStates::ToStay) {
            note(EnumName(event.UmpirePosition) + "-" + EnumName(event.UmpireState));
        }
    });
    Subscription crowd = CrowdController::StateChanged.Add([&](const CrowdEventFrame& event) {
        if (event.State == CrowdStates::Applause) {
            note("Applause" + std::to_string(event.Level));
        }
    });

    std::deque<Picture> last;
    std::optional<Tools::FilmStrip> strip;
    int number = 0;
    for (int i = 0; i < options.Number("seconds") * 30; ++i) {
        Loop::Frame(frame);
        if (i % framesPerPicture != 0) {
            continue;
        }
        if (!strip && !wanted.empty()) {
            strip.emplace();
            for (const Picture& picture : last) {
                strip->Add(picture);
            }
        }
        if (!strip) {
            last.push_back(Graphics::Screenshot());
            if (last.size() > before) {
                last.pop_front();
            }
            continue;
        }
        strip->Take();
        if (strip->Count() == pictures) {
            std::string file = std::to_string(++number) + "-" + std::exchange(wanted, {}) + ".png";
            strip->Save(folder + "/" + file, 4);
            strip.reset();
            std::puts(file.c_str());
        }
    }
    ProcessStateBase::ResetAll();
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words,
                           "standstrips FOLDER [--seconds N] [--seed S] [--stadium NAME] [--size WxH] [--from X,Y,Z] "
                           "[--to X,Y,Z] [--angle A] [--camera TYPE] [WORD…]",
                           {{"seed", "1"},
                            {"seconds", "60"},
                            {"stadium", "Summer"},
                            {"size", "480x270"},
                            {"from", ""},
                            {"to", "0,1,19"},
                            {"angle", "40"},
                            {"camera", ""}});
    std::string folder = options.TakeWord();
    std::filesystem::create_directories(folder);
    EngineLog::SetPrintedFrom(LogType::Warning);
    Run(options, folder);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
}
