#pragma once

#include "game/match/animation/CharacterMotionEvents.h"
#include "game/match/characters/CharacterComponent.h"
#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne::Kestrune {

class Ball;
class CharacterAutoAdjustment;
struct HitBallEventArgs;
struct NewServeEventArgs;

/// Where a move leads.
struct MovePoint
{
    Vector3 Position;
    CycleStates MotionType = CycleStates::None;
    bool IsFastMotion = false;
};

/// What a request to move may say besides its target.
struct MoveOptions
{
    /// `None` lets the state of the game decide.
    CycleStates CycleState = CycleStates::None;
    /// While this move runs, later requests wait.
    bool IsDelayNextMotion = false;
    /// Keeps the target on the character's half, away from the net.
    bool IsCorrectMovePoint = true;
    bool IsFastMotion = false;
    bool IsContinuesMotion = false;
    std::shared_ptr<Kestrune::AdjustmentParametrs> AdjustmentParametrs = nullptr;
    std::function<void()> MotionEndCallback = nullptr;
};

/// Takes every request to move a character and lets one motion run at a time: a request waits behind a shot that is
/// being played, and a run to the ball is not displaced by a command. It also tells how the character recovers between
/// its shots.
class CharacterMotion : public CharacterComponent
{
public:
    // Shared by both characters; listeners tell them apart by court side.
    static inline StaticEvent<const CharacterMoveToEventArgs&> CharacterMoveTo_E;
    static inline StaticEvent<const SetMovePointEventArgs&> SetMovePoint_E;
    static inline StaticEvent<const MotionEndEventArgs&> MotionEnd_E;
    static inline StaticEvent<const StopAndSetPositionEventArgs&> StopAndSetPosition_E;
    static inline StaticEvent<const RecoveryStatusEventArgs&> RecoveryStatus_E;

    enum class GlobalAnimationStates
    {
        GameLocomotion,
        ClubViewAnimations
    };

    // Moving.

    void SetMovePoint(Vector3 targetPos, MoveOptions options = {});
    /// To its place for the next point.
    void MoveToAfterpointPos(Vector3 position, std::function<void()> motionEndCallback);
    /// Steers the running motion elsewhere.
    virtual void UpdateCurrentMotionPosition(Vector3 position) = 0;
    /// At once, facing the net.
    virtual void StopAndSetPosition(Vector3 position, bool isUpdateAnimation);
    void SetPosition(Vector3 position);
    /// Faces the net.
    void ResetCharacterRotation();
    /// Drops the move that waits.
    void CancelDelayMotion();
    /// The running move holds no later one back any more.
    void StopDelayingNextMotion() { _isDelayingNextMotion = false; }
    /// Drops every move, and what the component does besides.
    void ResetState();
    virtual void Reset() = 0;
    /// Off: every request is ignored.
    bool IsExecuteMotions = true;

    // Where it goes.

    const std::optional<MovePoint>& NextMovePoint() const { return _nextMovePoint; }
    const std::optional<MovePoint>& ExecutedMovePoint() const { return _executedMovePoint; }
    /// Back into position: now, or after the stroke.
    bool IsSentToRecover() const
    {
        const auto& move = _nextMovePoint ? _nextMovePoint : _executedMovePoint;
        return move && move->MotionType == CycleStates::Recover;
    }
    void SetMovePoints(std::optional<Vector3> next, std::optional<Vector3> executed);
    /// Asks for the same move again: a paused recording goes on from here.
    void ApplyCurrentPoints();
    /// The move that waits; none when there is none.
    const MoveParams* QueueMoveParams() const { return _queuedMove ? &*_queuedMove : nullptr; }

    // Playing.

    virtual void PlayReturnShot(const std::shared_ptr<AdjustmentParametrs>& adjustment) = 0;
    /// Without an adjustment.
    virtual void PlayReturnShot(ShotTypes shotType) = 0;
    virtual void PlayServeShotAnimation(bool isBounceBall, bool isHitOnly, bool isOverhead,
                                        bool isAlternativeBounce) = 0;
    /// A shot is being played, or something else that the next move has to wait for.
    bool BreakHit() const
    {
        return IsHitAnimation() || _isDelayingNextMotion || IsDelayNextMotionDueCurrentAnimation();
    }
    virtual bool IsHitAnimation() const = 0;
    /// It stands ready: neither moves nor hits.
    virtual bool IsIdleAnimation() const = 0;
    /// The shot lets the character go; its game behaviour is told.
    virtual void OnShotAnimationEnd();
    /// The hand that a shot to there is played with.
    ShotHandTypes GetShotHandType(Vector3 shotTarget) const;
    /// The body plays matches, not the club.
    bool IsGameMotionMode() const { return _animationState == GlobalAnimationStates::GameLocomotion; }
    void SetGlobalAnimationState(GlobalAnimationStates state);

