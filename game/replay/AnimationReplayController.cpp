/*
 * Shows a recording one frame at a time. `PlayFrame` finds the serve that the frame belongs to,
 * moves on to the next wanted one if need be, has `RecordedMotion` show the step, and then raises
 * events for boosts, marks and the score, or starts cameras. It steers playback by setting the
 * recorder's frame: forward over unwanted serves, to the end when none is left, and back for an
 * instant replay. Pointers to the current serve and to marks lead into the record's own vectors,
 * so these must not change during playback.
 */
#include "game/replay/AnimationReplayController.h"

#include "game/cameras/CameraMotionSequence.h"
#include "game/match/ball/BallDisplayType.h"
#include "game/match/ball/CourtAreas.h"
#include "game/replay/ActionReplayController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchHighlightController.h"

namespace Orvanne::Kestrune {

namespace {

/// Recordings don't keep why a point has ended, but it can be seen: the ball is in the net, or its first bounce behind
/// it was outside.
void FindError(const std::vector<KeyPoint>& points, int32_t goalFrame, AnimationReplayScoreEventArgs& goal)
{
    constexpr int32_t aMoment = 5;
    constexpr float nearEnough = 0.3f;
    auto end = RecordUtils::FirstFrom(points, goalFrame);
    // The net case below reads five key points back, so a goal found at index 4 is given up and
    // one at index 5 is not. The event then keeps its default reason.
    if (end == points.end() || end - points.begin() < aMoment || Has(end->BallDisplayState, BallDisplayType::None)) {
        return;
    }
    const CourtAreas& court = *CourtAreas::Current();
    Vector3 ball = end->BallPosition;
    // The net stands at z = 0, so a ball at z = 0.2 is taken to be in it. Its side can't be told
    // reliably there, so the side it came from is read five points earlier, and the point goes to
    // the other one.
    if (std::fabs(ball.z) < nearEnough) {
        goal.GoalReason = GoalReasonTypes::NetShot;
        goal.GoalOfPlayer = Invert(court.GetPointCourtSide(end[-aMoment].BallPosition));
        return;
    }
    // A ball higher than 0.3 hasn't landed, and one inside the court area was not out.
    if (ball.y > nearEnough || court.GetAreaByCourtSide(court.GetPointCourtSide(ball)).Contains(ball)) {
        return;
    }
    auto height = [](auto point) { return point->BallPosition.y; };
    // Goes back along the ball's path for as long as it is on the side where it ended, looking for
    // an earlier low point. Heights of 0.4, 0.1 and 0.5 in a row are a bounce, and then the ball
    // was not out on its first one. The walk starts two points before the end so that the final
    // landing isn't found itself, and stops at index 2 because it reads two points back.
    for (auto point = end - 2; point - points.begin() >= 2 && point->BallPosition.z * ball.z > 0.0f; --point) {
        if (height(point - 1) <= height(point - 2) && height(point - 1) < height(point)) {
            return; // it had bounced before
        }
    }
    goal.GoalReason = GoalReasonTypes::BounceOutOfCourt;
    // The ball landed out on this side, so the other player hit it and this one gets the point.
    goal.GoalOfPlayer = court.GetPointCourtSide(ball);
}

} // namespace

AnimationReplayController::AnimationReplayController(GameRecorder& recorder, std::shared_ptr<const Record> record,
                                                     Character& bottom, Character& top)
    : _recorder(recorder), _record(std::move(record)), _motion(bottom, top)
{
}

bool AnimationReplayController::IsWanted(const JudgeTennisAction& serve) const
{
    return _record->PlayFullRecording ||
           serve.Category == (_recorder.IsMatchReviewAnimationReplayMode ? ServeCategory::MatchReview
                                                                         : ServeCategory::MatchHighlight);
}

const IndicatorAction* AnimationReplayController::FindStroke(const IndicatorAction& planned) const
{
    using enum IndicatorActionType;
    const std::vector<IndicatorAction>& marks = _record->IndicatorActions;
    // `planned` must be an element of the record's own vector, not a copy, since its index comes
    // from its address. The search starts at the mark itself: a planned mark that doesn't exist
    // ends it at once with no stroke, and an executed one finds itself.
    auto next = std::find_if(marks.begin() + (&planned - marks.data()), marks.end(), [](const IndicatorAction& mark) {
        bool isStruck = mark.IndicatorType == ExecutedShotPoint && mark.IsExisted;
        bool isGivenUp = mark.IndicatorType == PlannedShotPoint && !mark.IsExisted;
        return IsBottom(mark.CourtSide) && (isStruck || isGivenUp);
    });
    return next != marks.end() && next->IsExisted ? &*next : nullptr;
}

void AnimationReplayController::PlayFrame(int32_t frame)
{
    const JudgeTennisAction* serve = RecordUtils::GetNearestGameplayAction(_record->JudgeTennisActions, frame);
    if (serve && serve != _serve) {
        const std::vector<JudgeTennisAction>& serves = _record->JudgeTennisActions;
        // Starts with the current serve, so a wanted one finds itself and nothing is skipped. If
        // serves 1 and 2 are unwanted and 3 is wanted, reaching serve 1 leads straight to the
        // first frame of 3.
        auto next = std::find_if(serves.begin() + (serve - serves.data()), serves.end(),
                                 [this](const JudgeTennisAction& other) { return IsWanted(other); });
        if (next == serves.end()) {
            _recorder.SetPlaybackFrame(_record->TotalFrameCount()); // nothing is left to show
            return;
        }
        if (&*next != serve) {
            serve = &*next;
            // The local frame has to move along with the recorder's, because the rest of this call
            // shows the new serve.
            frame = serve->FrameNumber;
            _recorder.SetPlaybackFrame(frame);
        }
        StartServe(*serve, frame);
    }

    if (!_motion.IsRunning()) {
        // After frame 120, frame 121 simply goes on; 120 again, 122 or anything else is a jump.
        _motion.Begin(*_record, frame);
    } else if (frame != _shownFrame + 1) {
        _motion.JumpTo(*_record, frame);
    }
    bool isFirstStep = serve && frame == serve->FrameNumber;
    _shownFrame = frame;
    _motion.Show(*_record, frame);

    for (const BoostStatusViewAction& action : RecordUtils::At(_record->BoostStatusViewActions, frame)) {
        if (action.IsParticleActivation) {
            PlayBoostStatusEffect.Invoke();
        }
    }
    // Marks with their advice, and the recorded cameras, exclude each other. In the first case the
    // one camera started is that of a mark which `AddMatchReview` had flagged.
    if (_recorder.IsMatchReviewAnimationReplayMode || _recorder.ApplyIndicatorAction) {
        for (const MatchReviewAction& advice : RecordUtils::At(_record->MatchReviewActions, frame)) {
            _recorder.Highlights().ApplyMatchReviewAdvice(advice);
        }
        for (const IndicatorAction& mark : RecordUtils::At(_record->IndicatorActions, frame)) {
            if (IsBottom(mark.CourtSide)) {
                Indicator_E.Invoke(mark, mark.IsShotPoint() ? FindStroke(mark) : nullptr);
            }
            auto* cameras = mark.StartCameraForAdvice && mark.IsAdjustmentSuccessful
                                ? CameraAnimationController::Current()
                                : nullptr;
            if (cameras) {
                cameras->PlayBallCloseToPointMotionSequence(mark.Position, mark.Value);
            }
        }
    } else if (!isFirstStep) {
        ShowCameras(frame);
    }
    // A goal frame of zero or less means that the serve has no final score to announce. The frame
    // must match exactly, so a jump past it announces nothing.
    if (serve && serve->ServeFinalGoalFrame > 0 && serve->ServeFinalGoalFrame == frame) {
        AnimationReplayScoreEventArgs goal{serve->ServeFinalScore, serve == &_record->JudgeTennisActions.back()};
        FindError(_record->KeyPoints, frame, goal);
        AnimationReplayScoreUpdated.Invoke(goal);
    }
}

void AnimationReplayController::StartServe(const JudgeTennisAction& serve, int32_t frame)
{
    _serve = &serve;
    _wasInstantReplayShown = false;
    // An instant replay leaves just the ball's sounds on, so they are all turned on again for the
    // new serve.
    _motion.HeardSounds = RecordedMotion::Sounds::All;
    bool isFromItsStart = frame == serve.FrameNumber && !serve.IsActionShiftedForLastBallAnimationReplay;
    ActionReplayController::ApplyJudgeAction(serve, isFromItsStart);
    AnnounceBoosts(serve);
}

void AnimationReplayController::AnnounceBoosts(const JudgeTennisAction& serve) const
{
    // A serve without a goal frame is searched to the end of the recording.
    int32_t end = serve.ServeFinalGoalFrame > 0 ? serve.ServeFinalGoalFrame : _record->TotalFrameCount();
    bool wasAnnounced[2] = {};
    for (auto action = RecordUtils::FirstFrom(_record->BoostStatusViewActions, serve.FrameNumber);
         action != _record->BoostStatusViewActions.end() && action->FrameNumber <= end; ++action) {
        // Indexed by player, 0 for top and 1 for bottom. The first entry of each is announced and
        // later ones are passed over.
        if (!std::exchange(wasAnnounced[action->IsBottomPlayer], true)) {
            OnBoostChoose.Invoke(*action);
        }
    }
}

void AnimationReplayController::ShowCameras(int32_t frame)
{
    auto* cameras = CameraAnimationController::Current();
    if (!cameras) {
        return;
    }
    for (const CameraAnimationAction& action : RecordUtils::At(_record->CameraAnimations, frame)) {
        if (!IsInstantReplay(action.CameraAnimationType)) {
            // Ordinary sequences are replayed with as many parts as were counted when they ended.
            cameras->ReplayCameraMotionSequence(action.CameraAnimationType, action.MotionInitializer,
                                                action.PlayedPartsCount);
        } else if (!_wasInstantReplayShown) {
            ShowInstantReplay(action);
            // Playback may have gone back, so the remaining cameras of this frame are left.
            // `_wasInstantReplayShown` stops the same entry from sending it back again when this
            // frame is reached a second time.
            return;
        }
    }
}

/// The recording itself has no second look at the point: it goes back to where that began.
void AnimationReplayController::ShowInstantReplay(const CameraAnimationAction& action)
{
    // The start must lie before the entry's own frame, so that playback goes back. A start of 500
    // for an entry at 500 shows nothing.
    if (action.StartFrame < 1 || action.StartFrame >= action.FrameNumber) {
        return;
    }
    auto* cameras = CameraAnimationController::Current();
    auto* sequence = cameras->ReplayCameraMotionSequence(action.CameraAnimationType, action.MotionInitializer, 2);
    if (!sequence) {
        return;
    }
    _wasInstantReplayShown = true;
    _motion.HeardSounds = RecordedMotion::Sounds::BallOnly;
    for (size_t part = 0; part < 2 && part < sequence->Sequnce.size() && part < action.AnimationPartsDurations.size();
         ++part) {
        sequence->Sequnce[part]->SetDuration(action.AnimationPartsDurations[part]);
    }
    _recorder.SetPlaybackFrame(action.StartFrame);
}

int AnimationReplayController::GetCurrentServeId(bool& isLastBallHit, ServeCategory category) const
{
    const std::vector<JudgeTennisAction>& serves = _record->JudgeTennisActions;
    const JudgeTennisAction* current = RecordUtils::GetNearestGameplayAction(serves, _recorder.CurrentFrameNumber());
    isLastBallHit = current && current == &serves.back() && current->IsActionShiftedForLastBallAnimationReplay;
    if (!current || (category != ServeCategory::None && current->Category != category)) {
        return -1;
    }
    // Counts the matching serves before the current one, so places begin at 0. If the second and
    // fourth of four serves are highlights and the fourth is current, the result is 1 among
    // highlights and 3 among all.
    return static_cast<int>(std::count_if(serves.data(), current, [category](const JudgeTennisAction& serve) {
        return category == ServeCategory::None || serve.Category == category;
    }));
}

} // namespace Orvanne::Kestrune
