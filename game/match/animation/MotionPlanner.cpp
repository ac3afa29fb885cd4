/*
 * Turns a move request and the current situation into an animated motion, which is a list of parts
 * with the times and speeds they must meet. BeginMotion copies the request, lets Categorise
 * measure direction, distance and speed, and then picks parts by cycle state. CompleteMotion has
 * to follow, because it compares what those parts can do with the speed needed and then stretches
 * the plan or puts a run in its place. The situation is held by reference and read throughout, so
 * it must outlive the planner. Directions are fractions of a full turn: 0 and 1 lead to the net,
 * 0.25 right, 0.5 back and 0.75 left.
 */
#include "game/match/animation/MotionPlanner.h"

#include "engine/runtime/Time.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MotionSpeedFitting.h"
#include "game/match/animation/SprintPlanner.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

// A sprint must have covered more than this before a new target can cause a hard turn. With 6 m
// planned and 5.5 m left, only 0.5 m is done and the change counts as None.
constexpr float CHANGE_DIRECTION_HARD_DISTANCE_TRESHOLD = 1.0f;

// Both bounds are exclusive: a direction of exactly 0.25 is not yet Backwards in Categorise, and
// 0.125 is not yet Lateral.
bool IsWithin(float value, float min, float max)
{
    return value > min && value < max;
}

// Null when the move has no adjustment or the adjustment has no point, which the planner takes as
// "there is no ball". The pointer is borrowed from the categories, so it must not be kept beyond
// them.
AdjustmentPoint* PointOf(const MotionCategories& categories)
{
    return categories.AdjustmentParametrs ? categories.AdjustmentParametrs->AdjustmentPoint.get() : nullptr;
}

// Anything but the two sideways changes gives the backwards turn, even None, so callers check for
// None first.
MovementState HardTurn(DirectionChange change)
{
    return change == DirectionChange::FastToRight  ? MovementState::ChangeHardToRight
           : change == DirectionChange::FastToLeft ? MovementState::ChangeHardToLeft
                                                   : MovementState::BlendTreeFastTurnBackwards;
}

MovementState SelectShuffleOrShuffleWide(const MotionParametrs& parameters)
{
    float shuffle = MotionSpeedFitting::TableSpeed(MovementState::Shuffle, parameters.MotionCategories.TargetDirection);
    return parameters.DesiredMotionSpeed > 1.3f * shuffle ? MovementState::ShuffleWide : MovementState::Shuffle;
}

// The difference is the average speed that the steps lack, so zero or less means that they arrive
// in time.
bool IsMotionSequnceExecutable(AnimatedMotion& steps)
{
    return MotionSpeedFitting::CalcMotionAverageSpeedDifference(steps.MotionParts, steps.MotionParametrs) <= 0.0f;
}

/// The fastest pair of steps there is: one cross step, then as wide as it goes.
void FallBackToWideShuffle(AnimatedMotion& steps)
{
    if (IsMotionSequnceExecutable(steps)) {
        return;
    }
    const MotionCategories& move = steps.MotionParametrs.MotionCategories;
    float time = steps.MotionParametrs.RunTime;
    bool isLongRun = move.SpeedCategory == SpeedCategory::Fast && move.DistanceCategory == DistanceCategory::Far;
    // The cross step is capped by the run time, so the wide shuffle never gets a negative
    // duration. A long fast run of 1.2 s splits into 0.4 s and 0.8 s; a run of 0.15 s leaves
    // nothing for the shuffle.
    float oneStep = std::min(isLongRun ? 0.4f : 0.2f, time);
    steps.MotionParts = {AnimatedMotionPart::Timed(MovementState::CrossStep, oneStep),
                         AnimatedMotionPart::Timed(MovementState::ShuffleWide, time - oneStep)};
}

/// Almost straight to the net a sprint is better than a wide shuffle.
void SprintStraightToNet(AnimatedMotion& steps, float minDistance, bool isTurningIntoSprint)
{
    const MotionCategories& move = steps.MotionParametrs.MotionCategories;
    // Directions wrap round at the net, so both ends of the range have to be tested: 0.05 and 0.95
    // are equally straight.
    bool isStraight = move.TargetDirection < 0.1f || move.TargetDirection > 0.9f;
    // Only plans that already need the widest steps are replaced; slower ones keep theirs. A
    // character that is just turning into a sprint may go on with it over any distance.
    if (isStraight && steps.ContainsMovementState(MovementState::ShuffleWide) &&
        (steps.MotionParametrs.TotalDistance > minDistance || isTurningIntoSprint)) {
        steps.MotionParts = {AnimatedMotionPart::Timed(MovementState::Sprint, 1.0f)};
    }
}

