#pragma once

#include "game/cameras/CameraAnimationType.h"
#include "game/cameras/CameraMotion.h"

#include <functional>
#include <map>
#include <memory>

namespace Orvanne::Kestrune {

/// A shot of a match: motions one after the other, and when it may be shown.
class CameraMotionSequence
{
public:
    CameraAnimationType AnimationType = CameraAnimationType::None;
    CameraTriggerType TriggerType = CameraTriggerType::None;
    std::vector<std::shared_ptr<BaseCameraMotion>> Sequnce;
    /// One of those that are chosen in turn and share a pause.
    bool IsCommon = false;
    /// When another one runs, it comes after that.
    bool CanBeDelayed = false;
    /// The camera stays where the shot ends.
    bool IsLeaveCameraAtMotionEndState = false;
    /// The point must be worth it: at least so much.
    std::optional<float> HighlightThreshold;
    /// Of a rally: the serve is its first one.
    int FirstStroke = 0;
    bool NoUseDuringRunAnimation = false;
    /// Where the picture is simple, it would show just that.
    bool NotPlayInLowSettings = false;
    /// The officials leave the court when it begins, as after a match.
    bool TurnOffStaff = false;
    /// The next serve comes as soon as it ends, instead of in its own time.
    bool InterruptMotionWhenSequenceEnds = true;

    // While it is shown.

    std::function<void()> SequenceEndCallback;
    /// Seconds until its first motion.
    float ExecutionDelay = 0.0f;
    CameraMotionInitializer MotionInitializer;
    /// Of an instant replay, in the recording.
    int32_t StartFrame = 0;
    int32_t EndFrame = 0;
    bool IsRecord = false;
    /// Of a replay: so many of its motions were shown.
    std::optional<int32_t> PlayedParts;
    /// Real time when it was last shown; 0 when it was not in this match.
    float Timer = 0.0f;

    void Reset();
    bool IsInstantReplay() const { return Kestrune::IsInstantReplay(AnimationType); }
    /// Only time runs slower for a moment: the player goes on playing, and sees all that he needs for it.
    bool IsInRally() const
    {
        return TriggerType == CameraTriggerType::BeforeBallHit ||
               TriggerType == CameraTriggerType::OpponentShotAnimationStart;
    }
};

/// All shots of a match, authored in `content/cameras/shots.json`.
class MatchCameraMotionData
{
public:
    MatchCameraMotionData();

    std::vector<std::shared_ptr<CameraMotionSequence>> CameraMotionSequences;
    /// Seconds until a common shot may come again.
    float TimerCountdownToRepeatSequence = 30.0f;

    std::shared_ptr<CameraMotionSequence> GetCameraMotionOfType(CameraAnimationType type) const;
    /// There may be several of a type for the same occasion: each match has one of them, also when it is shown again.
    std::shared_ptr<CameraMotionSequence> ForMatch(const CameraMotionSequence& sequence, int32_t matchSeed) const;
};

} // namespace Orvanne::Kestrune
