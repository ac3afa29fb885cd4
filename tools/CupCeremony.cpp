// Hands over a cup, or a plate, and draws the ceremony as a film strip:
//
//     cupceremony FILE.png [--tournament paris] [--place 1] [--stadium Summer] [--size 270x480] [--seed S]
//                 [--every SECONDS] [--sound FILE.wav]

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/ceremony/WinCupScenarioController.h"
#include "game/session/PracticeMatch.h"
#include "tools/FilmStrip.h"
#include "tools/OffScreen.h"
#include "tools/SoundTrack.h"

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

void Run(const Tools::Options& options, const std::string& file)
{
    constexpr double frame = 1.0 / 30.0;
    Tools::OpenOffScreen(options);
    std::optional<Tools::SoundTrack> sound;
    if (options.IsGiven("sound")) {
        sound.emplace(options.Text("sound"));
    }
    PracticeMatch::Enter(options.Text("stadium"));
    PracticeMatch::Play(options.Number("seed"), PracticeMatch::Demonstration());

    auto tournament = std::make_shared<TournamentScheduleRecord>();
    tournament->Tournament = GameData::Instance().FindTournament(options.Text("tournament"));
    if (!tournament->Tournament) {
        throw std::runtime_error("There is no tournament " + options.Text("tournament"));
    }
    Subscription dressing =
        Judge::MatchStarting.Add([&](const MatchStartingEventArgs& args) { args.Match->Tournament = tournament; });
    while (!Grid::JDG()->IsMatchPlaying()) {
        Loop::Frame(frame);
    }
    Grid::ENV()->EnterPreMatchState(*Grid::JDG()->CurrentOrPreviousMatch()); // the court is dressed for it

    IMatchSession::SetCurrent(std::make_shared<IMatchSession>()); // nobody starts the next match
    RoutineHandle ceremony;
    Subscription end = Judge::MatchEnded.Add([&](const MatchEndEventArgs& args) {
        ceremony = RoutineRunner::StartRoutine(WinCupScenarioController::ShowWinCupScenarioCoroutine(args));
    });
    bool isWinner = options.Number("place") == 1;
    Grid::JDG()->InterruptAndEndMatchWithScore(isWinner ? 7 : 3, isWinner ? 3 : 7, true);
    Tools::FilmStrip strip;
    int every = std::max(1, static_cast<int>(std::stof(options.Text("every")) * 30.0f));
    for (int i = 1; ceremony.IsRunning() || i < 30; ++i) {
        Loop::Frame(frame);
        if (i % every == 0) {
            strip.Take();
        }
    }
    auto [width, height] = options.Size();
    strip.Save(file, height > width ? 10 : 4);
    ProcessStateBase::ResetAll();
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words,
        "cupceremony FILE.png [--tournament ID] [--place 1] [--stadium NAME] [--size WxH] [--seed S] [--every SECONDS] "
        "[--sound FILE.wav]",
        {{"tournament", "paris"},
         {"place", "1"},
         {"stadium", "Summer"},
         {"size", "270x480"},
         {"seed", "1"},
         {"every", "1"},
         {"sound", ""}});
    std::string file = options.TakeWord();
    EngineLog::SetPrintedFrom(LogType::Warning);
    Run(options, file);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
}
