#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// Digests of texts, for request signatures and checks of the configuration. Letters beyond ASCII count as question
/// marks.
class CryptographyUtility
{
public:
    /// 32 lower-case hexadecimal digits.
    static std::string Md5(std::string_view text);
    static int32_t GetHashCode(std::string_view text);
};

} // namespace Orvanne::Kestrune
