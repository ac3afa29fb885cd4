#pragma once

#include "game/match/animation/AnimatedMotion.h"

#include <span>

namespace Orvanne::Kestrune {

/// Fits the speeds of a motion's parts to what their animations can do in its direction.
class MotionSpeedFitting
{
public:
    /// Each part gets the motion's speed; where one is too slow, later ones make up for it. What they cannot make up
    /// for comes back, in m/s of the whole motion: 0 when the motion can be kept.
    static float CalcMotionAverageSpeedDifference(std::span<AnimatedMotionPart> parts,
                                                  const MotionParametrs& parameters);

    /// A looping part that is to run at the motion's own speed, whatever the animation can do.
    static AnimatedMotionPart RunningPart(MovementState state, float seconds, const MotionParametrs& parameters);

    /// Metres a second at playback speed 1; 0 for a state that stays.
    static float TableSpeed(MovementState state, float direction);
};

} // namespace Orvanne::Kestrune
