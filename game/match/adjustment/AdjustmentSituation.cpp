/*
 * Searches the candidate points of a ball by the rule that proposed them. An empty list gives a
 * null point and no smash.
 */
#include "game/match/adjustment/AdjustmentSituation.h"

#include "game/match/adjustment/AutoAdjustmentUtils.h"

#include <algorithm>

namespace Orvanne::Kestrune {

std::shared_ptr<AdjustmentPoint> AdjustmentSituation::GetAdjustmentPointOfType(AdjustmentSubType type) const
{
    // The list keeps its order, so with several points of one type the earliest wins.
    auto found = std::find_if(AdjustmentPoints.begin(), AdjustmentPoints.end(),
                              [=](const auto& point) { return point->PointType == type; });
    return found == AdjustmentPoints.end() ? nullptr : *found;
}

bool AdjustmentSituation::IsSmashAdjustmetnSituation() const
{
    return std::any_of(AdjustmentPoints.begin(), AdjustmentPoints.end(),
                       [](const auto& point) { return AutoAdjustmentUtils::IsSmashAdjustmentType(point->PointType); });
}

} // namespace Orvanne::Kestrune
