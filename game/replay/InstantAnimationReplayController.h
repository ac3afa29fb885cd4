#pragma once

#include "game/replay/RecordedMotion.h"

#include <functional>
#include <string>

namespace Orvanne::Kestrune {

struct BallHitStatisticsData;
class GameRecorder;

/// What an instant replay shows, and for how long before and after the hit.
struct InstantAnimationReplayParams
{
    float BeforeShotDuration = 0.0f;
    float AfterShotDuration = 0.0f;
    int32_t StartFrame = 0;
    /// Not shown any more.
    int32_t EndFrame = 0;
};

/// Shows a part of the point that has just ended once more, on the athletes themselves, while the match waits. Nothing
/// is recorded meanwhile.
class InstantAnimationReplayController
{
public:
    InstantAnimationReplayController(GameRecorder& recorder, Character& bottom, Character& top);

    /// From when the last stroke began until now.
    InstantAnimationReplayParams LastGoalInstantReplayParams(const BallHitStatisticsData& lastHit) const;
    /// Does nothing when that is not recorded.
    void ReplayFrameRange(const InstantAnimationReplayParams& params);
    bool IsInstantReplay() const { return _motion.IsRunning(); }
    int32_t InstantReplayFrameNumber() const { return _frame; }
    /// Since the serve began.
    bool IsInstantReplayWasInThisServe() const { return _wasInThisServe; }
    /// For developers. Once the next serve has begun there is none.
    void RepeatLastInstantReplay();
    /// Time ran slower or faster somewhere in it.
    bool IsThereSlowMoInReplay(int32_t startFrame, int32_t endFrame) const;

    /// One step of it.
    void FixedStep();
    /// The athletes go on to their places for the next point.
    void ForceEndInstantReplay();
    void OnBeforeNewServe();

    std::string GetLog() const;

    /// So many frames after the hit the camera still shows the hitter.
    static constexpr int32_t FollowPlayerCameraAnimationDurationFrameOffset = 10;

private:
    GameRecorder& _recorder;
    RecordedMotion _motion;
    int32_t _frame = 0;
    InstantAnimationReplayParams _params;
    bool _wasInThisServe = false;
    bool _isRepeated = false;
};

} // namespace Orvanne::Kestrune
