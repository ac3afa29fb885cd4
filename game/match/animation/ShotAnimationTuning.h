#pragma once

#include "engine/math/Curve.h"
#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/animation/MovementState.h"
#include "game/terms/ShotTypes.h"

#include <map>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// How shots may be timed: authored in `content/animation/shots.json`.
struct ShotAnimationTuning
{
    /// Read on first use.
    static const ShotAnimationTuning& Instance();

    /// When a shot swings, hits and follows through: fractions of its clip.
    struct Phases
    {
        float SwingStart = 0.0f;
        float SwingEnd = 0.0f;
        float HitStart = 0.0f;
        float HitEnd = 0.0f;
        float AfterHitStart = 0.0f;
        static void Describe(Fields& fields);
    };
    /// Of the shots that can use up spare time in their swing.
    std::map<MovementState, Phases> ShotPhases;
    /// How much faster than usual some long shots can be played, over the player's speed in m/s.
    std::map<AdjustmentShotTypes, Curve> MaxAnimationSpeedCoeff;

    // How long a missed ball holds the character.
    float MissShotForehandAnimationDuration = 0.0f;
    float MissShotBackhandAnimationDuration = 0.0f;

    /// The playback speed of a long shot that starts `delay` early; the delay becomes what is left to wait. False for
    /// the other shots, which are played as they are.
    bool GetNewAnimationDurationSpeedParams(float characterSpeed, AdjustmentShotTypes shotType, ShotHandTypes hand,
                                            float& speedCoeff, float& delay) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
