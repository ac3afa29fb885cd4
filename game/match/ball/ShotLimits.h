#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

struct BallPhysicsParameters;
struct HitInfo;
class PlayerSkills;

/// How fast and with how much spin a player can play a shot.
struct ShotLimits
{
    /// Metres a second at launch.
    float MaxSpeed = 0.0f;
    float TopSpin = 0.0f;
    float UnderSpin = 0.0f;
    /// How much more speed the distance needs than the player has; he is given it.
    float MissingSpeed = 0.0f;

    /// Writes the speeds and the trail of a boost into the hit, and tells the match when a boost has its effect.
    static ShotLimits CalcMaximumVelocityAndSpin(const BallPhysicsParameters& parameters, HitInfo& hit,
                                                 const PlayerSkills& skills, Vector3 target, Vector3 start);

    /// The speed that a ball needs to fly so far and end so much higher; not a number where the formula has no answer.
    static float RequiredForLengthAdv(float distance, float height);
};

} // namespace Orvanne::Kestrune