/// Some shots are played out of a sprint only.
void ForceSprint(AnimatedMotion& steps)
{
    const MotionCategories& move = steps.MotionParametrs.MotionCategories;
    const AdjustmentPoint* point = PointOf(move);
    // Without a ball nothing is forced, not even by the developer switch.
    if (!point) {
        return;
    }
    // Leaves out the ways almost straight to the net and, between 0.4 and 0.6, almost straight
    // back. A shot between the legs asks for the sprint in every direction.
    bool isSideways = IsWithin(move.TargetDirection, 0.1f, 0.4f) || IsWithin(move.TargetDirection, 0.6f, 0.9f);
    bool isAskedFor =
        point->AdjustmentShotType == AdjustmentShotTypes::Shot_BetweenTheLegs ||
        (isSideways && AnimationCustomTables::DoForceSprintForThisAdjustmentShotTypes(point->AdjustmentShotType));
    // The developer switch skips the tests of shot, distance and steps. Otherwise the sprint
    // replaces only plans that contain a wide shuffle.
    if (MotionPlanner::DeveloperForceSprint ||
        (isAskedFor && steps.MotionParametrs.TotalDistance >= AnimationCustomTables::GetMinRadiusForForceSprint() &&
         steps.ContainsMovementState(MovementState::ShuffleWide))) {
        steps.MotionParts = {MotionSpeedFitting::RunningPart(MovementState::Sprint, steps.MotionParametrs.RunTime,
                                                             steps.MotionParametrs)};
        // AddResponseMotionParts reads this to decide whether a hard turn goes in front.
        steps.IsForcedSprint = true;
    }
}

} // namespace

std::shared_ptr<AnimatedMotion> MotionPlanner::CreateMotion(const MoveParams& request) const
{
    std::shared_ptr<AnimatedMotion> motion = BeginMotion(request);
    CompleteMotion(*motion);
    // Cleared last, since the choice of parts reads the ball's point through it. From here on
    // PointOf gives null for this motion.
    motion->MotionParametrs.MotionCategories.AdjustmentParametrs = nullptr;
    return motion;
}

std::shared_ptr<AnimatedMotion> MotionPlanner::BeginMotion(const MoveParams& request) const
{
    auto motion = MakePooled<AnimatedMotion>();
    MotionParametrs& parameters = motion->MotionParametrs;
    parameters.TargetPos = request.TargetPos;
    parameters.CycleState = request.Type;
    parameters.CourtSide = _now.CourtSide;
    parameters.TotalTime = request.TotalTime;
    // Both start equal; Categorise then lets turns and stops take their share from RunTime.
    parameters.MoveTime = parameters.RunTime = request.MoveTime;
    parameters.HaveTimeForMotion = request.HaveTimeForMotion || request.Type == CycleStates::PreServe;
    parameters.IsAutoAdjustmentMotion = request.IsAutoadjustment();
    // Must come before the switch, whose branches depend on the categories and on the corrected
    // RunTime and speed.
    Categorise(parameters, request);
    const MotionCategories& categories = parameters.MotionCategories;
    // Only a move that breaks off a response or a recovery has an old direction to blend from;
    // otherwise the blender stays empty.
    if (categories.IsInterruptPreviousMotion) {
        motion->AngleBlender.emplace(categories.PreviousDirection, categories.TargetDirection, 0.05f,
                                     Time::FixedDeltaTime());
    }

    switch (request.Type) {
    case CycleStates::Ready:
        motion->MotionParts.push_back(AnimatedMotionPart::Timed(MovementState::Ready, 0.0f));
        break;
    case CycleStates::Shot:
        motion->MotionParts.push_back(AnimatedMotionPart::Timed(MovementState::TopspinForehandShot, 0.0f));
        break;
    case CycleStates::Response:
        // Only a ball can be missed: a commanded run without enough time simply comes late.
        if (parameters.HaveTimeForMotion || !PointOf(categories)) {
            AddResponseMotionParts(*motion);
        } else {
            AddDispointmentMotionParts(*motion);
        }
        break;
    case CycleStates::Recover:
        if (categories.IsServePreparation()) {
            AddServePreparationMotionParts(*motion);
        } else {
            AddRecoveryMotionParts(*motion);
        }
        break;
    // These kinds leave the list of parts empty, so later steps must not count on a first part.
    case CycleStates::PreServe:
    case CycleStates::Custom:
    case CycleStates::None:
        break;
    }
    return motion;
}

