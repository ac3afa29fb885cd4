#pragma once

#include <filesystem>

namespace Orvanne::Kestrune {

/// Who plays alone has his world in one file, and nobody else has a copy. So there is one beside it, from each time
/// when the game began. Where a broken disk has damaged the file, the copy takes its place; without one a new world
/// begins. The damaged one stays there as "….damaged".
void KeepWorldWhole(const std::filesystem::path& file);

} // namespace Orvanne::Kestrune
