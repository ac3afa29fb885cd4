#pragma once

#include "game/data/tables/RewardSet.h"

namespace Orvanne::Kestrune {

/// What a watched advert brings, by the player's rank: his league level.
class AdsRewardData
{
public:
    std::vector<RewardSet> RewardsArray;

    /// The nearest one for a rank beyond the table.
    const RewardSet& GetRewardForRank(int rank) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
