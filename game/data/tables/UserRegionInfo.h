#pragma once

#include <string>

namespace Orvanne::Kestrune {

/// Where the player lives, for leaderboards and his first flag.
struct UserRegionInfo
{
    std::string Name = "Unknown";
    /// "en_US"
    std::string LanguageCode;
    /// "US"
    std::string RegionCode;
    /// Some flags look different there.
    bool UseAlterFlag = false;
};

} // namespace Orvanne::Kestrune
