/*
 * Completes a motion plan that may contain a sprint by inserting turn, stop and waiting parts
 * around it and refitting speed and time. CompleteSprint works on the list of parts first and sets
 * the sprint's speed; PaceSprint then reads that speed to shape the pace, or puts a wait in front.
 * The parts and the motion's parameters are the shared state, so each step sees what the earlier
 * ones inserted. The situation is only read.
 */
#include "game/match/animation/SprintPlanner.h"

#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MotionSpeedFitting.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

// Null when the motion has no sprint. The pointer leads into the list of parts, so fetch it anew
// after an insertion, which can move them.
AnimatedMotionPart* SprintOf(AnimatedMotion& motion)
{
    return const_cast<AnimatedMotionPart*>(motion.GetMotionPartWithMovement(MovementState::Sprint));
}

} // namespace

void SprintPlanner::CompleteSprint(AnimatedMotion& motion) const
{
    using enum MovementState;
    if (motion.IsDisapointmentWithRun) {
        return;
    }
    bool isSprint = motion.ContainsMovementState(Sprint);
    MovementState previous = motion.MotionParametrs.MotionCategories.PreviousMovementState;
    // A character who already sprints or turns into a sprint needs no further turn, and a hard
    // change of direction gets none here.
    if (isSprint && !motion.IsHardDirectionChangeMotion() && previous != TurnSprint_NoJump && previous != Sprint) {
        TurnIntoSprint(motion, 0);
    }
    AddStopFromSprint(motion);
    // On the top side a stop may now stand in front of a sprint that got no turn above, for
    // instance because he was already sprinting. The turn then goes second, between stop and
    // sprint.
    if (isSprint && IsTop(_now.CourtSide) && !motion.IsHardDirectionChangeMotion() &&
        motion.MotionParts.front().MovementState == StopFromSprint &&
        !motion.ContainsMovementState(TurnSprint_NoJump)) {
        TurnIntoSprint(motion, 1);
    }
    // Comes last because it counts the turn and the stop that were inserted above.
    if (isSprint && !motion.MotionParametrs.IsAutoAdjustmentMotion) {
        TakeTimeForTurnAndStop(motion);
    }
}

// Adds up turn, sprint and stop, and only ever lengthens the move. With 10 metres in all, a turn
// of 1.5 metres in 0.6 seconds, a stop of 2.5 metres in 0.4 and a desired speed of 8, the
// remaining 6 metres at the capped 7.5 take 0.8, so MoveTime is at least 1.8 seconds.
void SprintPlanner::TakeTimeForTurnAndStop(AnimatedMotion& motion) const
{
    MotionParametrs& parameters = motion.MotionParametrs;
    float distance = parameters.TotalDistance;
    float time = 0.0f;
    if (motion.IsTurnSprintMotion()) {
        distance -= TurnSprintDistanceInDirection(parameters.TargetPos);
        time += TurnSprintDurationInDirection(parameters.TargetPos);
    }
    // Only a stop at the end counts here, where its trigger distance is ground the sprint needn't
    // cover.
    if (const AnimatedMotionPart& last = motion.MotionParts.back();
        last.MovementState == MovementState::StopFromSprint) {
        distance -= last.TriggerDistance;
        time += last.TransitionStartTime;
    }
    time += std::max(distance, 0.0f) / std::min(SprintOf(motion)->DesiredSpeed, MAX_SPRINT_SPEED);
    parameters.MoveTime = std::max(parameters.MoveTime, time);
}

