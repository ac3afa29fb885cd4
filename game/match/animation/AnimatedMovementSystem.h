#pragma once

#include "game/match/animation/AnimationTransition.h"
#include "game/match/animation/CharacterMotion.h"

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

class CharacterIKController;
class HeadIKController;
class MotionCycleController;
class ShotSpeedController;
struct GoalEventArgs;

struct ShotAnimationEventArgs
{
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    bool IsServe = false;
    Vector3 CharacterPos;
};

/// Moves a character by its animations. Each move becomes a plan of steps, runs and turns; on every fixed step their
/// playback speed is chosen so that they carry the character over the planned distance in the planned time. It also
/// plays the shots, timed so that the racket meets the ball.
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

    Kestrune::MotionCycleController& MotionCycleController() const { return *_motionCycleController; }
    CharacterIKController& CharacterIK() const { return *_characterIK; }
    HeadIKController& CharacterHeadIK() const { return *_characterHeadIK; }

    // What it does now.

    MovementState CurrentMovementState() const;
    /// None while it stands or plays a shot.
    const std::shared_ptr<AnimatedMotion>& CurrentMotion() const;
    const std::shared_ptr<AnimatedMotion>& PreviousMotion() const;
    bool IsShotAnimationPlayed() const;
    /// The racket of the shot that it plays has met the ball.
    bool IsAfterShotImpactPhase() const { return _isAfterShotImpactPhase; }
    MovementState LastShotMovement() const { return _lastShotMovement; }
    bool IsContinuesMotionInExecution() const;
    /// Whoever reads it clears it.
    bool IsContinuesMotionEndedOnCurrentFrame = false;
    /// The meeting with the ball that it runs to, waits for, or will run to; may be none.
    std::shared_ptr<AdjustmentParametrs> GetExecutedOrDelayedOrQueuedAdjustmentParametrs() const;
    std::shared_ptr<AdjustmentParametrs> GetPreviousAdjustmentParametrs() const;
    /// Seconds until the shot that it plays lets it go.
    float GetCurrentRemainAnimationTime() const;

    void UpdateCurrentMotionPosition(Vector3 position) override;
    void StopAndSetPosition(Vector3 position, bool isUpdateAnimation) override;
    void Reset() override;
    bool IsGameMotionMode() const override;

    // Shots.

    void PlayReturnShot(const std::shared_ptr<AdjustmentParametrs>& adjustment) override;
    void PlayReturnShot(ShotTypes shotType) override;
    void OnShotAnimationEnd() override;
    void PlayServeShotAnimation(bool isBounceBall, bool isHitOnly, bool isOverhead, bool isAlternativeBounce) override;
    void OnServeTossStart();
    void OnServeTossEnd();
    /// Drops the shot that waits for its moment.
    void CancelAutoadjustmentDelay();
    /// Turns the shot that is being played into a slice.
    void SliceBlend(ShotHandTypes hand);
    bool IsSliced() const { return _isSliced; }
    static inline bool IsBlendSliceShots = false;

    /// Plays a cross-fade as it was recorded or scripted.
    void CrossfadeToAnimationState(const AnimationTransition& transition, int layer = 0);
    void SetFistPoseToLeftHand(bool isOn);
    /// Lessons keep the character in its common stance between serves.
    bool IsDontUseServeStence = false;

    // Developer views.
    std::string GetMotionTimingInfo() const;
    std::string GetMotionSpeedInfo() const;

    void Init(Character& character) override;
    void Enabled() override;
    void Disabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return OrderIn(StepRow::Movement); }

private:
    std::unique_ptr<Kestrune::MotionCycleController> _motionCycleController;
    std::unique_ptr<CharacterIKController> _characterIK;
    std::unique_ptr<HeadIKController> _characterHeadIK;
    std::unique_ptr<ShotSpeedController> _shotSpeedController;
    MovementState _lastShotMovement = MovementState::None;
    bool _isSliced = false;
    bool _isAfterShotImpactPhase = false;
};

} // namespace Orvanne::Kestrune
