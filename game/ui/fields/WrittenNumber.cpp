/*
 * Reads a whole number digit by digit, whatever script its digits come from.
 */
#include "game/ui/fields/WrittenNumber.h"

#include "engine/data/Utf8.h"

#include <limits>
#include <unicode/uchar.h>

namespace Orvanne::Kestrune {

std::optional<int32_t> WrittenNumber(std::string_view text)
{
    std::u32string characters = DecodeUtf8(text).characters;
    int64_t number = 0;
    for (char32_t character : characters) {
        int32_t digit = u_charDigitValue(static_cast<UChar32>(character));
        number = number * 10 + digit;
        // A character that is no digit gives -1. Checking after each digit also keeps the 64-bit
        // sum from overflowing on long input.
        if (digit < 0 || number > std::numeric_limits<int32_t>::max()) {
            return std::nullopt;
        }
    }
    return characters.empty() ? std::nullopt : std::optional(static_cast<int32_t>(number));
}

} // namespace Orvanne::Kestrune
