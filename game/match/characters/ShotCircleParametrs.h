#pragma once

#include "engine/math/Curve.h"
#include "game/core/Range.h"

namespace Orvanne::Kestrune {

/// How exact shots are. Radii in metres; the best players are at the lower end of a range.
struct ShotCircleParametrs
{
    Range ServeShotCircleStartRadius; // at the worst moment of the toss
    Range ServeShotCircleMinRadius;   // at the best
    Range ShotCircleStartRadius;
    Range ShotCircleMinRadius; // down to where it shrinks while the ball comes
    Range LobShotCircleStartRadius;
    Range LobShotCircleEndRadius;

    // Metres a second.
    Range PlayerMovingShotCircleShrinkSpeed;
    Range PlayerSprintingShotCircleShrinkSpeed;
    Range PlayerReadyShotCircleShrinkSpeed;

    /// How much precision a player's power costs him.
    Curve PowerPrecisionCurve;
    Curve ServePowerPrecisionCurve;

    /// The factor of an exhausted player; the curve says how near a share of stamina comes to it.
    float StaminaToRadiusCoeff = 1.0f;
    Curve StaminaToRadiusCurve;

    // Factors by the shot that can be played.
    float DifficultShotCircleIncreaseCoeff = 1.0f;
    float VolleyShotCircleIncreaseCoeff = 1.0f;
    float QuickVolleyShotCircleIncreaseCoeff = 1.0f;
    float DifficultStretchVolleyShotCircleIncreaseCoeff = 1.0f;
    float SliceShotCircleIncreaseCoeff = 1.0f;

    // Factors by the timing of the swipe.
    float PerfectTimingShotCircleCoeff = 1.0f;
    float GoodTimingShotCircleCoeff = 1.0f;
    float LateTimingShotCircleCoeff = 1.0f;
    float EarlyTimingShotCircleCoeff = 1.0f;
    float PerfectLobTimingShotCircleCoeff = 1.0f;
    float GoodLobTimingShotCircleCoeff = 1.0f;
    float LateLobTimingShotCircleCoeff = 1.0f;
    float EarlyLobTimingShotCircleCoeff = 1.0f;

    float MaxShotCircleRadius = 0.0f;

    /// How good a moment of the toss is to strike, over twice its share of the toss. Between the second and the third
    /// key the timing is perfect.
    Curve ServeMiniGameToRadiusAnimationCurve;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