// Inserts the turn at the index and speeds up the sprint to match. For 8 metres in 2 seconds and a
// turn of 1.2 metres in 0.8, 7 metres remain for 1.4 seconds: the sprint gets speed 5 if its table
// allows that, and a duration of 1.2.
void SprintPlanner::TurnIntoSprint(AnimatedMotion& motion, int index) const
{
    const MotionParametrs& parameters = motion.MotionParametrs;
    auto turn = AnimatedMotionPart::OneShot(MovementState::TurnSprint_NoJump);
    if (parameters.IsDisapointmentMotionWithMovement) {
        motion.MotionParts.insert(motion.MotionParts.begin() + index, turn);
        return;
    }
    // The sprint makes up for the time that the turn takes.
    float turnDuration = TurnSprintDurationInDirection(parameters.TargetPos);
    float distance = parameters.TotalDistance - (TurnSprintDistanceInDirection(parameters.TargetPos) - 0.2f);
    float time = parameters.RunTime - 0.75f * turnDuration;
    // At least 0.3 seconds must remain after the turn, which also keeps the divisor of the speed
    // below above zero.
    bool isPossible = distance > 0.0f && parameters.RunTime - turnDuration >= 0.3f;
    AnimatedMotionPart& sprint = *SprintOf(motion);
    motion.IsTurnSprintTimeCompensated = isPossible && distance <= sprint.MaxSpeedFromTable * time;
    if (isPossible) {
        motion.TurnSprintDuration = turnDuration;
        motion.IsClampWithCharacterSpeed = false;
    } else if (parameters.IsAutoAdjustmentMotion) {
        return; // a ball doesn't wait: he runs off as he stands
    }
    if (motion.IsTurnSprintTimeCompensated) {
        sprint.DesiredSpeed = distance / time;
        sprint.TargetDuration = parameters.RunTime - turnDuration;
    } else {
        // Even the top speed can't make up for the turn, so the sprint runs at the table's limit.
        sprint.DesiredSpeed = sprint.MaxSpeedFromTable;
    }
    // The sprint must be written before this, since the insertion can invalidate the reference to
    // it.
    motion.MotionParts.insert(motion.MotionParts.begin() + index, turn);
}

// Puts the stop at the end of a recovery or practice run, where it ends this sprint, or at the
// front, where it ends the previous motion and keeps that one's direction.
void SprintPlanner::AddStopFromSprint(AnimatedMotion& motion) const
{
    using enum MovementState;
    MotionParametrs& parameters = motion.MotionParametrs;
    const MotionCategories& move = parameters.MotionCategories;
    float direction = move.TargetDirection;
    auto stop = AnimatedMotionPart::AtDistance(
        StopFromSprint, AnimationCustomTables::GetStopFromSprintTriggerDistance(direction),
        AnimationCustomTables::GetStopFromSprintTransitionDuration(direction), 0.3f);
    stop.IsConstantDirection = true;

    bool isHardTurn = motion.IsHardDirectionChangeMotion();
    bool isRecovery = parameters.CycleState == CycleStates::Recover && motion.ContainsMovementState(Sprint) &&
                      !isHardTurn && !move.IsContinuesMotion;
    bool isPracticeRun =
        parameters.CycleState == CycleStates::Response && move.IsFastMotion && IsFreePractice(move.MatchType);
    if (isRecovery || isPracticeRun) {
        // The stop begins at a distance from the target and carries him on from there.
        parameters.IsStopMotionAtTargetPosition = false;
        if (_now.IsPointDecided) {
            stop.TransitionStartTime *= 2.0f;
        }
        motion.MotionParts.push_back(stop);
        return;
    }

    stop.UsePreviousMotionDirection = true;
    // A motion of a single part counts as stepping too, whatever its movement.
    bool isStepping = motion.ContainsMovementState(Shuffle) || motion.ContainsMovementState(ShuffleWide) ||
                      motion.ContainsMovementState(CrossStep) || motion.MotionParts.size() == 1;
    if (isHardTurn) {
        return;
    }
    if (move.IsResponceStopFromSprintMotion) {
        motion.MotionParts.insert(motion.MotionParts.begin(), stop);
    } else if (move.IsBackwardRun && isStepping) {
        motion.MotionParts.insert(motion.MotionParts.begin(), stop);
        // The stop uses up time before the backward run can begin, so it is taken from the plan's
        // budget.
        parameters.SpendTime(AnimationCustomTables::STOP_FROM_SPRINT_ANIMATION_DURATION, _now.CharacterSpeed);
    }
}

