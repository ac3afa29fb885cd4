/*
 * Counts the rating levels that a rating has reached.
 */
#include "game/data/tables/RatingInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

// Needs rising levels: with 500, 600 and 700, a rating of 600 gives 2 and one below 500 gives 0.
int RatingInfo::RatingToLevel(int rating) const
{
    auto above =
        std::find_if(Levels.begin(), Levels.end(), [rating](const auto& level) { return level.Rating > rating; });
    return static_cast<int>(above - Levels.begin());
}

void RatingInfo::RatingLevelInfo::Describe(Fields& fields)
{
    fields("rating", &RatingLevelInfo::Rating);
    fields("reward", &RatingLevelInfo::RatingReward);
}

} // namespace Orvanne::Kestrune
