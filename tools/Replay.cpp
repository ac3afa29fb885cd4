// Opens the recording of a match:
//
//     replay FILE                       who played, and what happened in each point
//     replay FILE --follow              plays a full recording again and tells it stroke by stroke
//     replay FILE --picture shot.png    draws it as it was seen, [--at SECONDS] after its start, in the arena where it
//                                       was; [--frames N] pictures, [--every SECONDS] apart, beside each other
//
// A full recording is played again: the program fails when the match doesn't come out as it was.

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/PlayerTemplate.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/ScriptedMatches.h"
#include "tools/FilmStrip.h"
#include "tools/Options.h"
#include "tools/simulation/RallyFollower.h"

#include <cstdio>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

using Kestrune::Record;

constexpr const char* Usage =
    "replay FILE [--follow] [--picture FILE.png [--at SECONDS] [--frames N] [--every SECONDS] [--size WxH]]";

void Tell(const Record& record, size_t size)
{
    constexpr float step = 0.02f;
    std::printf("%s against %s, %s, %s\n%s, %.0f s in %d steps, %zu KB packed\n", record.BottomPlayer.Name.c_str(),
                record.TopPlayer.Name.c_str(), EnumName(record.MatchType).c_str(), record.Date.c_str(),
                EnumName(record.FormatMode).c_str(), record.Duration, record.TotalFrameCount(), size / 1024);
    for (const JudgeTennisAction& serve : record.JudgeTennisActions) {
        const JudgeFrameFullScore& before = serve.BeforeNewServeJudgeState;
        std::printf("%8.2f  %s serves%s at %s", static_cast<float>(serve.FrameNumber) * step,
                    IsTop(before.ServeSide) ? "Top" : "Bottom", before.IsSecondServeNow ? " again" : "",
                    before.Score.ToString().c_str());
        if (serve.ServeFinalGoalFrame > 0) {
            std::printf(", over at %.2f: %s", static_cast<float>(serve.ServeFinalGoalFrame) * step,
                        serve.ServeFinalScore.ToString().c_str());
        }
        std::printf("  %s\n", serve.Category == ServeCategory::Common ? "" : EnumName(serve.Category).c_str());
    }
}

/// True when it came out as it was.
bool PlayAgain(std::shared_ptr<Record> record, bool isTold)
{
    std::optional<RallyFollower> follower;
    if (isTold) {
        follower.emplace();
    }
    ScriptedMatches matches;
    matches.Replay(std::move(record));
    const RecordErrorController& errors = Grid::GMR()->RecordErrorController;
    if (errors.FirstDifferentFrame()) {
        std::printf("It differs from step %d on:\n%s\n", *errors.FirstDifferentFrame(),
                    errors.FirstDiff().ToString().c_str());
        return false;
    }
    std::puts("Played again, it is the same in every step.");
    return true;
}

/// Simulated players have skills, but no clothes.
void Dress(CharacterParams& look, const std::string& like)
{
    if (!look.Top) {
        GameData& data = GameData::Instance();
        data.FindPlayerTemplate(like)->CreatePlayer(like, like, data)->PlayerCharacterParams.CopyTo(look);
    }
}

void Draw(std::shared_ptr<Record> record, const Tools::Options& options)
{
    auto [width, height] = options.Size();
    Graphics::OpenOffScreen(width, height);
    SceneDocument::Create("scenes/" + record->Arena->Scene + ".json");
    SceneDocument::Create("scenes/Cameras.json");
    MatchWorld::Create();
    record->PlayFullRecording = true;
    Dress(record->BottomPlayer.Look, "easyOpponent");
    Dress(record->TopPlayer.Look, "normalOpponent");
    ReplayMatch::Start(record);
    constexpr double frame = 1.0 / 50.0;
    auto advance = [](double seconds) {
        for (double time = 0.0; time < seconds; time += frame) {
            Loop::Frame(frame);
        }
    };
    if (record->FormatMode != RecordFormatMode::Full) {
        Grid::GMR()->SetPlaybackFrame(RecordUtils::TimeToFrameCount(std::stof(options.Text("at"))));
    } else {
        advance(std::stod(options.Text("at")));
    }
    Tools::FilmStrip strip;
    while (strip.Count() < options.Number("frames", 1, 100)) {
        advance(std::stod(options.Text("every")));
        strip.Take();
    }
    strip.Save(options.Text("picture"));
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words, Usage,
        {{"follow", "no"}, {"picture", ""}, {"at", "0"}, {"frames", "1"}, {"every", "0.2"}, {"size", "360x640"}});
    std::string file = options.TakeWord();
    EngineLog::SetPrintedFrom(LogType::Warning);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    std::shared_ptr<Kestrune::Record> record = Kestrune::Record::ReadFromFile(file);
    bool isSame = true;
    if (!options.Text("picture").empty()) {
        Draw(record, options);
    } else {
        Tell(*record, std::filesystem::file_size(file));
        if (record->FormatMode == RecordFormatMode::Full) {
            isSame = PlayAgain(record, options.IsSet("follow"));
        }
    }
    ProcessStateBase::ResetAll();
    return isSame ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
}
