/*
 * Compares the score at each match start and serve with the last one seen, and sends a report when
 * it can't be right. A restart only takes over the new score, unchecked.
 */
#include "game/match/rules/BugTracker.h"

#include "engine/data/Format.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BugTracker> bugTrackerType;

} // namespace

void BugTracker::Enabled()
{
    Listen(Judge::MatchStarted, &BugTracker::OnMatchStarted);
    Listen(Judge::MatchRestarted, &BugTracker::OnMatchRestarted);
    Listen(Judge::NewServeStarted, &BugTracker::OnNewServe);
}

void BugTracker::OnMatchStarted(const MatchStartEventArgs& args)
{
    if (args.Score.TotalScore() > 0) {
        // Reported before the new score is stored, since the report quotes the old one as well.
        Report("Incorrect Start Score", args.Score);
    }
    _lastScore = args.Score;
}

void BugTracker::OnNewServe(const NewServeEventArgs& args)
{
    const Judge& judge = *Grid::JDG();
    bool isCounted = judge.IsTiebreakOnlyMacth() && !IsReplay(judge.CurrentAndLastMatchType());
    // In a full match a won game resets the points, and a replay may jump, so neither is checked.
    // An unchanged score passes.
    if (isCounted && args.Score.CalcScoreDifference(_lastScore) > 1) {
        Report("Incorrect Score Progress", args.Score);
    }
    // Stored even after a jump, so the same jump isn't reported again at the next serve.
    _lastScore = args.Score;
}

void BugTracker::Report(std::string_view subject, const Score& score) const
{
    Grid::BugReporter().SendAutoReport(subject, Format("Old Score: {0} New Score: {1}", _lastScore, score));
}

} // namespace Orvanne::Kestrune
