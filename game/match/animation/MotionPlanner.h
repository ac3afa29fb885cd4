#pragma once

#include "game/match/animation/MotionSituation.h"
#include "game/match/animation/MoveParams.h"

namespace Orvanne::Kestrune {

/// Chooses the animations that bring a character to a target, and how fast each has to carry it. It only thinks: what
/// the character does meanwhile is not touched.
class MotionPlanner
{
public:
    explicit MotionPlanner(const MotionSituation& situation) : _now(situation) {}

    /// A whole plan that is made ahead. It leads to a ball without holding the meeting with it, which may hold the
    /// plan.
    std::shared_ptr<AnimatedMotion> CreateMotion(const MoveParams& request) const;
    /// The parts that the kind of move asks for; the way back after a point gets its parts elsewhere.
    std::shared_ptr<AnimatedMotion> BeginMotion(const MoveParams& request) const;
    /// Fits speeds to what the animations can do and adds what a sprint needs.
    void CompleteMotion(AnimatedMotion& motion) const;

    /// Whether a move from there to there would turn a run round at once.
    DirectionChange GetDirectionChange(Vector3 targetPos, Vector3 startPos) const;

    // Metres: where a short move ends, and where a long one begins.
    static constexpr float NEAR_DISTANCE_RADIUS = 1.0f;
    static constexpr float MID_DISTANCE_RADIUS = 2.5f;

    // For developers.

    /// Every run to the ball is a sprint.
    static inline bool DeveloperForceSprint = false;
    /// Who has to run elsewhere stops his sprint first.
    static inline bool UseStopFromSprintAnimation = true;

private:
    void Categorise(MotionParametrs& parameters, const MoveParams& request) const;

    void AddResponseMotionParts(AnimatedMotion& motion) const;
    void AddDispointmentMotionParts(AnimatedMotion& motion) const;
    void AddRecoveryMotionParts(AnimatedMotion& motion) const;
    void AddServePreparationMotionParts(AnimatedMotion& motion) const;

    /// Nobody hurries, or the steps can't: the plan takes the time that it needs.
    void SlowDown(AnimatedMotion& motion, float speed) const;
    /// One long run instead of steps that are too slow.
    void RunInstead(AnimatedMotion& motion) const;
    bool IsTurningIntoSprint() const;

    const MotionSituation& _now;
};

} // namespace Orvanne::Kestrune
