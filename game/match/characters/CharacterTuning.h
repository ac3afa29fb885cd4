#pragma once

#include "game/match/characters/ShotCircleParametrs.h"

namespace Orvanne::Kestrune {

/// How shots and tiredness are weighed, the same for all characters: authored in `content/match/characters.json`.
struct CharacterTuning
{
    /// Read on first use.
    static const CharacterTuning& Instance();

    ShotCircleParametrs ShotCircle;

    // How tiredness slows a run, over the share of stamina that is left: how often, and by how much.
    Curve SpeedDecreaseProbabilityCurve;
    Curve SpeedDecreasePercentCurve;
    /// And how much worse it aims.
    Curve PrecisionDecreasePercentCurve;

    /// What an armed power shot adds to a hit.
    Range PowerUpRange;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
