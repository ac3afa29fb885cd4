#pragma once

#include <string_view>

namespace Orvanne::Kestrune {

class BuildVersion
{
public:
    /// The short revision of the sources; builds for daily work say "dev".
    static std::string_view ID();
};

} // namespace Orvanne::Kestrune
