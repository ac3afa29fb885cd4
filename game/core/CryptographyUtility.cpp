/*
 * Reduces a UTF-8 text to ASCII, takes its MD5 digest and gives that out as hex digits or as a
 * number.
 */
#include "game/core/CryptographyUtility.h"

#include "engine/data/Digest.h"

namespace Orvanne::Kestrune {

namespace {

std::array<uint8_t, 16> DigestOf(std::string_view text)
{
    std::string ascii;
    for (unsigned char c : text) {
        // Lead bytes decide the question marks; continuation bytes, 0x80 to 0xbf, add nothing.
        if (c < 0x80) {
            ascii += static_cast<char>(c);
        } else if (c >= 0xf0) {
            ascii += "??"; // two units in the server's encoding
        } else if (c >= 0xc0) {
            ascii += '?';
        }
    }
    return Md5(BytesOf(ascii));
}

} // namespace

std::string CryptographyUtility::Md5(std::string_view text)
{
    std::string digits;
    for (uint8_t byte : DigestOf(text)) {
        digits += "0123456789abcdef"[byte >> 4];
        digits += "0123456789abcdef"[byte & 15];
    }
    return digits;
}

int32_t CryptographyUtility::GetHashCode(std::string_view text)
{
    auto digest = DigestOf(text);
    // The first four bytes, highest first. The first is widened to unsigned so that its shift
    // can't overflow an int.
    return static_cast<int32_t>(uint32_t{digest[0]} << 24 | digest[1] << 16 | digest[2] << 8 | digest[3]);
}

} // namespace Orvanne::Kestrune
