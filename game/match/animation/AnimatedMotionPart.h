#pragma once

#include "engine/math/Math.h"
#include "game/match/animation/AngleBlender.h"
#include "game/match/animation/MovementState.h"

#include <optional>

namespace Orvanne::Kestrune {

struct StateInfo_DirectionalSpeed;

/// One animation of a planned motion: what is played, how long or how far, and how fast it carries the character.
struct AnimatedMotionPart
{
    enum class TriggerTypes
    {
        Time,
        DistanceToTarget
    };

    /// Played once.
    static AnimatedMotionPart OneShot(Kestrune::MovementState state, float transitionDuration = 0.1f,
                                      float transitionStart = 0.1f)
    {
        AnimatedMotionPart part;
        part.MovementState = state;
        part.IsOneShot = true;
        part.TransitionDuration = transitionDuration;
        part.TransitionStartTime = transitionStart;
        return part;
    }
    /// Played over and over for that many seconds.
    static AnimatedMotionPart Timed(Kestrune::MovementState state, float seconds, float transitionDuration = 0.1f)
    {
        AnimatedMotionPart part;
        part.MovementState = state;
        part.TargetDuration = seconds;
        part.TransitionDuration = transitionDuration;
        return part;
    }
    /// Played once, as soon as the character is that near to its target.
    static AnimatedMotionPart AtDistance(Kestrune::MovementState state, float metres, float transitionDuration = 0.1f,
                                         float transitionStart = 0.1f)
    {
        AnimatedMotionPart part = OneShot(state, transitionDuration, transitionStart);
        part.TriggerType = TriggerTypes::DistanceToTarget;
        part.TriggerDistance = metres;
        return part;
    }

    /// A playback factor that changes smoothly over the part.
    struct SpeedCurve
    {
        float start = 1.0f;
        float end = 1.0f;
        float duration = 0.0f;

        float Evaluate(float time) const
        {
            float t = duration > 0.0f ? Clamp01(time / duration) : 1.0f;
            return start + (end - start) * t * t * (3.0f - 2.0f * t);
        }
    };

    Kestrune::MovementState MovementState = Kestrune::MovementState::None;
    TriggerTypes TriggerType = TriggerTypes::Time;
    float TriggerDistance = 0.0f;
    float TargetDuration = 0.0f;
    float TransitionDuration = 0.1f;
    /// So long before the end of a one-shot animation the next part starts.
    float TransitionStartTime = 0.1f;
    bool IsOneShot = false;
    bool IsFixedDuration = false;
    /// Keeps the direction that the motion was planned with.
    bool IsConstantDirection = false;
    bool UsePreviousMotionDirection = false;

    float DesiredSpeed = 0.0f;
    float MaxSpeedFromTable = 0.0f;
    /// How fast the animation carries the character in each direction; none for one that is played once.
    const StateInfo_DirectionalSpeed* MovementStateInfo = nullptr;
    std::optional<SpeedCurve> AccelerationCurve;
    std::optional<Kestrune::AngleBlender> AngleBlender;

    float Duration = 0.0f; // played so far
};

} // namespace Orvanne::Kestrune
