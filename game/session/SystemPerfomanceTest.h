#pragma once

#include "game/core/SystemRequirements.h"

#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

/// Whether a device can carry the game: `content/device.json` says what it takes.
class SystemPerfomanceTest
{
public:
    static SystemPerfomanceTest Load();

    bool CheckDevicePerfomance(const SystemRequirements& device, std::string_view system, std::string_view model) const;
    /// The first number in the text, with its first decimals: 1.2 of "Version 1.2.3, build 45"; 0 when there is none.
    static float ParseOSVersion(std::string_view text);

    static void Describe(Fields& fields);

private:
    /// It must have more than these.
    SystemRequirements _minRequirements = {0, 0, 0, 0, 0, 0.0f};
    std::vector<std::string> _blacklist;
    float _supportedMinVersion = 3.0f;
};

} // namespace Orvanne::Kestrune
