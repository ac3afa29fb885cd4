#pragma once

#include <filesystem>

namespace Orvanne::Kestrune {

/// Plays an evening by touching the screen as a player would, from the icon to the second look at the club, and saves a
/// picture of each station.
class EveningTour
{
public:
    /// Drives the frames itself. Throws when a station doesn't come.
    static void Run(const std::filesystem::path& folder);
};

} // namespace Orvanne::Kestrune
