#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/math/Curve.h"
#include "game/match/animation/MovementState.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// How far a shot may be bent towards a ball that is higher or lower than its clip has it: authored in
/// `content/animation/arm_ik.json`.
struct ShotReach
{
    /// Read on first use.
    static const ShotReach& Instance();

    // Metres from where the clip meets the ball.
    float Highest = 0.0f;
    float Lowest = 0.0f;
    /// How much of the bend there is over the shot; the ball is hit at 0.5.
    Curve Amount;
    /// For a ball so much lower the knees bend too, for so many seconds.
    float CrouchBelow = 0.0f;
    float CrouchTime = 0.0f;

    static void Describe(Fields& fields);

    /// Where and when the clip of a shot meets the ball.
    struct Contact
    {
        Vector3 Strings;     // their middle, seen from the root; zero for what hits no ball
        float Time = 0.5f;   // from 0 to 1
        float Length = 1.0f; // of the clip, in seconds
    };
    /// Clips are made for a man: others reach elsewhere.
    static const Contact& ContactOf(MovementState shot, const Skeleton& figure = Skeleton::Man());
};

} // namespace Orvanne::Kestrune
