#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Orvanne::Kestrune {

/// The number that somebody has written, with the digits of any script; none when it is no whole number of 32 bits.
std::optional<int32_t> WrittenNumber(std::string_view text);
/// What the fields that take one allow.
constexpr const char* Digits = "\\p{Nd}";

} // namespace Orvanne::Kestrune
