#pragma once

#include "game/data/tables/RewardSet.h"

namespace Orvanne::Kestrune {

/// The rating road: what players get when they reach a rating for the first time in a season.
class RatingInfo
{
public:
    struct RatingLevelInfo
    {
        int32_t Rating = 500;
        RewardSet RatingReward;

        static void Describe(Fields& fields);
    };

    /// Rising.
    std::vector<RatingLevelInfo> Levels;

    /// How many levels the rating has reached.
    int RatingToLevel(int rating) const;
};

} // namespace Orvanne::Kestrune
