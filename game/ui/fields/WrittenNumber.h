#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Orvanne::Kestrune {

/// The number that somebody has written, with the digits of any script; none when it is no whole number of 32 bits.
std::optional<int32_t> WrittenNumber(std::string_view text);

/// For the fields that take one.
char32_t OnlyDigits(std::u32string_view text, size_t place, char32_t character);

} // namespace Orvanne::Kestrune
