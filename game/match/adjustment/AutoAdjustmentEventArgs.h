#pragma once

#include "game/match/adjustment/AdjustmentCalculationArgs.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/AdjustmentSituation.h"

namespace Orvanne::Kestrune {

/// How a character answers a ball, with everything that led to it.
struct AutoAdjustmentEventArgs
{
    Kestrune::AdjustmentSituation AdjustmentSituation;
    std::shared_ptr<Kestrune::AdjustmentParametrs> AdjustmentParametrs;
    Kestrune::AdjustmentCalculationArgs AdjustmentCalculationArgs;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

} // namespace Orvanne::Kestrune
