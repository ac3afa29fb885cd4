#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

/// Both players of a match draw from random streams of their own.
constexpr int32_t PlayersSeed(int32_t matchSeed, bool isBottom)
{
    return static_cast<int32_t>(static_cast<uint32_t>(matchSeed) * 2 + isBottom);
}

} // namespace Orvanne::Kestrune
