/*
 * Thins out an animation recording point by point while the match goes on. `OnBeforeNewServe` and
 * `OnMatchEnd` both hand the point that has just ended to `SelectAndCut`, which gives it a
 * category and then has it, or an older one, cut. All this works on the last entry of the record's
 * `JudgeTennisActions`, so it has to run before the next serve is added, and the advice for the
 * point must be in `MatchReviewActions` by then. `OnMatchEnd` makes its own cut first and looks
 * for the best rating only among the points that are left.
 */
#include "game/replay/MatchHighlightController.h"

#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/InstantAnimationReplayController.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

/// Seconds that are kept after a point.
constexpr float AfterGoalTime = 3.0f;

bool IsWonBy(const JudgeTennisAction& serve, PlayerCourtSides side)
{
    // A point without statistics counts as won by nobody. Callers rely on this: they read
    // `Statistics` straight after a yes.
    return serve.Statistics && serve.Statistics->GoalOfSide == side;
}

/// The whole match is wanted: by the server, or by whoever develops the game.
bool IsAllKept()
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    return player && (player->IsDeveloper || player->Settings.RecordMode == GameRecordMode::ActionFull ||
                      player->Settings.RecordMode == GameRecordMode::AnimationFull);
}

} // namespace

Record& MatchHighlightController::CurrentRecord() const
{
    return *_recorder.CurrentRecord();
}

bool MatchHighlightController::IsCutHighlightsFromRecording(MatchTypes type) const
{
    // The type is asked first, so that the current record isn't touched for the three types that
    // are left alone.
    return type != MatchTypes::Server && type != MatchTypes::Replay && type != MatchTypes::Tutorial &&
           CurrentRecord().FormatMode == RecordFormatMode::Animation;
}

void MatchHighlightController::OnBeforeNewServe()
{
    // `SelectAndCut` takes the last point of the record, so there must be one; before the first
    // serve there is none.
    if (IsCutHighlightsFromRecording(Grid::JDG()->CurrentAndLastMatchType()) &&
        !CurrentRecord().JudgeTennisActions.empty()) {
        SelectAndCut(std::nullopt, false);
    }
}

std::optional<int32_t> MatchHighlightController::OnMatchEnd(MatchTypes type, const MatchStatisticsData& statistics)
{
    constexpr int32_t framesBeforeLastHit = 100;
    const ServeStatisticsData* last = statistics.CurrentServeStatistics.get();
    if (!IsCutHighlightsFromRecording(type) || !last || last->BallHitStatistics.empty() ||
        CurrentRecord().JudgeTennisActions.empty()) {
        return std::nullopt;
    }
    int32_t lastHit = last->BallHitStatistics.back().FrameNumber;
    // The cut starts at most 100 frames before the last hit, but not before the serve. With a
    // serve at 1000 and the last hit at 1250 it is 1150; with the last hit at 1060 it would be
    // 960, so 1000 is taken. A point of a single hit is marked as a full serve.
    SelectAndCut(std::max(last->FrameNumber, lastHit - framesBeforeLastHit), last->BallHitStatistics.size() == 1);

    int32_t best = 0;
    for (const JudgeTennisAction& serve : CurrentRecord().JudgeTennisActions) {
        // Only rallies of 5 to 8 hits count, and only with their animation unshifted. If none
        // fits, or all are rated below 0, the result is 0 and not an empty one.
        if (IsWonBy(serve, PlayerCourtSides::BottomPlayer) && !serve.IsActionShiftedForLastBallAnimationReplay &&
            serve.Statistics->BallHitStatistics.size() >= 5 && serve.Statistics->BallHitStatistics.size() <= 8) {
            best = std::max(best, serve.Statistics->HighlightRaiting);
        }
    }
    if (Grid::JDG()->GameplayDifficultytunningController().IsWeakRecoveryUsedInMatch()) {
        return std::nullopt; // he was let win
    }
    return best;
}

// What of the point that has just ended is kept, and what it displaces.

