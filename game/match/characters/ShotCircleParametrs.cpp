/*
 * Ties a name in the data to each radius range, shrink speed, factor and curve that decides how
 * exact shots are. Describe hands over member pointers, not values, so one description serves
 * every set of parameters and changes none of them. It has no order of its own to keep: each pair
 * stands alone.
 */
#include "game/match/characters/ShotCircleParametrs.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

// The names are written out apart from the members: `exhaustion` stands for StaminaToRadiusCurve.
// Renaming a member therefore leaves its name in the data as it was, and a new member needs a pair
// here as well.
void ShotCircleParametrs::Describe(Fields& fields)
{
    using P = ShotCircleParametrs;
    fields("serveStartRadius", &P::ServeShotCircleStartRadius)("serveMinRadius", &P::ServeShotCircleMinRadius)(
        "startRadius", &P::ShotCircleStartRadius)("minRadius", &P::ShotCircleMinRadius)(
        "lobStartRadius", &P::LobShotCircleStartRadius)("lobEndRadius", &P::LobShotCircleEndRadius);
    fields("movingShrinkSpeed", &P::PlayerMovingShotCircleShrinkSpeed)(
        "sprintingShrinkSpeed", &P::PlayerSprintingShotCircleShrinkSpeed)("readyShrinkSpeed",
                                                                          &P::PlayerReadyShotCircleShrinkSpeed);
    fields("powerPrecision", &P::PowerPrecisionCurve)("servePowerPrecision", &P::ServePowerPrecisionCurve)(
        "exhaustedFactor", &P::StaminaToRadiusCoeff)("exhaustion", &P::StaminaToRadiusCurve);
    fields("difficultFactor", &P::DifficultShotCircleIncreaseCoeff)("volleyFactor", &P::VolleyShotCircleIncreaseCoeff)(
        "quickVolleyFactor", &P::QuickVolleyShotCircleIncreaseCoeff)("difficultStretchVolleyFactor",
                                                                     &P::DifficultStretchVolleyShotCircleIncreaseCoeff)(
        "sliceFactor", &P::SliceShotCircleIncreaseCoeff);
    // Lobs have four timing factors of their own; a change to `perfectFactor` leaves
    // `perfectLobFactor` alone.
    fields("perfectFactor", &P::PerfectTimingShotCircleCoeff)("goodFactor", &P::GoodTimingShotCircleCoeff)(
        "lateFactor", &P::LateTimingShotCircleCoeff)("earlyFactor", &P::EarlyTimingShotCircleCoeff)(
        "perfectLobFactor", &P::PerfectLobTimingShotCircleCoeff)("goodLobFactor", &P::GoodLobTimingShotCircleCoeff)(
        "lateLobFactor", &P::LateLobTimingShotCircleCoeff)("earlyLobFactor", &P::EarlyLobTimingShotCircleCoeff);
    fields("maxRadius", &P::MaxShotCircleRadius)("serveToss", &P::ServeMiniGameToRadiusAnimationCurve);
}

} // namespace Orvanne::Kestrune
