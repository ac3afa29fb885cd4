// Which frames of a recording belong to which serve, and how it is cut down to some of them.

#include "game/replay/Record.h"

#include "engine/runtime/Time.h"

namespace Orvanne::Kestrune {

// Rounds down to whole steps: if a step were 0.02 seconds, 0.05 seconds would give 2.
int32_t RecordUtils::TimeToFrameCount(float seconds)
{
    return static_cast<int32_t>(seconds / Time::FixedDeltaTime());
}

const JudgeTennisAction* Record::GetServeAction(int serveId) const
{
    // The cast turns a negative number into a huge one, so a single comparison refuses both ends:
    // -1 gives none.
    return static_cast<size_t>(serveId) < JudgeTennisActions.size() ? &JudgeTennisActions[serveId] : nullptr;
}

int32_t Record::GetServeFrame(int serveId, bool isPreviousToServeFrame) const
{
    const JudgeTennisAction* serve = GetServeAction(serveId);
    // The flag counts as 1 when subtracted, which gives the frame before the serve. It has no
    // effect when there is no such serve.
    return serve ? serve->FrameNumber - isPreviousToServeFrame : TotalFrameCount() - 1;
}

// A serve at 100 with its goal at 180 and 30 frames more ends at 210 if the next serve is at 300.
// If that is at 200, the range ends at 199. A goal frame of 0 or less counts as no goal, and the
// range runs up to the next serve or the recording's end. A serveId outside the list throws.
RecordRange Record::GetServeRangeUntilGoal(int serveId, int32_t afterGoalAdditionalFrames) const
{
    const JudgeTennisAction& serve = JudgeTennisActions.at(serveId);
    int32_t next = GetServeFrame(serveId + 1, true);
    int32_t goal = serve.ServeFinalGoalFrame;
    bool isCutShort = goal > 0 && goal + afterGoalAdditionalFrames <= next;
    return {serve.FrameNumber, isCutShort ? goal + afterGoalAdditionalFrames : next};
}

std::vector<RecordRange> Record::CalcServesRanges(std::vector<int> serveIds, float afterGoalTime) const
{
    // Serves are in the order of frames, so sorted numbers give the ordered ranges that cutting
    // requires. A number given twice would give overlapping ranges, so callers must not repeat
    // one.
    std::sort(serveIds.begin(), serveIds.end());
    std::vector<RecordRange> ranges;
    for (int serveId : serveIds) {
        ranges.push_back(GetServeRangeUntilGoal(serveId, RecordUtils::TimeToFrameCount(afterGoalTime)));
    }
    return ranges;
}

std::vector<RecordRange> Record::CalcServesRanges(std::vector<int> serveIds, int32_t frameNumberToCutAfter,
                                                  float afterGoalTime)
{
    // The ranges are computed before a serve is moved below, which would change where they start
    // and end. Nothing is added or moved if the last range already reaches the frame, or if the
    // frame lies outside the recording.
    std::vector<RecordRange> ranges = CalcServesRanges(std::move(serveIds), afterGoalTime);
    if ((!ranges.empty() && ranges.back().EndFrame >= frameNumberToCutAfter) || frameNumberToCutAfter < 0 ||
        frameNumberToCutAfter >= TotalFrameCount()) {
        return ranges;
    }
    // What happened between the last range and this frame will be cut away, so the state it left
    // behind is set again at the frame itself. GameAnimationFrames must have an entry for that
    // frame.
    for (PlayerCourtSides side : BothSides) {
        const GameAnimatorState& state = GameAnimationFrames[frameNumberToCutAfter].AnimationState(side);
        RecordUtils::InsertGameplayAction(AnimationTransitions,
                                          AnimationTransitionAction::Into(state, side, frameNumberToCutAfter));
        if (const CharacterHeadIKAction* head = GetNearestCharacterHeadIKAction(frameNumberToCutAfter, side)) {
            // Copied first, because erasing shifts the list that the pointer leads into. The
            // action is moved, not doubled, and inserting it by its new frame keeps the list in
            // order.
            CharacterHeadIKAction moved = *head;
            CharacterHeadIKActions.erase(CharacterHeadIKActions.begin() + (head - CharacterHeadIKActions.data()));
            moved.FrameNumber = frameNumberToCutAfter;
            RecordUtils::InsertGameplayAction(CharacterHeadIKActions, moved);
        }
    }
    // The serve in progress moves to the frame, so that the added range contains it. It was the
    // last one up to there, so the order of serves still holds.
    if (JudgeTennisAction* serve = RecordUtils::GetNearestGameplayAction(JudgeTennisActions, frameNumberToCutAfter)) {
        serve->FrameNumber = frameNumberToCutAfter;
        serve->IsActionShiftedForLastBallAnimationReplay = true;
    }
    ranges.push_back({frameNumberToCutAfter, TotalFrameCount() - 1});
    return ranges;
}

const JudgeTennisAction* Record::GetLastGameOrTiebreakNewServeAction() const
{
    // A game's first serve is a new serve that the judge met with a game or set just won.
    // Searching from the back finds the latest; the pointer is good only until the list changes.
    auto isFirst = [](const JudgeTennisAction& serve) {
        LastBallStatusType before = serve.BeforeNewServeJudgeState.LastBallStatus;
        return serve.ActionType == ActionsType::NewServe &&
               (before == LastBallStatusType::GameWon || before == LastBallStatusType::SetWon);
    };
    auto found = std::find_if(JudgeTennisActions.rbegin(), JudgeTennisActions.rend(), isFirst);
    return found == JudgeTennisActions.rend() ? nullptr : &*found;
}

// Cutting.

void Record::CutRecordRanges(const std::vector<RecordRange>& ranges)
{
    // Each action moves back by what was cut before it. With ranges 10 to 19 and 30 to 39, an
    // action at 30 is shifted by 10 + 10 = 20 and stays with its frame, which lands at place 10.
    // Without ranges all these lists end up empty.
    auto cut = [&](auto&... lists) { (RecordUtils::CutActionRange(lists, ranges), ...); };
    RecordUtils::RemoveGameplayActionsWithithSimilarFrameNumber(KeyPoints);
    // Frames and the players' actions are stored in this mode only; the lists below are cut in
    // every mode.
    if (FormatMode == RecordFormatMode::Full) {
        RecordUtils::CutFramesRange(Frames, ranges);
        cut(TennisActions, AssistantActions, TouchActions);
    }
    RecordUtils::CutFramesRange(GameAnimationFrames, ranges);
    cut(KeyPoints, JudgeTennisActions, AnimationTransitions, MatchReviewActions, IndicatorActions,
        CharacterHeadIKActions, CameraAnimations, AutoAdjustmentActions, DebugRecords, EffectActions,
        BoostStatusViewActions);
}

void Record::CutOrRemoveServe(int serveIdToRemove, float afterGoalTime, std::optional<int32_t> frameToCutAfter)
{
    std::vector<int> kept;
    // A number that no serve has, such as -1, keeps them all. Even then the recording gets
    // shorter: what lies before the first serve and between a point's end and the next serve is
    // cut.
    for (int serveId = 0; serveId < static_cast<int>(JudgeTennisActions.size()); ++serveId) {
        if (serveId != serveIdToRemove) {
            kept.push_back(serveId);
        }
    }
    CutRecordRanges(frameToCutAfter ? CalcServesRanges(std::move(kept), *frameToCutAfter, afterGoalTime)
                                    : CalcServesRanges(std::move(kept), afterGoalTime));
}

void Record::CutTwoServeFromEnd()
{
    // Longer than any pause is meant to be, so the ranges run up to the next serve instead of
    // ending after the goal.
    constexpr float untilNextServe = 1000.0f;
    auto serves = static_cast<int>(JudgeTennisActions.size());
    // The last two serves are what stays; with two or fewer the recording isn't touched.
    if (serves > 2) {
        CutRecordRanges(CalcServesRanges({serves - 2, serves - 1}, untilNextServe));
    }
}

bool Record::TryCutRecordUntilLastGameOrTiebreakStart()
{
    const JudgeTennisAction* serve = GetLastGameOrTiebreakNewServeAction();
    // A serve at frame 0 has nothing before it to cut, so that counts as not cut, too.
    if (!serve || serve->FrameNumber < 1) {
        return false;
    }
    CutRecordRanges({{serve->FrameNumber, TotalFrameCount() - 1}});
    return true;
}

// What it holds.

int Record::NumberOfServeInCategory(ServeCategory category) const
{
    return static_cast<int>(std::count_if(JudgeTennisActions.begin(), JudgeTennisActions.end(),
                                          [&](const JudgeTennisAction& serve) { return serve.Category == category; }));
}

const CharacterHeadIKAction* Record::GetNearestCharacterHeadIKAction(int32_t frame, PlayerCourtSides side) const
{
    const CharacterHeadIKAction* nearest = nullptr;
    for (const CharacterHeadIKAction& action : CharacterHeadIKActions) {
        // The side's first action is taken whatever its frame, later ones only if they lie before
        // the frame. With actions at 10, 40 and 90, frame 40 gives the one at 10, and so does
        // frame 5.
        if (action.CourtSide == side && (!nearest || action.FrameNumber < frame)) {
            nearest = &action;
        }
    }
    return nearest;
}

int Record::GetUnviewedMatchReviewActionCount(const std::set<int32_t>& viewedAdvices) const
{
    return static_cast<int>(
        std::count_if(MatchReviewActions.begin(), MatchReviewActions.end(), [&](const MatchReviewAction& action) {
            // Actions are counted, not kinds: the same unseen advice given twice counts as 2.
            return !viewedAdvices.contains(static_cast<int32_t>(action.MatchAdvice));
        }));
}

} // namespace Orvanne::Kestrune
