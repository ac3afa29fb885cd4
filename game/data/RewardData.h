#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

/// What the server granted.
struct RewardData
{
    int32_t Coins = 0;
    int32_t PremiumCoins = 0;
};

} // namespace Orvanne::Kestrune
