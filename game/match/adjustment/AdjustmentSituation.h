#pragma once

#include "engine/runtime/Pooled.h"
#include "game/match/adjustment/AdjustmentPoint.h"

#include <vector>

namespace Orvanne::Kestrune {

/// The places where the ball could be met, in the order in which they were thought of.
struct AdjustmentSituation
{
    std::pmr::vector<std::shared_ptr<AdjustmentPoint>> AdjustmentPoints{RecordPool()};
    /// Others that were only tried; kept where a developer wants to see them.
    std::pmr::vector<std::shared_ptr<AdjustmentPoint>> PointsGivenUp{RecordPool()};
    /// The one that is played; of a ball that is lost, the one that needed the least speed.
    std::shared_ptr<AdjustmentPoint> SelectedAdjustmentPoint;

    void Add(std::shared_ptr<AdjustmentPoint> point) { AdjustmentPoints.push_back(std::move(point)); }
    /// None when there is no such point.
    std::shared_ptr<AdjustmentPoint> GetAdjustmentPointOfType(AdjustmentSubType type) const;
    /// The ball comes high enough for a smash.
    bool IsSmashAdjustmetnSituation() const;
};

} // namespace Orvanne::Kestrune