void MatchHighlightController::SelectAndCut(std::optional<int32_t> cutFrame, bool isFullServe)
{
    Record& record = CurrentRecord();
    JudgeTennisAction& point = record.JudgeTennisActions.back();
    auto pointId = static_cast<int>(record.JudgeTennisActions.size()) - 1;
    // Advice belongs to this point if it isn't older than the point's first frame.
    // `AnalyzeGoalForMatchReview` uses the same test, so the two must change together.
    bool hasAdvice =
        !record.MatchReviewActions.empty() && record.MatchReviewActions.back().FrameNumber >= point.FrameNumber;
    point.Category = hasAdvice ? ServeCategory::MatchReview : ServeCategory::MatchHighlight;

    MatchTypes type = Grid::JDG()->CurrentAndLastMatchType();
    const ServeStatisticsData* running = Grid::JDG()->MatchStatistics()->CurrentServeStatistics.get();
    const InstantAnimationReplayController* replay = _recorder.InstantReplay();
    if (type == MatchTypes::Training && replay && running && !running->BallHitStatistics.empty()) {
        InstantAnimationReplayParams last = replay->LastGoalInstantReplayParams(running->BallHitStatistics.back());
        if (replay->IsThereSlowMoInReplay(last.StartFrame, last.EndFrame)) {
            point.Category = ServeCategory::Common;
        }
    }
    // The category is set even when everything is kept; only the cutting, and the continuing at
    // the end after it, are left out.
    if (IsAllKept()) {
        return;
    }
    if (!point.Statistics || point.Statistics->GoalOfSide == PlayerCourtSides::None) {
        record.CutOrRemoveServe(pointId, AfterGoalTime);
    } else if (hasAdvice) {
        CutMatchReview();
    } else if (record.NumberOfServeInCategory(ServeCategory::MatchHighlight) > 1) {
        CutHighlights(cutFrame, isFullServe);
    }
    _recorder.ContinueAtEnd();
}

/// Of each player's points the best one stays, and of equals the newer.
void MatchHighlightController::CutHighlights(std::optional<int32_t> cutFrame, bool isFullServe)
{
    Record& record = CurrentRecord();
    const std::vector<JudgeTennisAction>& serves = record.JudgeTennisActions;
    const JudgeTennisAction& point = serves.back();
    // The search stops before the point itself, which would otherwise be its own rival.
    // `point.Statistics` can be read here because `SelectAndCut` has already dealt with points
    // that have none.
    auto rival = std::find_if(serves.begin(), serves.end() - 1, [&](const JudgeTennisAction& serve) {
        return serve.Category == ServeCategory::MatchHighlight && IsWonBy(serve, point.Statistics->GoalOfSide);
    });
    if (rival == serves.end() - 1) {
        return;
    }
    // Equal ratings drop the older point: 80 against 80 removes the rival, 79 against 80 cuts the
    // new one.
    if (point.Statistics->HighlightRaiting >= rival->Statistics->HighlightRaiting) {
        record.CutOrRemoveServe(static_cast<int>(rival - serves.begin()), AfterGoalTime);
    } else if (isFullServe) {
        record.CutOrRemoveServe(-1, AfterGoalTime);
    } else {
        record.CutOrRemoveServe(static_cast<int>(serves.size()) - 1, AfterGoalTime, cutFrame);
    }
}

void MatchHighlightController::CutMatchReview()
{
    constexpr int32_t framesBeforeAdvice = 300;
    constexpr int32_t shortestWay = 200;
    constexpr size_t most = 6;
    Record& record = CurrentRecord();
    const JudgeTennisAction& point = record.JudgeTennisActions.back();
    const MatchReviewAction& advice = record.MatchReviewActions.back();
    std::optional<int32_t> start = advice.FrameNumber - framesBeforeAdvice;
    // Too short a way from the serve isn't worth a cut. For a point from frame 1000, advice at
    // 1450 gives 1150, which is below 1200, so the scene starts with the serve; advice at 1600
    // gives 1300, and that stays.
    if (*start < point.FrameNumber + shortestWay) {
        start = point.FrameNumber;
    }
    if (record.MatchReviewActions.size() > most || !IsMatchReviewAdviceOfTypeNeeded(advice.MatchAdvice)) {
        start.reset();
    }
    record.CutOrRemoveServe(static_cast<int>(record.JudgeTennisActions.size()) - 1, AfterGoalTime, start);
}

} // namespace Orvanne::Kestrune
