#pragma once

#include "game/match/animation/CharacterMotionEvents.h"
#include "game/match/animation/MotionSituation.h"

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;

/// Plans the motions of a character and steps through them: one is current until the character has arrived, the last
/// one stays readable.
class MotionCycleController
{
public:
    MotionCycleController(AnimatedMovementSystem& system, Character& character) : _system(system), _character(character)
    {
    }

    // What the character does.

    const std::shared_ptr<AnimatedMotion>& CurrentMotion() const { return _currentMotion; }
    const std::shared_ptr<AnimatedMotion>& PreviousMotion() const { return _previousMotion; }
    Kestrune::MovementState CurrentMovementState() const { return _currentMovementState; }
    Kestrune::MovementState PreviousMovementState() const { return _previousMovementState; }
    /// The one before it stays readable.
    void SetCurrentMovementState(Kestrune::MovementState state)
    {
        _previousMovementState = std::exchange(_currentMovementState, state);
    }
    CycleStates CurrentCycleState = CycleStates::Ready;
    /// Directions are fractions of a turn.
    float AngleToTargetPos() const { return _angleToTargetPos; }
    /// How it would come to rest if the motion ended now.
    AnimatedMotion::Coasting Coasting() const;
    /// Where the body looks.
    float CalculateCharacteNetDirection() const;
    MotionSituation Situation() const;

    // Planning.

    /// A plan that is made ahead: nothing moves yet.
    std::shared_ptr<AnimatedMotion> CreateMotion(const MoveParams& request) const;
    /// Whether a move from there to there would turn a run round at once.
    DirectionChange GetDirectionChange(Vector3 targetPos, Vector3 startPos) const;
    /// How far and how long the turn into a sprint carries the character towards the target.
    float TurnSprintDistanceInDirection(Vector3 targetPos) const;
    float TurnSprintDurationInDirection(Vector3 targetPos) const;

    // Running.

    void ExecuteMotion(std::shared_ptr<AnimatedMotion> motion, const MoveParams& request);
    void EndCurrentMotionExecution(bool isMotionCanceled);
    /// Forgets it, and tells nobody.
    void StopMotion() { _currentMotion = nullptr; }
    void OnNewServe();
    void Reset();
    void FixedStep();

private:
    void CalculateMovementDistanceAndAngle();
    void EvaluateMotion(AnimatedMotion& motion);
    bool IsOneShotOver(const AnimatedMotionPart& part) const;
    void SwitchToNextMovementState(AnimatedMotion& motion);
    void PlayPart(AnimatedMotion& motion, int index, float direction);
    float CorrectDirection(AnimatedMotion& motion, float direction) const;
    bool IsEndMotion() const;
    void FollowRemotePlayer();
    void Slide();

    AnimatedMovementSystem& _system;
    Character& _character;
    std::shared_ptr<AnimatedMotion> _currentMotion;
    std::shared_ptr<AnimatedMotion> _previousMotion;
    Kestrune::MovementState _currentMovementState = Kestrune::MovementState::Ready;
    Kestrune::MovementState _previousMovementState = Kestrune::MovementState::None;
    Vector3 _targetPos;
    float _angleToTargetPos = 0.0f;
    float _distance = 0.0f;
    /// What is left of the way, and the steps for it.
    Vector3 _slide;
    int _slideSteps = 0;
};

} // namespace Orvanne::Kestrune
