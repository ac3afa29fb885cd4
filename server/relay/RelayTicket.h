#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// Says who somebody is: the game's server writes it for a player who is logged in there, the relay reads it. Both know
/// the key, and nobody else.
struct RelayTicket
{
    std::string PlayerId;
    std::string Name;
    /// May watch others.
    bool IsDeveloper = false;

    static constexpr int64_t GoodFor = 60'000;

    /// `now`: Unix milliseconds.
    std::string Seal(std::string_view key, int64_t now) const;
    /// None when it is forged or too old.
    static std::optional<RelayTicket> Open(std::string_view text, std::string_view key, int64_t now);

    /// What only those who know the key can make of a text. Throws when the key is too short to keep anybody out.
    static std::array<uint8_t, 32> Derive(std::string_view key, std::string_view text);
};

} // namespace Orvanne::Kestrune
