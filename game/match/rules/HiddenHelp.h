#pragma once

#include "game/terms/MatchTypes.h"

#include <cstdint>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// What help a match may give its player without telling him. It is decided when the match begins, by what he has
/// played before; a recording keeps it, so that whoever watches sees the same match.
struct HiddenHelp
{
    /// The opponent may run back badly.
    bool HasWeakRecovery = false;
    /// He may weaken himself in other ways (`ReductionType`), after so many points lost in a row.
    bool HasReductions = false;
    int32_t LostPointsToTurnOn = -2;

    /// For the player of this device.
    static HiddenHelp For(MatchTypes type);
    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
