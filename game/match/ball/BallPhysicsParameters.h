#pragma once

#include "engine/math/Curve.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// How fast balls are hit and how they slow down: authored in `content/ball/physics.json`.
struct BallPhysicsParameters
{
    /// Model seconds in a real one: below 1 all balls fly slower than in life.
    float SyntheticBallSpeedModifier = 1.0f;
    /// The slowest that a volley may fly.
    float MinVolleySyntheticBallSpeedModifier = 1.0f;
    /// How high over the net the slowest volleys pass.
    float MaxVolleyNetHeight = 1.0f;

    // The share of the incoming speed that goes back, by change of direction: 0 goes on, 1 goes straight back.
    Curve GeneralDirectionChangePowerReduceCurve;
    Curve ServeDirectionChangePowerReduceCurve;
    Curve DifficultShotDirectionChangePowerReduceCurve;

    // Metres a second.
    float MinGeneralShotStartSpeed = 0.0f;
    float MaxGeneralShotSkillBasedStartSpeed = 0.0f;
    float MaxGeneralShotStartSpeed = 0.0f;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