void SprintPlanner::PaceSprint(AnimatedMotion& motion) const
{
    AnimatedMotionPart* sprint = SprintOf(motion);
    if (!sprint || !motion.MotionParametrs.HaveTimeForMotion) {
        return;
    }
    // A forced sprint with spare time waits first; without a wait to plan, a recovery sprint gets
    // a growing pace instead.
    if (motion.IsForcedSprint && motion.MotionParametrs.MotionCategories.DirectionChange == DirectionChange::None) {
        StandBeforeSprint(motion, *sprint);
    } else if (motion.MotionParametrs.CycleState == CycleStates::Recover) {
        AccelerateSprint(motion.MotionParametrs, *sprint);
    }
}

void SprintPlanner::StandBeforeSprint(AnimatedMotion& motion, const AnimatedMotionPart& sprint) const
{
    const MotionParametrs& parameters = motion.MotionParametrs;
    float speed = MotionSpeedFitting::TableSpeed(sprint.MovementState, parameters.MotionCategories.TargetDirection);
    // Time left over if he ran at table speed: 9 metres at 6 within 2 seconds leave 0.39. A
    // remainder of 0.1 or less isn't worth a wait.
    float spare = parameters.RunTime - parameters.TotalDistance / speed - 0.11f;
    if (spare <= 0.1f) {
        return;
    }
    bool isStopping = motion.IsStopFromSprintMotion();
    const AnimatedMotionPart* playing = _now.CurrentMotion ? _now.CurrentMotion->ExecutedMotionPart() : nullptr;
    bool isRunning = IsTop(_now.CourtSide) && !isStopping && playing && playing->MovementState == MovementState::Sprint;
    auto stand = AnimatedMotionPart::Timed(isRunning ? MovementState::StopFromSprint : MovementState::Stop, spare);
    stand.UsePreviousMotionDirection = true;
    stand.TransitionStartTime = 0.0f;
    // An existing stop stays first, and the wait follows it.
    motion.MotionParts.insert(motion.MotionParts.begin() + (isStopping ? 1 : 0), stand);
}

// Start and end factors average 1, so the mean pace stays as planned. A desired speed of 6 starts
// at 0.83, which is the minimum of 5, and ends at 1.17, which is 7.
void SprintPlanner::AccelerateSprint(MotionParametrs& parameters, AnimatedMotionPart& sprint)
{
    float speed = sprint.DesiredSpeed;
    float playback =
        speed / MotionSpeedFitting::TableSpeed(sprint.MovementState, parameters.MotionCategories.TargetDirection);
    float start = std::max(StartAcceleration, MIN_SPRINT_SPEED / speed);
    float end = 2.0f - start;
    if (speed * end > MAX_SPRINT_SPEED) {
        float capped = MAX_SPRINT_SPEED / speed;
        // A capped end loses pace, and half the cut is the mean loss over an even rise. At speed 7
        // the end drops from 1.2 to 1.07; with playback 1 and 2 seconds that gives about 0.27.
        parameters.SprintAccelerationTimeCompensation = playback * (end - capped) * 0.5f * sprint.TargetDuration * 2.1f;
        end = capped;
    }
    // The floor matters for slow sprints: speed 4 starts at 1.25 and would end at 0.75.
    sprint.AccelerationCurve = {std::max(start, 0.8f), std::max(end, 0.8f), sprint.TargetDuration};
}

// Counts only the part of the turn's displacement that lies along the way to the target; sideways
// drift is dropped, and the result is never negative.
float SprintPlanner::TurnSprintDistanceInDirection(Vector3 targetPos) const
{
    float direction = AnimationUtils::CalculateAngleToTargetPos(_now.Position, targetPos, _now.CourtSide);
    Vector3 way = AnimationUtils::TennisDirectionToNormalizedVector(PlayerCourtSides::BottomPlayer, direction);
    return std::fabs(
        Dot(AnimationCustomTables::GetTurnToSprintBlendTreeDistanceInDirectionInterpolated(direction), way));
}

// Uses the same angle as the distance, so both describe the same turn.
float SprintPlanner::TurnSprintDurationInDirection(Vector3 targetPos) const
{
    float direction = AnimationUtils::CalculateAngleToTargetPos(_now.Position, targetPos, _now.CourtSide);
    return AnimationCustomTables::GetTurnSprintBlendTreeDurationInDirectionInterpolated(direction);
}

} // namespace Orvanne::Kestrune
