/*
 * Works out what a match doesn't store directly: the opponent's name, a fallback arena, the rules
 * with their first server, and a text for bug reports. It leans on the current session, the judge
 * and the shared random generator, so these have to be in place before the calls that use them.
 */
#include "game/match/rules/MatchInfo.h"

#include "engine/data/Format.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

std::string MatchInfo::OpponentName() const
{
    // A coach goes before any opponent data; with neither, the name is empty.
    if (SelectedCoach) {
        return IMatchSession::Current().CoachName(*SelectedCoach);
    }
    return OpponentData ? OpponentData->Name : std::string();
}

const std::shared_ptr<const LocationInfo>& MatchInfo::Location()
{
    if (!_location) {
        // Stored, so later calls return the same arena without another report.
        _location = IMatchSession::Current().LocalPlayerArena();
        Grid::BugReporter().SendAutoReport(Orvanne::Format("Location is not set for {0} match", Type));
    }
    return _location;
}

std::unique_ptr<MatchLogicType> MatchInfo::CreateMatchLogic() const
{
    if (IsLesson()) {
        // Without a judge, the top side serves.
        const Judge* judge = Grid::JDG();
        bool isBottomServing = judge && IsBottom(judge->ConstantServeCourtSideForTutorialMatch);
        return std::make_unique<TiebreakMatchLogic>(isBottomServing ? PlayerCourtSides::BottomPlayer
                                                                    : PlayerCourtSides::TopPlayer);
    }
    if (IsFreePractice()) {
        return std::make_unique<TiebreakMatchLogic>(PlayerCourtSides::BottomPlayer);
    }

    bool isTopServing = false;
    if (IMatchSession::Current().IsTutorialReplay()) {
        isTopServing = false;
    } else if (IsNetworked) {
        // Each device derives the server from its own flag, without a draw, so their random
        // sequences stay in step.
        isTopServing = !NetworkedFirstServeIsMine;
    } else {
        isTopServing = Grid::GameplayRandomGenerator().GetRandomBool();
    }
    PlayerCourtSides server = isTopServing ? PlayerCourtSides::TopPlayer : PlayerCourtSides::BottomPlayer;
    // Only this branch passes on the match's own tiebreak length; lessons and free practice
    // returned earlier.
    if (IsTieBreakOnly) {
        return std::make_unique<TiebreakMatchLogic>(server, TieBreakPoints);
    }
    return std::make_unique<FullMatchLogic>(server, Format());
}

std::string MatchInfo::GetLog() const
{
    return Orvanne::Format(
        "\nMatch Type: {0}\nTraining Type: {1}\nIs Help Match: {2}\nIs First tutorial Match: {3}\nIs Started: {4}"
        "\nIs Complete: {5}\nIs TieBreakOnly: {6}\nFor Ads: {7}\nIs Saved: {8}\nIs Replay: {9}\nIs Played: {10}",
        Type, TrainingType, IsHelpMatch, IsFirstTutorialMatch, IsStarted, IsComplete, IsTieBreakOnly, ForAds, IsSaved,
        IsReplay(), IsComplete);
}

} // namespace Orvanne::Kestrune
