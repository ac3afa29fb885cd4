#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

/// The numbers of the ball's flight. Every device computes with the same ones. Metres, seconds, radians.
struct PhysicConsts
{
    static constexpr Vector3 gravity{0.0f, -9.81f, 0.0f};
    static constexpr float gravityMagnitude = 9.81f;
    /// Distances to the net are measured in this.
    static constexpr float courtLength = 12.35f;

    static constexpr float netHeight = 0.94f;
    /// How much higher serves are aimed over the net.
    static constexpr float serveNetHeightCorrection = 0.1f;

    static constexpr float minServeShotStartSpeed = 37.0f;
    static constexpr float maxServeShotStartSpeed = 66.0f;
    /// With a boost.
    static constexpr float MaxServeShotStartSpeedExtended = 100.0f;
    /// What a perfectly timed first serve gains or loses by chance.
    static constexpr float ServePowerMinBoost = 0.95f;
    static constexpr float ServePowerMaxBoost = 1.05f;
    static constexpr float minSmashShotStartSpeed = 18.0f;
    static constexpr float maxSmashShotStartSpeed = 32.0f;
    /// How much faster than by skill alone a ground stroke can be.
    static constexpr float generalShotSpeedCapCoeff = 0.4f;
    static constexpr float minVolleyPowerModifier = 0.4f;
    static constexpr float maxVolleyPowerModifier = 0.8f;

    /// A slice keeps its full spin up to the effective length and the least beyond the longest shot.
    static constexpr float SliceMaxUnderspin = 400.0f;
    static constexpr float SliceMinUnderspin = 100.0f;
    static constexpr float SliceEffectiveLength = 17.0f;
    static constexpr float ApproximateMaxShotLength = 25.0f;

    /// What practice and the developer menu may change.
    struct Tunables
    {
        /// How much higher all other shots are aimed over the net.
        float netHeightCorrection = 0.1f;
        /// Low lobs go from the lowest to the middle height, high ones from there.
        float MinLobHeight = 2.5f;
        float MidLobHeight = 4.0f;
        float MaxLobHeight = 6.0f;
        /// How far the heights of lobs without any skill are spread.
        float InitialLobRange = 4.0f;
        bool IsAllwaysUSeSpin = false;
    };
    static Tunables& Tuned();

    /// Power 0 to 1, or above it with a boost.
    static float calcServeShotSpeed(float power);
};

} // namespace Orvanne::Kestrune
