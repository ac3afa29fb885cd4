#include "game/match/animation/AnimatedMotion.h"

#include "game/match/animation/AnimationUtils.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

constexpr float StopFromSprintDuration = 0.3f;

template <class Condition>
bool HasPart(const AnimatedMotion& motion, Condition condition)
{
    return std::any_of(motion.MotionParts.begin(), motion.MotionParts.end(),
                       [&](const AnimatedMotionPart& part) { return condition(part.MovementState); });
}

} // namespace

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

float AnimatedMotion::MoveTimeWithOneShotAnimations() const
{
    return MotionParametrs.MoveTime + (IsStopFromSprintMotion() ? StopFromSprintDuration : 0.0f);
}

float AnimatedMotion::AvarageSpeed() const
{
    float speed = 0.0f;
    for (const AnimatedMotionPart& part : MotionParts) {
        speed += part.DesiredSpeed * part.TargetDuration / MotionParametrs.MoveTime;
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

} // namespace Orvanne::Kestrune
