#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// A few characters of a digest over what a request says, by which the server finds damaged ones. Client and server
/// both call this. It is no secret and proves nothing about the sender.
class RequestSignature
{
public:
    enum class Kind
    {
        Ordinary,
        /// Match results, and rewards that are claimed once: `id` stands in the midst with its last character.
        Claim,
        AchievementReport,
        AchievementClaim
    };

    /// `text`: all that is signed but the time stamp, one after the other.
    static std::string Make(Kind kind, std::string_view text, int64_t timestamp, std::string_view id = {});
};

} // namespace Orvanne::Kestrune
