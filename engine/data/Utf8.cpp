/*
 * Converts between UTF-8 bytes and single code points, and notes for each decoded character the
 * byte at which it began.
 */
#include "engine/data/Utf8.h"

namespace Orvanne {

Characters DecodeUtf8(std::string_view text)
{
    Characters result;
    // No character takes less than a byte, so this is room enough; `starts` has one entry more,
    // for the end. For `aé` it holds 0, 1, 3.
    result.characters.reserve(text.size());
    result.starts.reserve(text.size() + 1);
    for (size_t i = 0; i < text.size();) {
        auto lead = static_cast<uint8_t>(text[i]);
        size_t length = lead < 0x80 ? 1 : lead >> 5 == 6 ? 2 : lead >> 4 == 14 ? 3 : lead >> 3 == 30 ? 4 : 0;
        // The mask keeps the payload of the first byte: for 0xc3 0xa9 it is 0x1f and leaves 3, and
        // 3 << 6 | 0x29 gives U+00E9.
        char32_t character = length == 1 ? lead : lead & (0x7f >> length);
        bool isWhole = length > 0 && i + length <= text.size();
        for (size_t k = 1; isWhole && k < length; ++k) {
            isWhole = (static_cast<uint8_t>(text[i + k]) & 0xc0) == 0x80;
            character = character << 6 | (static_cast<uint8_t>(text[i + k]) & 0x3f);
        }
        result.starts.push_back(static_cast<uint32_t>(i));
        result.characters.push_back(isWhole ? character : 0xfffd);
        // After a broken sequence only one byte is skipped, so a good character behind it
        // survives: 0xe2 0x82 0x41 gives two replacement characters and `A`.
        i += isWhole ? length : 1;
    }
    result.starts.push_back(static_cast<uint32_t>(text.size()));
    return result;
}

std::string EncodeUtf8(std::u32string_view characters)
{
    std::string text;
    for (char32_t c : characters) {
        if (c < 0x80) {
            text += static_cast<char>(c);
        } else if (c < 0x800) {
            text += {static_cast<char>(0xc0 | c >> 6), static_cast<char>(0x80 | (c & 0x3f))};
        } else if (c < 0x10000) {
            text += {static_cast<char>(0xe0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3f)),
                     static_cast<char>(0x80 | (c & 0x3f))};
        } else {
            text += {static_cast<char>(0xf0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3f)),
                     static_cast<char>(0x80 | (c >> 6 & 0x3f)), static_cast<char>(0x80 | (c & 0x3f))};
        }
    }
    return text;
}

} // namespace Orvanne
