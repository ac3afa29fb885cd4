#include "game/match/animation/MotionCycleController.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/adjustment/IAdjustmentExchange.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MotionPlanner.h"
#include "game/match/animation/SprintPlanner.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"

namespace Orvanne::Kestrune {

namespace {

bool IsFreeTurn(MovementState state)
{
    return state == MovementState::FreeTurnInMotion || state == MovementState::FreeRelaxedTurn;
}

/// Leaves the body turned away from the net.
bool DoesTurnBody(MovementState state)
{
    using enum MovementState;
    return (state >= Relaxed_1 && state <= Relaxed_4) || AnimationUtils::IsEmotion(state) || IsFreeTurn(state) ||
           state == TournamentCupWin;
}

/// The character stands when it is over: no stop needs to follow.
bool DoesEndStanding(MovementState state)
{
    using enum MovementState;
    return IsFreeTurn(state) || AnimationUtils::IsEmotion(state) || state == WalkBackwards || state == StopFromSprint ||
           AnimationUtils::IsDisapointment(state);
}

} // namespace

MotionSituation MotionCycleController::Situation() const
{
    MotionSituation now;
    now.Position = _character.RootTransform().Position();
    now.CourtSide = _system.CourtSide();
    now.CharacterSpeed = _system.CharacterSpeed();
    now.GameState = _system.GameState();
    now.MatchType = _system.MatchType();
    now.IsPointDecided = _system.IsPointDecided();
    now.MovementState = _currentMovementState;
    now.CycleState = CurrentCycleState;
    now.CurrentMotion = _currentMotion.get();
    now.AngleToTargetPos = _angleToTargetPos;
    return now;
}

std::shared_ptr<AnimatedMotion> MotionCycleController::CreateMotion(const MoveParams& request) const
{
    MotionSituation now = Situation();
    return MotionPlanner(now).CreateMotion(request);
}

DirectionChange MotionCycleController::GetDirectionChange(Vector3 targetPos, Vector3 startPos) const
{
    MotionSituation now = Situation();
    return MotionPlanner(now).GetDirectionChange(targetPos, startPos);
}

float MotionCycleController::TurnSprintDistanceInDirection(Vector3 targetPos) const
{
    MotionSituation now = Situation();
    return SprintPlanner(now).TurnSprintDistanceInDirection(targetPos);
}

float MotionCycleController::TurnSprintDurationInDirection(Vector3 targetPos) const
{
    MotionSituation now = Situation();
    return SprintPlanner(now).TurnSprintDurationInDirection(targetPos);
}

float MotionCycleController::CalculateCharacteNetDirection() const
{
    return AnimationUtils::CalcDirectionToNet(_character.RootTransform().Rotation().Yaw(), _system.CourtSide());
}

void MotionCycleController::ExecuteMotion(std::shared_ptr<AnimatedMotion> motion, const MoveParams& request)
{
    _currentMotion = std::move(motion);
    _targetPos = request.TargetPos;
    CurrentCycleState = request.Type;
    CalculateMovementDistanceAndAngle();
    _currentMotion->DistanceToTarget = _distance;
    if (_currentMotion->MotionParts.empty()) {
        _currentMotion->IsMotionExecuted = true;
        return;
    }
    PlayPart(*_currentMotion, 0, _angleToTargetPos);
}

void MotionCycleController::PlayPart(AnimatedMotion& motion, int index, float direction)
{
    motion.SetExecutedMotionPart(index);
    AnimatedMotionPart& part = *motion.ExecutedMotionPart();
    SetCurrentMovementState(part.MovementState);
    float corrected = CorrectDirection(motion, direction);
    if (index == 0) {
        _system.OnStartMotionExecution(corrected);
    } else if (_previousMovementState == MovementState::TurnSprint_NoJump &&
               part.MovementState == MovementState::Sprint) {
        part.AngleBlender.emplace(_system.MotionDirection(), motion.MotionParametrs.MotionCategories.TargetDirection,
                                  0.1f, Time::FixedDeltaTime());
    }
    _system.OnMovementStateChange(part, _previousMovementState, corrected);
}

float MotionCycleController::CorrectDirection(AnimatedMotion& motion, float direction) const
{
    MotionParametrs& parameters = motion.MotionParametrs;
    Vector3 position = _character.RootTransform().Position();
    if (DoesTurnBody(_previousMovementState)) {
        parameters.MotionStartBodyOrientation = CalculateCharacteNetDirection();
        parameters.UpdateTargetPos(parameters.TargetPos, position);
        float target = parameters.MotionCategories.TargetDirection;
        if (_previousMovementState != MovementState::FreeTurnInMotion) {
            return parameters.IsMotionWithCorrectedDirection
                       ? AnimationUtils::RecalculateDirectionAccordingToBodyOrientation(
                             parameters.MotionStartBodyOrientation, target)
                       : target;
        }
    }
    bool isWalking =
        _previousMovementState == MovementState::Walk || _previousMovementState == MovementState::FreeTurnInMotion;
    if (isWalking && IsFreeTurn(_currentMovementState)) {
        // The last turn of a walk ends with a look at the net.
        float toNet =
            AnimationUtils::CalculateAngleToTargetPos(position, {position.x, position.y, 0.0f}, _system.CourtSide());
        parameters.MotionCategories.TargetDirection = toNet;
        return toNet;
    }
    return direction;
}

void MotionCycleController::FixedStep()
{
    Slide();
    if (CurrentCycleState != CycleStates::Ready && CurrentCycleState != CycleStates::Shot) {
        CalculateMovementDistanceAndAngle();
    }
    if (!_currentMotion) {
        return;
    }
    EvaluateMotion(*_currentMotion);
    if (IsEndMotion()) {
        EndCurrentMotionExecution(false);
    } else {
        FollowRemotePlayer();
    }
}

void MotionCycleController::CalculateMovementDistanceAndAngle()
{
    if (_currentMotion) {
        _targetPos = _currentMotion->MotionParametrs.TargetPos;
    }
    Vector3 position = _character.RootTransform().Position();
    _distance = Distance(position, _targetPos);
    _angleToTargetPos = AnimationUtils::CalculateAngleToTargetPos(position, _targetPos, _system.CourtSide());
}

void MotionCycleController::EvaluateMotion(AnimatedMotion& motion)
{
    AnimatedMotionPart* part = motion.ExecutedMotionPart();
    motion.Duration += Time::FixedDeltaTime();
    motion.DistanceToTarget = Distance(_character.RootTransform().Position(), motion.MotionParametrs.TargetPos);
    if (!part) {
        return;
    }
    part->Duration += Time::FixedDeltaTime();

    const AnimatedMotionPart* next = motion.NextMotionPart();
    bool isOver;
    if (next && next->TriggerType == AnimatedMotionPart::TriggerTypes::DistanceToTarget) {
        isOver = next->TriggerDistance >= motion.DistanceToTarget;
    } else if (part->IsOneShot) {
        isOver = IsOneShotOver(*part);
    } else {
        isOver = part->Duration >= part->TargetDuration ||
                 (motion.IsDisapointmentWithRun && motion.DistanceToTarget <= 0.1f);
    }

    if (isOver && next) {
        SwitchToNextMovementState(motion);
    } else if (isOver && (part->IsOneShot || part->IsFixedDuration)) {
        motion.IsMotionExecuted = true;
    } else if (motion.MotionParametrs.CycleState == CycleStates::Response && motion.TimeToMotionEnd() <= 0.0f &&
               motion.DistanceToTarget <= 0.5f) {
        motion.IsMotionExecuted = true;
    }
}

bool MotionCycleController::IsOneShotOver(const AnimatedMotionPart& part) const
{
    if (part.IsConstantDirection) {
        return part.Duration >= part.TransitionStartTime;
    }
    const Animator& animator = _system.Animator();
    if (animator.IsInTransition()) {
        return false;
    }
    AnimatorStateInfo state = animator.CurrentState();
    float played = state.isLooping ? state.normalizedTime - std::floor(state.normalizedTime)
                                   : std::min(state.normalizedTime, 1.0f);
    return (1.0f - played) * state.length / state.speed <= part.TransitionStartTime;
}

void MotionCycleController::SwitchToNextMovementState(AnimatedMotion& motion)
{
    PlayPart(motion, static_cast<int>(motion.NextMotionPart() - motion.MotionParts.data()), _angleToTargetPos);
}

bool MotionCycleController::IsEndMotion() const
{
    const AnimatedMotionPart* part = _currentMotion->ExecutedMotionPart();
    float halfStep = _system.Animator().Velocity().Length() * Time::FixedDeltaTime() * 0.5f;
    return _currentMotion->IsMotionExecuted ||
           (_distance <= Coasting().Distance + std::max(halfStep, 0.02f) && CurrentCycleState != CycleStates::Ready &&
            CurrentCycleState != CycleStates::Shot && _currentMotion->MotionParametrs.IsStopMotionAtTargetPosition &&
            !(part && IsFreeTurn(part->MovementState)));
}

AnimatedMotion::Coasting MotionCycleController::Coasting() const
{
    // Into the shot, or into a stop, whose own steps count too.
    bool isShotNext = _currentMotion && _currentMotion->MotionParametrs.IsAutoAdjustmentMotion &&
                      _currentMotion->TimeToMotionEnd() < 0.3f;
    float speed = _system.Animator().Velocity().Length();
    return isShotNext ? AnimatedMotion::Coasting{speed * 0.1f, 0.0f}
                      : AnimatedMotion::Coasting{speed * 0.05f + 0.17f, 0.1f};
}

void MotionCycleController::EndCurrentMotionExecution(bool isMotionCanceled)
{
    if (!_currentMotion) {
        return;
    }
    MotionEndParams end;
    end.MotionTimeError = _currentMotion->Duration - _currentMotion->MotionParametrs.MoveTime;
    const MotionParametrs& parameters = _currentMotion->MotionParametrs;
    if (const auto& adjustment = parameters.MotionCategories.AdjustmentParametrs;
        adjustment && adjustment->AdjustmentPoint) {
        end.MotionTimeError -= adjustment->AdjustmentPoint->TimeBuffer;
        if (end.MotionTimeError >= -0.05f && end.MotionTimeError <= 0.0f && _system.CurrentBall()) {
            end.MotionTimeError = 0.0f;
        }
    }
    end.IsMotionCanceled = isMotionCanceled || parameters.IsDisapointmentMotionWithMovement;
    end.UseStopAnimation = !end.IsMotionCanceled && !DoesEndStanding(_currentMovementState);
    _previousMotion = std::move(_currentMotion);
    _currentMotion = nullptr;
    _system.OnMotionEnd(end);
}

/// The opponent's device says where its player meets the ball. One that still runs here long after that comes too late:
/// it slides there, so that it stands where the ball is hit.
void MotionCycleController::FollowRemotePlayer()
{
    const CharacterAutoAdjustment* remote = _system.AutoAdjustment();
    if (!_system.IsNetworked() || !_system.IsNetAgent() || CurrentCycleState != CycleStates::Response ||
        _currentMotion->TimeToMotionEnd() >= -0.5f || remote->RemoteAdjustmentParamsData.UsePredictAdjustment) {
        return;
    }
    EndCurrentMotionExecution(false);
    const Ball* ball = _system.CurrentBall();
    const AdjustmentParametrs* adjustment = ball ? ball->AdjustmentParameters().get() : nullptr;
    if (!adjustment || !adjustment->AdjustmentPoint || !remote->RemoteAdjustmentParamsData.IsReachable) {
        return;
    }
    Vector3 place = adjustment->AdjustmentPoint->CharacterPos;
    if (place.z > 0.0f && Distance(place, _character.RootTransform().Position()) > 1.0f) {
        _slide = place - _character.RootTransform().Position();
        constexpr float longest = 0.4f;
        float time = Clamp(ball->TimeToReturnHit(), 0.1f, longest);
        _slideSteps = static_cast<int>(time / Time::FixedDeltaTime());
        IAdjustmentExchange::Current().ShowBadConnection();
    }
}

void MotionCycleController::Slide()
{
    if (_slideSteps > 0) {
        SceneTransform& root = _character.RootTransform();
        Vector3 part = _slide / static_cast<float>(_slideSteps--);
        root.SetPosition(root.Position() + part);
        _slide -= part;
    }
}

void MotionCycleController::OnNewServe()
{
    _slideSteps = 0;
    _currentMotion = nullptr;
    _previousMotion = nullptr;
    _previousMovementState = MovementState::None;
    CurrentCycleState = CycleStates::Ready;
    _angleToTargetPos = 0.0f; // where it last walked says nothing about the point to come
}

void MotionCycleController::Reset()
{
    _currentMotion = nullptr;
    _currentMovementState = MovementState::Ready;
    _previousMovementState = MovementState::None;
    CurrentCycleState = CycleStates::Ready;
    _angleToTargetPos = 0.0f;
    _slideSteps = 0;
}

} // namespace Orvanne::Kestrune