// The order of the steps matters: a stop from a sprint moves the start, the start gives the
// distance, the distance gives the speed, and lost time corrects that speed before the classes are
// chosen.
void MotionPlanner::Categorise(MotionParametrs& parameters, const MoveParams& request) const
{
    MotionCategories& move = parameters.MotionCategories;
    move.StartPos = _now.Position;
    move.PreviousMovementState = _now.MovementState;
    move.PreviousDirection = _now.AngleToTargetPos;
    move.TargetDirection = AnimationUtils::CalculateAngleToTargetPos(_now.Position, request.TargetPos, _now.CourtSide);
    move.CharacterGamestate = _now.GameState;
    move.MatchType = _now.MatchType;
    move.IsFastMotion = request.IsFastMotion;
    move.IsContinuesMotion = request.IsContinuesMotion;
    move.IsInterruptPreviousMotion =
        _now.CycleState == CycleStates::Response || _now.CycleState == CycleStates::Recover;
    move.AdjustmentParametrs = request.AdjustmentParametrs;
    const AnimatedMotionPart* playing = _now.CurrentMotion ? _now.CurrentMotion->ExecutedMotionPart() : nullptr;
    move.PreviousSpeed = playing ? playing->DesiredSpeed : 0.0f;
    parameters.TotalDistance = Distance(_now.Position, request.TargetPos);

    if (_now.MovementState == MovementState::Sprint && _now.CurrentMotion) {
        float runDirection = _now.CurrentMotion->MotionParametrs.MotionCategories.TargetDirection;
        // Compares the new way with the one the sprint was planned for, while isTurning below
        // compares it with the current angle to the old target. 0.208 of a turn is about 75
        // degrees.
        bool isTurned = AnimationUtils::DirectionsDiff(runDirection, move.TargetDirection) > 0.208f;
        move.IsBackwardRun = runDirection >= 0.26f && runDirection <= 0.74f;
        // All conditions must hold: a short way back, after a run that also led back, with a clear
        // turn between them. From a run at 0.3 to a target at 0.6 and 3 m away the difference is
        // 0.3, so RunInstead will shuffle rather than sprint.
        move.ForbidSprint = parameters.TotalDistance < 5.0f && move.TargetDirection >= 0.26f &&
                            move.TargetDirection <= 0.74f && move.IsBackwardRun && isTurned;
        bool isTurning = AnimationUtils::DirectionsDiff(move.PreviousDirection, move.TargetDirection) > 0.3f;
        if (UseStopFromSprintAnimation && request.Type == CycleStates::Response &&
            (isTurned || (isTurning && request.HaveTimeForMotion))) {
            // The stop animation itself carries the character on, so the new way begins where it
            // ends and the distance is measured again from there.
            move.StartPos +=
                AnimationCustomTables::GetStopFromSprintRootmotionInDirection(move.PreviousDirection, _now.CourtSide);
            move.IsResponceStopFromSprintMotion = true;
            parameters.TotalDistance = Distance(move.StartPos, request.TargetPos);
        }
    }
    float distance = parameters.TotalDistance;
    // Expects a positive MoveTime, as the speed is the distance divided by it: 6 m in 0.5 s ask
    // for 12 m/s.
    parameters.DesiredMotionSpeed = distance / parameters.RunTime;
    if (move.IsResponceStopFromSprintMotion) {
        parameters.SpendTime(AnimationCustomTables::STOP_FROM_SPRINT_ANIMATION_DURATION, _now.CharacterSpeed);
    }

    move.DirectionChange = GetDirectionChange(request.TargetPos, move.StartPos);
    // The point of a ball overrides the change worked out above, and then no time is taken for a
    // turn here. Only moves without a ball, other than serve preparations, pay for it.
    if (const AdjustmentPoint* point = PointOf(move)) {
        move.DirectionChange = point->DirectionChageType;
        move.CanPlayDisapointmentInMotion = point->CanPlayDisapointmentWithMotion;
    } else if (move.DirectionChange != DirectionChange::None && !move.IsServePreparation()) {
        parameters.SpendTime(move.DirectionChange == DirectionChange::FastToBack
                                 ? AnimationCustomTables::CHANGE_HARD_ANIMATION_DURATION_TO_BACK
                                 : AnimationCustomTables::CHANGE_HARD_ANIMATION_DURATION,
                             _now.CharacterSpeed);
    }

    float direction = move.TargetDirection;
    // Read after the time for stops and turns has been spent, so that the speed class reflects the
    // run that is left.
    float speed = parameters.DesiredMotionSpeed;
    move.MovementCategory = IsWithin(direction, 0.125f, 0.375f) || IsWithin(direction, 0.625f, 0.875f)
                                ? MovementCategory::Lateral
                                : MovementCategory::NotLateral;
    move.DirectionCategory =
        IsWithin(direction, 0.25f, 0.75f) ? DirectionCategory::Backwards : DirectionCategory::Forwards;
    // Both radii themselves belong to Mid: exactly 1 m and exactly 2.5 m are neither Near nor Far.
    move.DistanceCategory = distance > MID_DISTANCE_RADIUS    ? DistanceCategory::Far
                            : distance < NEAR_DISTANCE_RADIUS ? DistanceCategory::Near
                                                              : DistanceCategory::Mid;
    // 6 m in 2 s are 3 m/s and so Urgent. Exactly 4 m/s is still Urgent, and both 1 and 2 m/s are
    // Natural.
    move.SpeedCategory = speed > 4.0f   ? SpeedCategory::Fast
                         : speed > 2.0f ? SpeedCategory::Urgent
                         : speed < 1.0f ? SpeedCategory::Preparation
                                        : SpeedCategory::Natural;
    // The two sides face each other, so a growing x is to the right for the bottom player and to
    // the left for the other; the comparison with IsBottom flips it.
    move.IsMotionToRight = (move.StartPos.x < request.TargetPos.x) == IsBottom(_now.CourtSide);
}

