#pragma once

#include <filesystem>
#include <string>

namespace Orvanne::Kestrune {

/// Who plays alone has his world in one file, and nobody else has a copy. So there is one beside it, made each time
/// when the game begins. Where a broken disk has damaged the file, or a crash has emptied it, the copy takes its place;
/// without one a new world begins. The damaged one stays there as "….damaged".
///
/// Gives what there is to report, if anything: reports go to the server, which doesn't stand yet.
std::string KeepWorldWhole(const std::filesystem::path& file);

} // namespace Orvanne::Kestrune
