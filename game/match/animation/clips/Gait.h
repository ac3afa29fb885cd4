#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/data/Fields.h"
#include "game/match/animation/clips/Posture.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Where a course leads, in degrees to the right of the net.
Vector3 Towards(float course);

/// A way to walk, step or run, as authored; `Make` gives it a course.
///
/// The body keeps facing the net in its root: only the hips turn towards the course, as far as this gait does.
struct Gait
{
    enum class Arms
    {
        Ready, // both hands at the racket
        Running,
        Hanging,
        Raised, // for a ball high above
    };

    std::string Name;        // of the animator's state
    float Speed = 2.0f;      // metres a second
    float Round = 0.6f;      // seconds for two steps
    float LeftLifts = 0.0f;  // when in the round; the right foot goes half a round later
    float OnGround = 0.5f;   // share of the round that a foot stands
    float Width = 0.2f;      // between the feet
    float Facing = 0.0f;     // how much of the course the hips turn, up to sideways
    float FacingBack = 0.0f; // and when it leads back
    float Crouch = 0.1f;     // metres
    float Lean = 12.0f;      // degrees, where it goes
    float Bounce = 0.03f;
    float Sway = 0.0f; // of the hips
    float StepHeight = 0.08f;
    float HeelKick = 30.0f;
    Arms Hands = Arms::Ready;

    static void Describe(Fields& fields);

    /// `course` in degrees to the right of the net.
    std::shared_ptr<AnimationClip> Make(float course) const;
    /// `part` of the round.
    Posture At(float part, float course) const;
};

} // namespace Orvanne::Kestrune
