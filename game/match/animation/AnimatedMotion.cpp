#include "game/match/animation/AnimatedMotion.h"

#include "engine/data/Format.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimationUtils.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

template <class Condition>
bool HasPart(const AnimatedMotion& motion, Condition condition)
{
    return std::any_of(motion.MotionParts.begin(), motion.MotionParts.end(),
                       [&](const AnimatedMotionPart& part) { return condition(part.MovementState); });
}

} // namespace

void MotionParametrs::SpendTime(float seconds, float characterSpeed)
{
    float fastest = std::min(RunTime, TotalDistance / std::max(characterSpeed, 0.1f));
    float left = std::max({RunTime - seconds, fastest, 0.001f});
    MoveTime += left + seconds - RunTime;
    RunTime = left;
    DesiredMotionSpeed = TotalDistance / RunTime;
}

void MotionParametrs::UpdateTargetPos(Vector3 target, Vector3 currentPosition)
{
    TargetPos = target;
    MotionCategories.TargetDirection = AnimationUtils::CalculateAngleToTargetPos(currentPosition, target, CourtSide);
}

const AnimatedMotionPart* AnimatedMotion::NextMotionPart() const
{
    auto next = static_cast<size_t>(_executedPart + 1);
    return _executedPart >= 0 && next < MotionParts.size() ? &MotionParts[next] : nullptr;
}

float AnimatedMotion::GetSpeedToArriveInTime(Coasting coasting) const
{
    float distance = DistanceToTarget - coasting.Distance;
    float time = TimeToMotionEnd() - coasting.Time;
    float plannedDistance = 0.0f;
    float plannedTime = 0.0f;
    for (size_t i = _executedPart; i < MotionParts.size(); ++i) {
        const AnimatedMotionPart& part = MotionParts[i];
        if (part.TriggerType == AnimatedMotionPart::TriggerTypes::DistanceToTarget) {
            distance = DistanceToTarget - part.TriggerDistance;
            time = TimeToMotionEnd() - part.TransitionStartTime;
            break;
        }
        if (part.MovementStateInfo) {
            float left = std::max(part.TargetDuration - part.Duration, 0.02f);
            plannedDistance += part.DesiredSpeed * left;
            plannedTime += left;
        }
    }
    float needed = std::max(distance, 0.0f) / std::max(time, 0.05f);
    // Slower and faster parts keep their proportions.
    return plannedDistance > 0.0f ? needed * ExecutedMotionPart()->DesiredSpeed * plannedTime / plannedDistance
                                  : needed;
}

float AnimatedMotion::AvarageSpeed() const
{
    float speed = 0.0f;
    for (const AnimatedMotionPart& part : MotionParts) {
        speed += part.DesiredSpeed * part.TargetDuration / MotionParametrs.RunTime;
    }
    return speed;
}

const AnimatedMotionPart* AnimatedMotion::GetMotionPartWithMovement(MovementState state) const
{
    auto found = std::find_if(MotionParts.begin(), MotionParts.end(),
                              [state](const AnimatedMotionPart& part) { return part.MovementState == state; });
    return found == MotionParts.end() ? nullptr : &*found;
}

bool AnimatedMotion::IsHardDirectionChangeMotion() const
{
    return HasPart(*this, AnimationUtils::IsHardDirectionChange);
}

bool AnimatedMotion::IsTurnSprintMotion() const
{
    return ContainsMovementState(MovementState::TurnSprint) || ContainsMovementState(MovementState::TurnSprint_NoJump);
}

// For developers.

std::string MotionParametrs::GetInfo() const
{
    const Kestrune::MotionCategories& kind = MotionCategories;
    std::string text =
        Format("Distance: {0:0.00}\nTotal Time: {1:0.00} Move Time: {2:0.00}", TotalDistance, TotalTime, MoveTime);
    text += Format("\nSprint Acceleration Time Consumption: {0:0.00}", SprintAccelerationTimeCompensation);
    text += Format("\nCycle: {0} {1} {2} {3} {4}", CycleState, kind.MovementCategory, kind.DirectionCategory,
                   kind.SpeedCategory, kind.DistanceCategory);
    text += Format("\nDesired Motion Speed: {0:0.00} m/s", DesiredMotionSpeed);
    text += Format("\nDirection: {0:0.00} Previous Direction: {1:0.00}", kind.TargetDirection, kind.PreviousDirection);
    text += Format("\nIs Motion Interrupted: {0}", kind.IsInterruptPreviousMotion);
    if (const auto& adjustment = kind.AdjustmentParametrs) {
        text += Format("\nAdjustment: {0}, {1}", adjustment->AdjustmentSubType, adjustment->HandPositioningType);
    }
    return text + Format("\nIs Failsave Motion: {0}", IsFailSaveMotion);
}

std::string AnimatedMotion::GetInfo() const
{
    std::string text = MotionParametrs.GetInfo();
    for (const AnimatedMotionPart& part : MotionParts) {
        text += Format("\n{0} {1:0.00} s, blends in {2:0.00} s, {3:0.00} m/s of at most {4:0.00}", part.MovementState,
                       part.TargetDuration, part.TransitionDuration, part.DesiredSpeed, part.MaxSpeedFromTable);
    }
    return text;
}

std::string AnimatedMotion::GetTimeInfo() const
{
    constexpr float stop = 0.3f; // goes on after the character has arrived
    return Format("Move Time: {0:0.00}\nDuration: {1:0.00}",
                  MotionParametrs.MoveTime + (IsStopFromSprintMotion() ? stop : 0.0f), Duration);
}

std::string AnimatedMotion::GetDistanceInfo() const
{
    return Format("Total Distance: {0:0.00}\nDistance To Target: {1:0.00}", MotionParametrs.TotalDistance,
                  DistanceToTarget);
}

} // namespace Orvanne::Kestrune
