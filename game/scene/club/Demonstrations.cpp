/*
 * Translates an action that can be learned into the name of the animation state that shows it,
 * with an empty string where there is nothing to show.
 */
#include "game/scene/club/Demonstrations.h"

#include "game/data/tables/GameplayActionInfo.h"

namespace Orvanne::Kestrune {

const char* Demonstrations::Of(GameplayActionId action)
{
    // There is no default, so a compiler that warns about unhandled enumerators can point out a
    // new action that has no state yet.
    switch (action) {
    case GameplayActionId::None:
        break;
    case GameplayActionId::RunaroundForehand:
        return "ForehandWith3Steps";
    case GameplayActionId::HalfVolley:
        return "HalfVolleyForehand";
    case GameplayActionId::JumpingSmash:
        return "Smash";
    case GameplayActionId::FullstretchVolley:
        return "DiveForehandVolleyMiddle";
    case GameplayActionId::QuickRecovery:
        return "PowerfulForehandWithSprintAndRecovery";
    case GameplayActionId::Slice:
        return "SliceBackhand";
    case GameplayActionId::PowerShot:
        return "PowerfulForehandFromIdle";
    case GameplayActionId::TwoHandedBackhand:
        return "TwoHandedBackhand";
    case GameplayActionId::JumpingBackhand:
        return "JumpingBackhand";
    case GameplayActionId::JumpingForehand:
        return "JumpingForehandWithMoreStyle";
    }
    // Reached by None and by a value without a case; callers have to expect the empty name.
    return "";
}

} // namespace Orvanne::Kestrune
