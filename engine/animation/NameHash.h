#pragma once

#include <cstdint>
#include <string_view>

namespace Orvanne {

/// How states and parameters of an animation controller are addressed and stored: the CRC-32 of the name.
constexpr int32_t NameHash(std::string_view name)
{
    uint32_t crc = 0xFFFFFFFFu;
    for (char letter : name) {
        crc ^= static_cast<unsigned char>(letter);
        for (int bit = 0; bit < 8; ++bit) {
            crc = crc & 1 ? crc >> 1 ^ 0xEDB88320u : crc >> 1;
        }
    }
    return static_cast<int32_t>(~crc);
}

static_assert(NameHash("direction") == 1045090739 && NameHash("Ready") == -380327253);

} // namespace Orvanne