DirectionChange MotionPlanner::GetDirectionChange(Vector3 targetPos, Vector3 startPos) const
{
    const AnimatedMotion* run = _now.CurrentMotion;
    // Only a sprint that is well under way needs a hard turn; standing characters and other steps
    // can simply set off.
    if (!run || _now.MovementState != MovementState::Sprint ||
        run->MotionParametrs.TotalDistance - run->DistanceToTarget <= CHANGE_DIRECTION_HARD_DISTANCE_TRESHOLD) {
        return DirectionChange::None;
    }
    float before = _now.AngleToTargetPos;
    float after = AnimationUtils::CalculateAngleToTargetPos(startPos, targetPos, _now.CourtSide);
    bool wasRight = IsWithin(before, 0.125f, 0.375f);
    bool wasLeft = IsWithin(before, 0.625f, 0.875f);
    // Side to side is tested before the turn to the back, because the ranges overlap: from 0.8 to
    // 0.3 would also pass the last test, but it gives FastToRight.
    if (wasLeft && IsWithin(after, 0.125f, 0.375f)) {
        return DirectionChange::FastToRight;
    }
    if (wasRight && IsWithin(after, 0.625f, 0.875f)) {
        return DirectionChange::FastToLeft;
    }
    // Forwards reaches from 0.75 over the net to 0.25, both included. From 0.9 to 0.5 the
    // difference is 0.4, which is FastToBack; from 0.95 to 0.05 it is only 0.1 across the wrap,
    // which is None.
    bool wasForwards = before >= 0.75f || before <= 0.25f;
    return wasForwards && AnimationUtils::DirectionsDiff(before, after) >= 0.25f ? DirectionChange::FastToBack
                                                                                 : DirectionChange::None;
}

