#pragma once

#include "game/competitions/RankingContainer.h"

#include <array>

namespace Orvanne::Kestrune {

/// The lists of the best: of the world, of the player's country and of his league. `Grid::RankingController()`.
class RankingController
{
public:
    RankingController();

    RankingContainer& Ranking(RankingRegionMode mode) { return _rankings.at(static_cast<size_t>(mode)); }
    /// `None` when the player has climbed in no list since he last looked.
    RankingRegionMode TryGetFirstPromoted();
    /// All that are open to him.
    void UpdateRankings();

    /// The list that he chose last.
    static RankingRegionMode SelectedRegion();
    static void SetSelectedRegion(RankingRegionMode mode);

private:
    void OnFlagUpdated();

    std::array<RankingContainer, 3> _rankings;
    Subscription _flag;
};

} // namespace Orvanne::Kestrune
