#pragma once

#include "game/match/animation/MotionSituation.h"

namespace Orvanne::Kestrune {

/// What a sprint needs around it: the turn into it, the stop after it, a moment of waiting before it, and a pace that
/// grows.
class SprintPlanner
{
public:
    explicit SprintPlanner(const MotionSituation& situation) : _now(situation) {}

    void CompleteSprint(AnimatedMotion& motion) const;
    /// Once the plan is otherwise complete.
    void PaceSprint(AnimatedMotion& motion) const;

    /// How far and how long the turn into a sprint carries the character towards the target.
    float TurnSprintDistanceInDirection(Vector3 targetPos) const;
    float TurnSprintDurationInDirection(Vector3 targetPos) const;

    /// The pace a sprint starts with, as a factor of its speed.
    static constexpr float StartAcceleration = 0.8f;
    static constexpr float MIN_SPRINT_SPEED = 5.0f;
    static constexpr float MAX_SPRINT_SPEED = 7.5f;

private:
    void TurnIntoSprint(AnimatedMotion& motion, int index) const;
    void AddStopFromSprint(AnimatedMotion& motion) const;
    /// Only a ball forces a character to be faster than that.
    void TakeTimeForTurnAndStop(AnimatedMotion& motion) const;
    void StandBeforeSprint(AnimatedMotion& motion, const AnimatedMotionPart& sprint) const;
    static void AccelerateSprint(MotionParametrs& parameters, AnimatedMotionPart& sprint);

    const MotionSituation& _now;
};

} // namespace Orvanne::Kestrune
