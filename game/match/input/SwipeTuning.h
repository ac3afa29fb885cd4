#pragma once

#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

/// What the timing of a swipe is worth. Developers change the factors while they play.
struct SwipeTuning
{
    float EarlySwipeShotPowerCoeff = 0.7f;
    float GoodSwipeShotPowerCoeff = 1.1f;
    float PerfectSwipeShotPowerCoeff = 1.2f;
    float LateSwipeShotPowerCoeff = 0.7f;

    // Seconds around the moment at which the finger should go down: perfect from there to there, good for a little
    // longer.
    float BeforePerfectSwipeTimeSpan = 0.65f;
    float AfterPerfectSwipeTimeSpan = 0.275f;
    float LateSwipeTimeSpan = 0.075f;
    /// That moment comes as long before every hit; otherwise with the swing, which takes its time.
    bool IsConstantSwipeTiming = true;
    /// Seconds by which those of a gamepad count as earlier.
    float RightStickSwipeTimingShift = 0.0f;

    /// The shot circle follows the finger.
    bool IsDisplayShotCircleForSwipe = true;

    static SwipeTuning& Current();

    /// The factor of a shot's power; 1 without a timing.
    static float CalcSwipePowerModifier(TimingState timing);
};

} // namespace Orvanne::Kestrune
