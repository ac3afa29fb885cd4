// Lets the game play by itself, and draws each shot that its cameras choose between two points as a film strip:
//
//     camerashots FOLDER [--seed S] [--matches N] [--stadium Summer] [--size 270x480] [WORD…]
//
// With words only shots whose name holds one of them: camerashots /tmp/shots --matches 3 InstantReplay

#include "engine/graphics/Screen.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "game/replay/CameraAnimationController.h"
#include "game/session/PracticeMatch.h"
#include "tools/FilmStrip.h"
#include "tools/OffScreen.h"

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

void Run(const Tools::Options& options, const std::string& folder)
{
    constexpr double whileNothingIsFilmed = 0.1;
    constexpr double frame = 1.0 / 30.0;
    constexpr int framesPerPicture = 12;
    constexpr int aMoment = 24; // a shot is also what it leaves behind
    Tools::OpenOffScreen(options);
    PracticeMatch::Enter(options.Text("stadium"));

    int matchesLeft = options.Number("matches", 1);
    std::string shot;
    int number = 0;
    Subscription starts =
        CameraAnimationController::CameraAnimationStart_E.Add([&](const CameraAnimationEventArgs& args) {
            std::string name = EnumName(args.CameraMotionSequence.AnimationType);
            shot = options.IsWanted(name) ? name : std::string();
        });
    Subscription ends = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) { --matchesLeft; });
    PracticeMatch::Play(options.Number("seed"), PracticeMatch::Demonstration());
    while (matchesLeft > 0) {
        if (shot.empty()) {
            Loop::Frame(whileNothingIsFilmed);
            continue;
        }
        std::string file = std::to_string(++number) + "-" + std::exchange(shot, {}) + ".png";
        Tools::FilmStrip strip;
        const CameraAnimationController& cameras = *CameraAnimationController::Current();
        int since = 0;
        for (int i = 0; since < aMoment && shot.empty(); ++i) {
            Loop::Frame(frame);
            since = cameras.IsCameraCloseUpInProgress() ? 0 : since + 1;
            if (i % framesPerPicture == 0) {
                strip.Take();
            }
        }
        strip.Save(folder + "/" + file);
        std::puts(file.c_str());
    }
    ProcessStateBase::ResetAll();
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words,
                           "camerashots FOLDER [--seed S] [--matches N] [--stadium NAME] [--size WxH] [WORD…]",
                           {{"seed", "1"}, {"matches", "1"}, {"stadium", "Summer"}, {"size", "270x480"}});
    std::string folder = options.TakeWord();
    std::filesystem::create_directories(folder);
    EngineLog::SetPrintedFrom(LogType::Warning);
    Run(options, folder);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
}