void MotionPlanner::AddResponseMotionParts(AnimatedMotion& motion) const
{
    using Part = AnimatedMotionPart;
    using enum MovementState;
    const MotionParametrs& parameters = motion.MotionParametrs;
    const MotionCategories& move = parameters.MotionCategories;
    float time = parameters.RunTime;

    // A near target is reached in one kind of step, as is a fast sideways move over middle
    // distance. The rest is split in halves and falls back to wider steps if those are too slow.
    if (move.IsNearDistance()) {
        motion.MotionParts = {Part::Timed(move.IsUrgent() ? ShuffleWide : CrossStep, time)};
    } else if (move.IsMidDistance() && move.SpeedCategory == SpeedCategory::Fast && move.IsLateral()) {
        motion.MotionParts = {Part::Timed(ShuffleWide, time)};
    } else {
        MovementState second = move.IsUrgent() ? ShuffleWide : SelectShuffleOrShuffleWide(parameters);
        motion.MotionParts = {Part::Timed(CrossStep, time * 0.5f), Part::Timed(second, time * 0.5f)};
        FallBackToWideShuffle(motion);
    }
    // Both sprint rules look for a wide shuffle, so they run after the steps are chosen. Where
    // this one has put in its sprint, the next finds no shuffle left and changes nothing unless
    // the developer switch is on.
    SprintStraightToNet(motion, 4.0f, IsTurningIntoSprint());
    ForceSprint(motion);
    if (motion.IsForcedSprint && move.DirectionChange != DirectionChange::None) {
        // Put in after ForceSprint, which replaces the whole list and would drop a turn added
        // earlier.
        motion.MotionParts.insert(motion.MotionParts.begin(), Part::OneShot(HardTurn(move.DirectionChange)));
    }
    const AdjustmentPoint* point = PointOf(move);
    motion.UseBoostSpeedModify = point && point->UseBoostSpeedModify;
}

void MotionPlanner::AddDispointmentMotionParts(AnimatedMotion& motion) const
{
    using Part = AnimatedMotionPart;
    using enum MovementState;
    MotionParametrs& parameters = motion.MotionParametrs;
    const MotionCategories& move = parameters.MotionCategories;
    // BeginMotion comes here only when there is a point, so it is used without a check.
    const AdjustmentPoint& point = *PointOf(move);
    float time = parameters.RunTime;

    MovementState reaction = Disapointment;
    if (point.DisapointmentType == AdjustmentDisapointmentTypes::DisapointmentWithShot) {
        bool isForehand = point.HandType == ShotHandTypes::Forehand;
        reaction = isForehand ? VeryDifficultForehandWithSprintDissapapointment
                              : VeryDifficultBackhandWithSprintDissapapointment;
        parameters.IsStopMotionAtTargetPosition = false;
        constexpr float reactionTime = 0.5f;
        if (time > reactionTime) {
            // It runs on past the ball and swings at it.
            constexpr float runOn = 1.0f;
            motion.IsDisapointmentWithRun = true;
            // With 1 s to run, the sprint lasts 1 - 0.5 + 1 = 1.5 s and the swing 0.5 s. Together
            // that is 2 s, which is why the three times below each grow by runOn. With 0.5 s or
            // less there is no such run, and the swing goes through the common ending below.
            motion.MotionParts.push_back(
                MotionSpeedFitting::RunningPart(Sprint, time - reactionTime + runOn, parameters));
            parameters.TotalTime += runOn;
            parameters.MoveTime += runOn;
            parameters.RunTime += runOn;
            Part& part = motion.MotionParts.emplace_back(Part::OneShot(reaction));
            part.TargetDuration = reactionTime;
            part.IsFixedDuration = true;
            return;
        }
    } else if (point.DisapointmentType == AdjustmentDisapointmentTypes::StretchShot &&
               move.DirectionChange == DirectionChange::None && !point.IsSmashPoint) {
        bool isForehand = move.AdjustmentParametrs->HandPositioningType == ShotHandTypes::Forehand;
        reaction = isForehand ? MissServeForehand : MissServeBackhand;
    }

    // A character that may react on the move sprints for at most 0.7 s and shows its reaction
    // afterwards, through AfterMotionMovement and not as a part. Otherwise the reaction is the
    // only part, blended in faster close to the net.
    if (move.CanPlayDisapointmentInMotion) {
        Part& run = motion.MotionParts.emplace_back(Part::Timed(Sprint, std::min(time, 0.7f)));
        run.IsFixedDuration = true;
        parameters.IsDisapointmentMotionWithMovement = true;
        motion.AfterMotionMovement = reaction;
    } else {
        motion.MotionParts.push_back(Part::OneShot(reaction, _now.DistanceToNet() < 2.0f ? 0.1f : 0.3f));
        parameters.IsDisapointmentMotion = true;
        parameters.IsStopMotionAtTargetPosition = false;
    }
}

