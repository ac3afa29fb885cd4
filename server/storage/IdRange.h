#pragma once

#include <cstdint>
#include <cstdio>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Ids and keys are random digits. What must be done to all rows of a large table is done to one range after the other,
/// so that nobody waits long:
///
///     for (const auto& [from, to] : IdRange::Split(count))
///         … WHERE id >= ? AND id < ?
struct IdRange
{
    std::string From;
    /// The first that is in no longer.
    std::string To;

    /// All ids. `rows`: how many there are, about.
    static std::vector<IdRange> Split(int64_t rows)
    {
        constexpr int64_t together = 250;
        constexpr uint64_t all = uint64_t{1} << 32;
        auto count = static_cast<uint64_t>(rows / together + 1);
        std::vector<IdRange> ranges;
        for (uint64_t i = 0; i < count; ++i) {
            ranges.push_back(
                {i == 0 ? "" : Digits(all * i / count), i + 1 == count ? "g" : Digits(all * (i + 1) / count)});
        }
        return ranges;
    }

private:
    static std::string Digits(uint64_t number)
    {
        char digits[9];
        std::snprintf(digits, sizeof digits, "%08x", static_cast<unsigned>(number));
        return digits;
    }
};

} // namespace Orvanne::Kestrune