    virtual MovementState CurrentMovementState() const = 0;
    /// None while it stands or plays a shot.
    virtual const std::shared_ptr<AnimatedMotion>& CurrentMotion() const = 0;
    /// Of its last motion, when that led to a ball.
    virtual std::shared_ptr<AdjustmentParametrs> GetPreviousAdjustmentParametrs() const = 0;
    /// Seconds until the shot that it plays lets it go.
    virtual float GetCurrentRemainAnimationTime() const = 0;

    // What it can do.

    bool IsFastMotionPossibleForCharacter() const;
    bool IsGameStateAllowedFastRecovery() const;
    /// Seconds to a target at the pace of a recovery: no sooner than the ball asks for.
    float CalcRecoveryMoveTime(Vector3 targetPos, bool isFastMotion, bool isMaximumSpeed) const;
    /// Moves a target that is beyond the net, or too near to it, back along the way there.
    void CorrectMovePoint(Vector3& targetPos) const;
    /// Moves a point out of the buffer that no character may stand in, and so much further.
    Vector3 CorrectPointWithNetBuffer(Vector3 point, float additionalShift) const;
    /// Degrees, 0 to 360.
    float GetOrientation() const;
    /// Degrees that it looks away from the nearest point of the net.
    float GetAngleToNet() const;

    bool IsRecoveryMotionExecuted() const
    {
        return _recoveryState == RecoveryExecutionState::Executed ||
               _recoveryState == RecoveryExecutionState::ExecutedFastRecovery;
    }
    std::string GetRecoveryLog() const;

    // How it stands in the match.

    GameStates GameState() const;
    /// None between points.
    static Ball* CurrentBall();
    static MatchTypes MatchType();
    /// None for a character that nobody sends to the ball.
    const CharacterAutoAdjustment* AutoAdjustment() const { return _autoAdjustment; }
    /// The opponent plays on another device.
    static bool IsNetworked();
    /// Plays what the opponent's device tells.
    bool IsNetAgent() const;
    /// Runs as fast as its ball needs.
    bool IsAlwaysInTime() const;
    /// Metres a second; a volley boost may help for a moment.
    float CharacterSpeed(bool isBoosted = false) const;

    void Init(Character& character) override;
    void Enabled() override;
    void FixedStep() override;

protected:
    virtual Routine Move(MoveParams request) = 0;
    virtual bool IsDelayNextMotionDueCurrentAnimation() const = 0;
    virtual void OnNewServe(const NewServeEventArgs&) { ResetRecovery(); }
    virtual void OnGoal();
    virtual void OnMatchEnd() { DropQueuedMove(); }

    void InvokeMotionEndCallback();
    /// None clears it.
    void SetExecutedMovePoint(std::optional<MovePoint> point, const MoveParams* move = nullptr);
    void SetNextMovePoint(std::optional<MovePoint> point, const MoveParams* move = nullptr);
    bool CorrectAndCheckAvaliabilityOfMovePosition(Vector3& targetPos, bool isCorrected) const;

    std::optional<MovePoint> _executedMovePoint;

private:
    enum class RecoveryExecutionState
    {
        NotExecuted,
        Executed,
        ExecutedFastRecovery
    };

    void RaiseSetMovePoint(const std::optional<MovePoint>& point, bool isExecuted, const MoveParams* move) const;
    CycleStates GetMoveType() const;
    float GetMotionTime(const MoveParams& move, bool& haveTimeForMotion) const;
    Routine ReleaseMove();
    float LongestWait(const MoveParams& move) const;
    void DropQueuedMove();

    void OnPreHitBall(HitBallEventArgs& args);
    void OnHitBall(HitBallEventArgs& args);
    void ResetRecovery();

    const CharacterAutoAdjustment* _autoAdjustment = nullptr;
    OwnedFixedRoutine _delayedMove;
    OwnedFixedRoutine _move;
    std::optional<MoveParams> _queuedMove;
    std::function<void()> _motionEndCallback;
    std::optional<MovePoint> _nextMovePoint;
    GlobalAnimationStates _animationState = GlobalAnimationStates::GameLocomotion;
    bool _isDelayingNextMotion = false;
    RecoveryExecutionState _recoveryState = RecoveryExecutionState::NotExecuted;
    /// Seconds since its shot without a target to recover to.
    float _recoveryDelayTimer = 0.0f;
};

} // namespace Orvanne::Kestrune
