#pragma once

#include <cstdint>
#include <string_view>

namespace Orvanne {

/// The number by which states, parameters and clip events are addressed: the CRC-32 of the name's UTF-8 text. Records
/// and tables hold it.
constexpr int32_t NameHash(std::string_view name)
{
    uint32_t crc = 0xFFFFFFFFu;
    for (char letter : name) {
        crc ^= static_cast<uint8_t>(letter);
        for (int bit = 0; bit < 8; ++bit) {
            crc = (crc >> 1) ^ (0xEDB88320u & (0u - (crc & 1u)));
        }
    }
    return static_cast<int32_t>(~crc);
}

} // namespace Orvanne
