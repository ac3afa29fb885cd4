/*
 * Collects the frames of a match on which the agent failed and sends them as reports.
 * OnMatchStarted sets the match and empties the list, OnAgentError adds to it, and OnMatchEnded
 * takes everything out. The first error goes out at once; the closing report repeats it together
 * with the later ones.
 */
#include "game/ai/AgentCrashDiagnostics.h"

#include "engine/data/Digest.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/data/Json.h"
#include "engine/runtime/ProcessState.h"
#include "game/ai/PluginAgentBase.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/MatchInfo.h"
#include "game/replay/format/GameFrame.h"

namespace Orvanne::Kestrune {

namespace {

struct Error
{
    std::string Message;
    std::string Frame;
    std::string RawBytes;
};

struct MatchErrors
{
    /// None between matches.
    std::shared_ptr<const MatchInfo> Match;
    std::vector<Error> Errors;
};

MatchErrors& Current()
{
    static ProcessState<MatchErrors> errors;
    return *errors;
}

std::string DescribeMatch(const MatchInfo* match)
{
    // Errors can arrive without a match; the report then says "none" and leaves the opponent
    // blank.
    return Format("Match type: {0}\nOpponent: {1}\n\n", match ? EnumName(match->Type) : "none",
                  match && match->OpponentData ? match->OpponentData->ID : std::string());
}

} // namespace

void AgentCrashDiagnostics::OnMatchStarted(std::shared_ptr<const MatchInfo> match)
{
    // Replaces the whole state, so errors of a match that never ended do not leak into the next.
    Current() = {std::move(match), {}};
}

void AgentCrashDiagnostics::OnAgentError(const GameFrame& frame, ByteView rawBytes)
{
    std::vector<Error>& errors = Current().Errors;
    // Everything is turned into text now, because the closing report is written long after this
    // frame and the viewed bytes may be gone.
    errors.push_back({PluginAgentBase::LastError(), frame.ToJson().Write(), Base64(rawBytes)});
    if (errors.size() == 1) {
        const Error& error = errors.front();
        Grid::BugReporter().SendAutoReport(
            "Agent action failed with error",
            DescribeMatch(Current().Match.get()) +
                Format("Frame:\n{0}\n\nRaw bytes (Base64)\n{1}\n\n{2}", error.Frame, error.RawBytes, error.Message));
    }
}

void AgentCrashDiagnostics::OnMatchEnded()
{
    // The state is emptied before sending, so a second call finds no errors and reports nothing.
    MatchErrors ended = std::exchange(Current(), {});
    // A single error has been reported in full already.
    if (ended.Errors.size() > 1) {
        std::string text = DescribeMatch(ended.Match.get());
        for (size_t i = 0; i < ended.Errors.size(); ++i) {
            const Error& error = ended.Errors[i];
            text += Format("Error {0}:\n{1}\nFrame:\n{2}\nRaw:\n{3}\n\n", i + 1, error.Message, error.Frame,
                           error.RawBytes);
        }
        Grid::BugReporter().SendAutoReport("Multiple agent errors", text);
    }
}

} // namespace Orvanne::Kestrune
