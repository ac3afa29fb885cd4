#include "game/data/tables/RatingInfo.h"

namespace Orvanne::Kestrune {

int RatingInfo::RatingToLevel(int rating) const
{
    auto above =
        std::find_if(Levels.begin(), Levels.end(), [rating](const auto& level) { return level.Rating > rating; });
    return static_cast<int>(above - Levels.begin());
}

} // namespace Orvanne::Kestrune
