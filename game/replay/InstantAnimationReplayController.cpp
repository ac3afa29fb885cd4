/*
 * Shows recorded frames of the point just ended on the two characters.
 * `LastGoalInstantReplayParams` works out the range, `ReplayFrameRange` starts it, and `FixedStep`
 * shows one frame at a time until the end is reached or a frame can't be shown. A new serve stops
 * a running replay and forgets that there was one, after which it can't be repeated.
 */
#include "game/replay/InstantAnimationReplayController.h"

#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/match/rules/BallHitStatisticsData.h"
#include "game/match/rules/Judge.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

InstantAnimationReplayController::InstantAnimationReplayController(GameRecorder& recorder, Character& bottom,
                                                                   Character& top)
    : _recorder(recorder), _motion(bottom, top)
{
    _motion.HeardSounds = RecordedMotion::Sounds::BallOnly;
}

InstantAnimationReplayParams
InstantAnimationReplayController::LastGoalInstantReplayParams(const BallHitStatisticsData& lastHit) const
{
    // A repeat has to show the old range; worked out again, it would reach up to the present
    // frame.
    if (_isRepeated) {
        return _params;
    }
    InstantAnimationReplayParams params;
    params.StartFrame = lastHit.ShotStartFrameNumber;
    params.EndFrame = _recorder.CurrentFrameNumber() - 1;
    // The hitter's part lasts until ten frames after the hit. With the stroke begun at 1000, the
    // hit at 1030 and the recorder at 1101, the end is 1100, 40 frames come before and 60 after:
    // 0.8 and 1.2 seconds at 50 steps a second.
    int32_t before =
        FollowPlayerCameraAnimationDurationFrameOffset + lastHit.FrameNumber - lastHit.ShotStartFrameNumber;
    params.BeforeShotDuration = Time::FixedDeltaTime() * static_cast<float>(before);
    params.AfterShotDuration =
        Time::FixedDeltaTime() * static_cast<float>(params.EndFrame - params.StartFrame - before);
    return params;
}

void InstantAnimationReplayController::ReplayFrameRange(const InstantAnimationReplayParams& params)
{
    const Record& record = *_recorder.CurrentRecord();
    auto frames = static_cast<int32_t>(record.GameAnimationFrames.size());
    // A refused range changes nothing, so a replay already running goes on. Frame 0 is refused
    // too, and with it params left at their defaults.
    if (params.StartFrame <= 0 || params.StartFrame >= frames || params.EndFrame <= params.StartFrame) {
        return;
    }
    _params = params;
    _frame = params.StartFrame;
    _wasInThisServe = true;
    _isRepeated = false;
    _motion.Begin(record, _frame);
}

void InstantAnimationReplayController::RepeatLastInstantReplay()
{
    if (auto* cameras = CameraAnimationController::Current(); cameras && _wasInThisServe) {
        // Set before the cameras are asked, so that params requested during that call are already
        // the old ones.
        _isRepeated = true;
        cameras->TryPlayCameraMotionSequence(cameras->LastInstantReplayType(), nullptr);
    }
}

bool InstantAnimationReplayController::IsThereSlowMoInReplay(int32_t startFrame, int32_t endFrame) const
{
    const std::vector<KeyPoint>& points = _recorder.CurrentRecord()->KeyPoints;
    for (auto point = RecordUtils::FirstFrom(points, startFrame);
         point != points.end() && point->FrameNumber < endFrame; ++point) {
        // Only slower time counts: 0.5 does, 1.5 doesn't. The frame at `endFrame` is outside the
        // range.
        if (point->TimeScaler < 1.0f) {
            return true;
        }
    }
    return false;
}

void InstantAnimationReplayController::FixedStep()
{
    if (!_motion.Show(*_recorder.CurrentRecord(), _frame)) {
        // Sent before the replay is ended, so that the log still describes it as running.
        Grid::BugReporter().SendAutoReport("Try to apply null keypoint",
                                           Format("Keypoint frame number: {0}\nTotal frame count: {1}\n", _frame,
                                                  _recorder.CurrentRecord()->TotalFrameCount()) +
                                               GetLog());
        ForceEndInstantReplay();
        return;
    }
    // From 1000 to 1100 this shows 1000 to 1099 and ends in the same step as the last one.
    if (++_frame >= _params.EndFrame) {
        ForceEndInstantReplay();
    }
}

void InstantAnimationReplayController::ForceEndInstantReplay()
{
    // Makes a second call harmless: the characters are sent on their way once for each replay.
    if (!_motion.IsRunning()) {
        return;
    }
    _motion.End();
    Judge& judge = *Grid::JDG();
    if (judge.IsMatchPlaying()) {
        judge.StartAfterServeCharacterMotion(judge.IsMatchEndTransition());
    }
}

void InstantAnimationReplayController::OnBeforeNewServe()
{
    if (_motion.IsRunning()) {
        _motion.End(); // the serve puts the players in their places
    }
    _wasInThisServe = false;
    _isRepeated = false;
}

std::string InstantAnimationReplayController::GetLog() const
{
    return Format("Is instant replay: {0}\nCurrent frame number: {1}\nStart frame number: {2}\nEnd frame number: {3}\n",
                  IsInstantReplay(), _frame, _params.StartFrame, _params.EndFrame);
}

} // namespace Orvanne::Kestrune
