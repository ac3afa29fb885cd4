#pragma once

#include "game/match/animation/AnimationTransition.h"
#include "game/match/animation/CharacterMotion.h"

#include <string>

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

struct BallEventArgs;
class CharacterIKController;
class HeadIKController;
class MotionAftermath;
class MotionCycleController;
class MovementStatePlayer;
class ShotPlayer;
class ShotPreparation;
class SplitStepTiming;

struct ShotAnimationEventArgs
{
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    bool IsServe = false;
    Vector3 CharacterPos;
};

/// Moves a character by its animations. Each move becomes a plan of steps, runs and turns; on every fixed step their
/// playback speed is chosen so that they carry the character over the planned distance in the planned time.
class AnimatedMovementSystem final : public CharacterMotion
{
public:
    static inline StaticEvent<const ShotAnimationEventArgs&> ShotAnimationStart_E;
    static inline StaticEvent<const ShotAnimationEventArgs&> ShotAnimationEnd_E;
    static inline StaticEvent<const AnimationTransition&> AnimationCrossfade_E;
    /// The character has started its return: the other one should be on its way back into position.
    static inline StaticEvent<> RecoveryPointForTopPlayer_E;
    static inline StaticEvent<> RecoveryPointForBottomPlayer_E;

    AnimatedMovementSystem();
    ~AnimatedMovementSystem() override;

    Kestrune::MotionCycleController& MotionCycleController() const { return *_motionCycle; }
    MovementStatePlayer& StatePlayer() const { return *_statePlayer; }
    CharacterIKController& CharacterIK() const { return *_characterIK; }
    HeadIKController& CharacterHeadIK() const { return *_characterHeadIK; }
    Orvanne::Animator& Animator() const;

    // What it does now.

    MovementState CurrentMovementState() const override;
    const std::shared_ptr<AnimatedMotion>& CurrentMotion() const override;
    const std::shared_ptr<AnimatedMotion>& PreviousMotion() const;
    bool IsHitAnimation() const override;
    bool IsIdleAnimation() const override;
    bool IsShotAnimationPlayed() const { return IsHitAnimation(); }
    /// The racket of the shot that it plays has met the ball.
    bool IsAfterShotImpactPhase() const;
    MovementState LastShotMovement() const;
    bool IsContinuesMotionInExecution() const;
    /// Whoever reads it clears it.
    bool IsContinuesMotionEndedOnCurrentFrame = false;
    /// The meeting with the ball that it runs to, waits for, or will run to; may be none.
    std::shared_ptr<AdjustmentParametrs> GetExecutedOrDelayedOrQueuedAdjustmentParametrs() const;
    std::shared_ptr<AdjustmentParametrs> GetPreviousAdjustmentParametrs() const override;
    float GetCurrentRemainAnimationTime() const override;
    /// Nothing can be won by hurrying: the point is over, or the ball in play cannot be reached.
    static bool IsPointDecided();
    /// Where the animations carry it: a fraction of a turn.
    float MotionDirection() const { return _motionDirection; }

    void UpdateCurrentMotionPosition(Vector3 position) override;
    void StopAndSetPosition(Vector3 position, bool isUpdateAnimation) override;
    void Reset() override;

    // Shots.

    void PlayReturnShot(const std::shared_ptr<AdjustmentParametrs>& adjustment) override;
    void PlayReturnShot(ShotTypes shotType) override;
    void PlayServeShotAnimation(bool isBounceBall, bool isHitOnly, bool isOverhead, bool isAlternativeBounce) override;
    void OnShotAnimationEnd() override;
    void OnServeTossStart();
    void OnServeTossEnd();
    /// Drops the shot that waits for its moment.
    void CancelAutoadjustmentDelay();
    /// Turns the shot that is being played into a slice.
    void SliceBlend(ShotHandTypes hand);
    bool IsSliced() const;
    static inline bool IsBlendSliceShots = false;

    /// Plays a cross-fade as it was recorded or scripted.
    void CrossfadeToAnimationState(const AnimationTransition& transition, int layer = 0);
    void SetFistPoseToLeftHand(bool isOn);
    /// Lessons keep the character in its common stance between serves.
    bool IsDontUseServeStence = false;

    // Developer views.
    std::string GetMotionTimingInfo() const;
    std::string GetMotionSpeedInfo() const;
    /// The plan that it follows; empty without one.
    std::string GetMotionInfo() const;
    std::string GetTransitionInfo() const;
    std::string GetAnimatorInfo() const;

    void Init(Character& character) override;
    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return OrderIn(StepRow::Movement); }

    // The motion cycle tells.

    void OnStartMotionExecution(float direction) { _motionDirection = direction; }
    void OnMovementStateChange(const AnimatedMotionPart& part, MovementState previous, float direction);
    void OnMotionEnd(const MotionEndParams& end);
    /// Its animation goes on in that direction.
    void StartDisapointment(float direction);

protected:
    Routine Move(MoveParams request) override;
    bool IsDelayNextMotionDueCurrentAnimation() const override;
    void OnNewServe(const NewServeEventArgs& args) override;
    void OnGoal() override;
    void OnMatchEnd() override;

private:
    void PrepareMove(MoveParams& request);
    Routine ShowEmotion(AnimatedMotion& motion);
    void LeaveNetBuffer();

    void UpdateCharacterDirection();
    float PlaybackSpeed();
    void TurnBackwardsDisapointment();
    void StandWhenOpponentsDeviceIsSilent();
    float SecondsInState() const;

    void OnMatchStart();
    void OnCrossfade(const AnimationTransition& transition);
    void OnAnimatorMove();
    void OnEndHitAnimation();
    void OnShotAnimationImpact();
    void OnBallGoingOut();
    void OnBallReturnShotTime(const BallEventArgs& args);

    std::unique_ptr<MovementStatePlayer> _statePlayer;
    std::unique_ptr<Kestrune::MotionCycleController> _motionCycle;
    std::unique_ptr<ShotPlayer> _shots;
    std::unique_ptr<MotionAftermath> _aftermath;
    std::unique_ptr<SplitStepTiming> _splitStep;
    std::unique_ptr<CharacterIKController> _characterIK;
    std::unique_ptr<HeadIKController> _characterHeadIK;
    std::unique_ptr<ShotPreparation> _preparation;
    float _motionDirection = 0.0f;
    float _playbackSpeed = 1.0f;
    /// Metres a second that the body is carried along beside its steps.
    float _help = 0.0f;
    /// How the speed came about, for developers.
    struct Playback
    {
        float Desired = 1.0f;
        float Max = 1.0f;
        /// Of the part's curve.
        float Acceleration = 1.0f;
        /// Metres a second that the steps would cover at the desired speed.
        float TableRootmotion = 0.0f;
    };
    Playback _playback;
    float _motionTimeError = 0.0f; // of the last motion
    Vector3 _previousPosition;
    bool _isDisapointmentTurned = false;
    bool _isNetCrossingReported = false;
};

} // namespace Orvanne::Kestrune
