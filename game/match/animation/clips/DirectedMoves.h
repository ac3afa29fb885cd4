#pragma once

#include "engine/animation/AnimationClip.h"
#include "game/match/animation/clips/Gait.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Starts, stops and turns, each in any direction: `course` in degrees to the right of the net, -180 to 180.
class DirectedMoves
{
public:
    DirectedMoves(const Posture& ready, const Posture& relaxed, const Gait& sprint, const Gait& walk)
        : _ready(ready), _relaxed(relaxed), _sprint(sprint), _walk(walk)
    {
    }

    std::shared_ptr<AnimationClip> TurnToSprint(float course) const;
    std::shared_ptr<AnimationClip> StopFromSprint(float course) const;
    /// After a few quick steps.
    std::shared_ptr<AnimationClip> Stop(float course) const;
    /// From a sprint in that direction into the opposite one.
    std::shared_ptr<AnimationClip> TurnBack(float course, float length) const;
    /// Slows down from a run that came too late, and takes it badly.
    std::shared_ptr<AnimationClip> Disappointment(float course) const;
    /// Turns the root, on the spot or into a walk.
    std::shared_ptr<AnimationClip> TurnOnSpot(float course) const;
    std::shared_ptr<AnimationClip> TurnIntoWalk(float course) const;

private:
    Posture _ready;
    Posture _relaxed;
    Gait _sprint;
    Gait _walk;
};

} // namespace Orvanne::Kestrune
