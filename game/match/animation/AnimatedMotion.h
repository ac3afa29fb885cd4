#pragma once

#include "engine/runtime/Pooled.h"
#include "game/match/animation/AnimatedMotionPart.h"
#include "game/match/animation/MotionParametrs.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// A planned move of a character: animations that are played one after the other until it stands at its target.
struct AnimatedMotion
{
    Kestrune::MotionParametrs MotionParametrs;
    std::pmr::vector<AnimatedMotionPart> MotionParts{RecordPool()};
    /// Turns the character from the interrupted motion's direction into this one's.
    std::optional<Kestrune::AngleBlender> AngleBlender;
    /// What is played when it has ended, for a motion that comes too late for its ball.
    MovementState AfterMotionMovement = MovementState::None;

    bool IsClampWithCharacterSpeed = true;
    bool IsForcedSprint = false;
    bool IsTurnSprintTimeCompensated = false;
    float TurnSprintDuration = 0.0f;
    bool UseBoostSpeedModify = false;
    bool IsDisapointmentWithRun = false;

    // While it runs.
    float Duration = 0.0f;
    float DistanceToTarget = 0.0f;
    bool IsMotionExecuted = false;

    /// None before it is executed.
    AnimatedMotionPart* ExecutedMotionPart() { return _executedPart < 0 ? nullptr : &MotionParts[_executedPart]; }
    const AnimatedMotionPart* ExecutedMotionPart() const
    {
        return const_cast<AnimatedMotion*>(this)->ExecutedMotionPart();
    }
    const AnimatedMotionPart* NextMotionPart() const;
    void SetExecutedMotionPart(int index) { _executedPart = index; }

    float TimeToMotionEnd() const { return MotionParametrs.MoveTime - Duration; }
    /// How a character comes to rest while the next animation takes over.
    struct Coasting
    {
        float Distance = 0.0f;
        float Time = 0.0f;
    };
    /// What the part that is played must run at now for the character to be there in time.
    float GetSpeedToArriveInTime(Coasting coasting) const;
    float AvarageSpeed() const;

    /// The first part with that animation; none when there is no such part.
    const AnimatedMotionPart* GetMotionPartWithMovement(MovementState state) const;
    bool ContainsMovementState(MovementState state) const { return GetMotionPartWithMovement(state) != nullptr; }
    bool IsHardDirectionChangeMotion() const;
    bool IsStopFromSprintMotion() const { return ContainsMovementState(MovementState::StopFromSprint); }
    bool IsTurnSprintMotion() const;

    // For developers.

    /// What it was planned for, and a line for each part.
    std::string GetInfo() const;
    std::string GetTimeInfo() const;
    std::string GetDistanceInfo() const;

private:
    int _executedPart = -1;
};

} // namespace Orvanne::Kestrune
