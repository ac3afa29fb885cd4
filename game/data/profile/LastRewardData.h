#pragma once

#include "game/data/tables/RewardData.h"

namespace Orvanne::Kestrune {

/// What the server granted by itself: waits until the player can see it.
struct LastRewardData
{
    RewardData Reward;
    std::string Category;
    /// "HourlyLeaderboard"
    std::string Reason;
};

} // namespace Orvanne::Kestrune
