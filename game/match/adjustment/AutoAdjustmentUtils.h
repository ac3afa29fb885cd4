#pragma once

#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/animation/MovementState.h"
#include "game/match/characters/ShotTypes.h"

namespace Orvanne::Kestrune {

class AutoAdjustmentUtils
{
public:
    /// The animation of a shot. No hand counts as the backhand.
    static MovementState GetShotMovementState(AdjustmentShotTypes shotType, ShotHandTypes hand);
};

} // namespace Orvanne::Kestrune