void MotionPlanner::AddRecoveryMotionParts(AnimatedMotion& motion) const
{
    using Part = AnimatedMotionPart;
    using enum MovementState;
    const MotionParametrs& parameters = motion.MotionParametrs;
    const MotionCategories& move = parameters.MotionCategories;
    float time = parameters.RunTime;

    // For example, 3 m at 0.3 in 1.2 s is lateral but not forwards, so it begins with CrossStep2.
    MovementState first = move.IsNearDistance()                    ? Adjust
                          : move.IsLateral() && !move.IsForwards() ? CrossStep2
                                                                   : CrossStep;
    MovementState second = !move.IsUrgent()   ? SelectShuffleOrShuffleWide(parameters)
                           : move.IsLateral() ? ShuffleWide
                                              : CrossStep2;
    motion.MotionParts = {Part::Timed(first, 0.7f * time), Part::Timed(second, 0.3f * time)};
    // First a longer share for a wide shuffle is tried, and only if that is still too slow does
    // the fallback shorten the cross step to its minimum.
    if (!IsMotionSequnceExecutable(motion)) {
        motion.MotionParts = {Part::Timed(CrossStep, 0.4f * time), Part::Timed(ShuffleWide, 0.6f * time)};
        FallBackToWideShuffle(motion);
    }
    SprintStraightToNet(motion, 2.5f, IsTurningIntoSprint());

    // The turn goes in last, because the choices above replace the whole list. They also judge the
    // speed of the steps alone, without the turn.
    if (move.DirectionChange != DirectionChange::None) {
        float transition = move.DirectionChange == DirectionChange::FastToBack ? 0.2f : 0.3f;
        Part turn = Part::OneShot(HardTurn(move.DirectionChange), transition);
        turn.UsePreviousMotionDirection = true;
        motion.MotionParts.insert(motion.MotionParts.begin(), turn);
    }
}

void MotionPlanner::AddServePreparationMotionParts(AnimatedMotion& motion) const
{
    using Part = AnimatedMotionPart;
    using enum MovementState;
    MotionParametrs& parameters = motion.MotionParametrs;
    const MotionCategories& move = parameters.MotionCategories;
    float time = parameters.RunTime;

    if (_now.GameState == GameStates::PrepareReceiveServe) {
        if (move.IsNearDistance() && !move.IsContinuesMotion) {
            bool isForwards = AnimationUtils::GetSector(move.TargetDirection, 8) == 0;
            Part& step = motion.MotionParts.emplace_back(Part::OneShot(CrossStep, 0.1f, isForwards ? 0.1f : 0.3f));
            step.IsConstantDirection = true;
            // The target is less than a metre away, so stopping on arrival could cut the single
            // step short.
            parameters.IsStopMotionAtTargetPosition = false;
        } else {
            motion.MotionParts.push_back(Part::Timed(CrossStep, time));
        }
        return;
    }
    // Too short a way to leave the stance, walk and take it again.
    if (parameters.TotalDistance < 1.5f) {
        motion.MotionParts.push_back(move.IsContinuesMotion ? Part::Timed(CrossStep, time) : Part::OneShot(CrossStep));
        return;
    }
    // The server leaves its stance, walks and takes it again.
    bool isInStance = !move.IsInterruptPreviousMotion && move.PreviousMovementState != Walk;
    // A server who is already on his way walks on unless the direction changes by more than a
    // quarter turn: from 0.2 to 0.4 he just walks, from 0.2 to 0.5 he turns first.
    if (isInStance || AnimationUtils::DirectionsDiff(move.PreviousDirection, move.TargetDirection) > 0.25f) {
        motion.MotionParts.push_back(
            Part::OneShot(move.IsMotionToRight ? TurnFromServeStanceRight : TurnFromServeStanceLeft, 0.3f, 0.3f));
    }
    motion.MotionParts.push_back(Part::Timed(Walk, time, 0.3f));
    // The closing turn mirrors the opening one: whoever leaves to the right turns back to the
    // left. It is started by distance and not by time, and must play out, so arrival may not end
    // the motion.
    motion.MotionParts.push_back(
        Part::AtDistance(move.IsMotionToRight ? TurnToServeStanceLeft : TurnToServeStanceRight, 0.5f, 0.6f, 0.6f));
    parameters.IsStopMotionAtTargetPosition = false;
}

