#include "engine/input/TextInput.h"
#include "game/analytics/BackendLog.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchInfoSummary.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {
namespace {

/// What a report of this match should say: who plays, by which version, and how a log of it is found. Of a replay it is
/// what was so when it was recorded.
class SummaryPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const GameRecorder* recorder = Grid::GMR();
        const Record* replay = recorder && recorder->IsPlaying() ? recorder->PlayingRecord().get() : nullptr;
        std::string text =
            replay ? MatchInfoSummary::GetReplayData(replay->MatchInfoString, Grid::JDG()->LinkToRecording())
                   : MatchInfoSummary::GetData();
        rows.Button("Copy") ? TextInput::SetClipboard(text) : void();
        for (const auto& [name, session] : {std::pair("The log of this session", BackendLog::SessionID()),
                                            {"The log of the one before", BackendLog::SessionID_Old()}}) {
            if (!session.empty() && rows.Button(name)) {
                Browser::Current().Open(BackendLog::GetSessionLogUrl(session));
            }
        }
        rows.Lines(Markup(text));
    }
};

const DeveloperPanelType<SummaryPanel> summaryPanelType("Recordings", "Summary for reports");

} // namespace
} // namespace Orvanne::Kestrune
