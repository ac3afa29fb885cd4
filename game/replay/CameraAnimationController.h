#pragma once

#include "engine/math/Random.h"
#include "engine/runtime/Component.h"
#include "game/cameras/CameraMotionSequence.h"
#include "game/terms/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

struct AutoAdjustmentEventArgs;
struct CourtTouchingEventArgs;
struct GoalEventArgs;
struct MatchStartEventArgs;
struct ServeStatisticsData;

struct CameraAnimationEventArgs
{
    Kestrune::CameraMotionSequence& CameraMotionSequence;
};

/// Shows the seconds between two points from close by: who has won it, where the ball came down, the best strokes once
/// more and slowly. It chooses a shot by what has happened and how much it is worth. In a rally the camera stays where
/// it is: only time may hold its breath for a perfect stroke.
///
/// While a shot runs, the match waits for it, and touches on the court do nothing.
class CameraAnimationController final : public Component
{
public:
    CameraAnimationController();
    ~CameraAnimationController() override;

    /// None without a picture.
    static CameraAnimationController* Current();

    static inline StaticEvent<const CameraAnimationEventArgs&> CameraAnimationStart_E;
    /// Only for a shot that has run to its end.
    static inline StaticEvent<const CameraAnimationEventArgs&> CameraAnimationEnd_E;

    bool IsCameraCloseUpInProgress() const { return _motion && !(_sequence && _sequence->IsInRally()); }
    /// Is shown, or will be in a moment; none otherwise.
    const CameraMotionSequence* ExecutedCameraMotionSequence() const { return _sequence.get(); }
    /// The player's option, kept with his hints.
    static bool IsCloseUpCameraEnabled();

    /// None when there is no such shot.
    CameraMotionSequence* TryPlayCameraMotionSequence(CameraAnimationType type, std::function<void()> endCallback);
    /// The last stroke once more, when it was a clean one. `isResetCooldown`: even if another was shown just before.
    void TryInvokeInstantReplayTrigger(bool isResetCooldown);
    CameraAnimationType LastInstantReplayType() const { return _lastInstantReplayType; }
    /// To a place where the player could have done better.
    void PlayBallCloseToPointMotionSequence(Vector3 target, float seconds);
    /// As it was recorded.
    CameraMotionSequence* ReplayCameraMotionSequence(CameraAnimationType type,
                                                     const CameraMotionInitializer& initializer, int32_t playedParts);
    void Reset();

    // For developers.

    /// Whatever happens is shown so; `None` leaves the choice.
    CameraAnimationType CustomAnimationType = CameraAnimationType::None;
    /// What is shown, and what it waits for.
    std::string GetLog() const;

    void Created() override;
    void Enabled() override;
    void FixedStep() override;
    void Frame() override;
    /// Sees the players after their step.
    HookOrder Order() const override { return {.fixedStep = HookOrder::Animators + 1}; }

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnMatchEnd();
    void OnNewServe();
    void OnGoal(const GoalEventArgs& args);
    void OnMoveTo(PlayerCourtSides side);
    void OnAutoAdjustment(const AutoAdjustmentEventArgs& args);
    bool IsBeforePerfectStroke() const;

    void InvokeTrigger(CameraTriggerType trigger);
    std::shared_ptr<CameraMotionSequence> GetNextCameraMotionSequenceForTrigger(CameraTriggerType trigger);
    std::shared_ptr<CameraMotionSequence> ChooseInstantReplay();
    bool CanPlayMotionSequence(const CameraMotionSequence& sequence) const;
    void PlayCameraMotionSequence(std::shared_ptr<CameraMotionSequence> sequence, bool isRecord);
    void StartDelayedReplay();
    void ExecuteCameraMotionSequence();
    void StartMotion(const std::shared_ptr<BaseCameraMotion>& motion);
    void Breathe() const;
    void EndSequence(bool isCutShort);
    void StopCameraMotion(bool isForced, bool isCalledBack);
    void ResetCamera() const;
    CameraMotionInitializer CreateCameraMotionInitializer() const;
    CameraScene Scene() const;

    MatchCameraMotionData _data;
    std::vector<std::shared_ptr<CameraMotionSequence>> _closeUps;
    /// The same match is always filmed alike.
    UniformRandom _random;
    int32_t _matchSeed = 0;
    std::shared_ptr<CameraMotionSequence> _sequence;
    std::shared_ptr<CameraMotionSequence> _delayed;
    std::shared_ptr<BaseCameraMotion> _motion;
    size_t _part = 0;

    // Serves until the next one may come.
    int _closeUpPause = 0;
    int _instantReplayPause = 0;
    int _rivalPause = 0;
    std::vector<MovementState> _shownStrokes;
    CameraAnimationType _lastInstantReplayType = CameraAnimationType::InstantReplay;
    bool _wasAce = false;
    bool _isInstantReplayBlocked = false;

    /// Where the players were at the last two steps: they are filmed as they are drawn, between the two.
    struct Steps
    {
        Vector3 before;
        Vector3 now;
        Vector3 Drawn() const;
    };
    Steps _bottomSteps;
    Steps _topSteps;
    std::vector<Subscription> _triggers;
};

} // namespace Orvanne::Kestrune