void MotionPlanner::CompleteMotion(AnimatedMotion& motion) const
{
    MotionParametrs& parameters = motion.MotionParametrs;
    const MotionCategories& move = parameters.MotionCategories;
    // Positive when the chosen parts are too slow, in the same unit as DesiredMotionSpeed.
    float missing = MotionSpeedFitting::CalcMotionAverageSpeedDifference(motion.MotionParts, parameters);
    // Only these moves have to be on time and may swap their steps for a run; the others get more
    // time instead.
    bool isRun = parameters.CycleState == CycleStates::Response ||
                 (parameters.CycleState == CycleStates::Recover && move.IsFastMotion);
    // Outside free practice a serve preparation is held to walking pace, or to 2.5 m/s without a
    // walk, even if its steps could go faster.
    if (move.IsServePreparation() && !IsFreePractice(move.MatchType)) {
        constexpr float unhurried = 2.5f;
        SlowDown(motion, motion.ContainsMovementState(MovementState::Walk)
                             ? MotionSpeedFitting::TableSpeed(MovementState::Walk, move.TargetDirection)
                             : unhurried);
    } else if (missing > 0.0f && isRun) {
        RunInstead(motion);
    } else if (missing > 0.0f) {
        // What is needed less what is missing is the speed the steps can reach: 12 m/s needed and
        // 7 missing leave 5.
        SlowDown(motion, parameters.DesiredMotionSpeed - missing);
    }

    if (!parameters.IsAutoAdjustmentMotion) {
        parameters.MoveTime += 0.1f; // to get going and to come to rest
    }

    SprintPlanner sprint(_now);
    sprint.CompleteSprint(motion);
    // Has to wait for CompleteSprint, which can put a turn in front of the sprint and so change
    // which part is first.
    if (AnimationUtils::IsServeMovement(move.PreviousMovementState) && !motion.MotionParts.empty()) {
        motion.MotionParts.front().TransitionDuration = 0.3f;
    }
    if (std::any_of(motion.MotionParts.begin(), motion.MotionParts.end(), [](const AnimatedMotionPart& part) {
            return AnimationUtils::IsDisapointment(part.MovementState);
        })) {
        parameters.IsStopMotionAtTargetPosition = false;
    }
    // Comes last, when the parts, their first transition and the stop flag are settled.
    sprint.PaceSprint(motion);
}

// Can only lengthen a plan: a speed at or above the desired one changes nothing.
void MotionPlanner::SlowDown(AnimatedMotion& motion, float speed) const
{
    MotionParametrs& parameters = motion.MotionParametrs;
    float stretch = parameters.DesiredMotionSpeed / speed;
    if (stretch > 1.0f) {
        // Uses the old RunTime, so it must precede the next line. Time outside the run is not
        // stretched: with MoveTime 1 s, RunTime 0.8 s and stretch 1.5 they become 1.4 s and 1.2 s,
        // and the 0.2 s for a turn stay.
        parameters.MoveTime += parameters.RunTime * (stretch - 1.0f);
        parameters.RunTime *= stretch;
        parameters.DesiredMotionSpeed = speed;
        for (AnimatedMotionPart& part : motion.MotionParts) {
            part.TargetDuration *= stretch;
        }
        // The result is not needed here; the parts are fitted once more to the longer times and
        // the lower speed.
        MotionSpeedFitting::CalcMotionAverageSpeedDifference(motion.MotionParts, parameters);
    }
}

void MotionPlanner::RunInstead(AnimatedMotion& motion) const
{
    MotionParametrs& parameters = motion.MotionParametrs;
    // Hard turns stay, so the run pushed below follows them; all other steps go.
    std::erase_if(motion.MotionParts, [](const AnimatedMotionPart& part) {
        return !AnimationUtils::IsHardDirectionChange(part.MovementState);
    });
    constexpr float FAILSAVE_SPRINT_RADIUS = 1.5f;
    // Below 1.5 m, or where Categorise has forbidden a sprint, the run is a wide shuffle.
    bool isSprint = !parameters.MotionCategories.ForbidSprint && parameters.TotalDistance >= FAILSAVE_SPRINT_RADIUS;
    motion.MotionParts.push_back(MotionSpeedFitting::RunningPart(
        isSprint ? MovementState::Sprint : MovementState::ShuffleWide, parameters.RunTime, parameters));
    parameters.IsFailSaveMotion = true;
}

bool MotionPlanner::IsTurningIntoSprint() const
{
    // Without a current motion the answer is no, and SprintStraightToNet then goes by distance
    // alone.
    return _now.CurrentMotion && _now.CurrentMotion->IsTurnSprintMotion();
}

} // namespace Orvanne::Kestrune
