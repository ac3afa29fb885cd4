/*
 * Converts colours, sizes, numbers and markup into compact or readable forms. The functions keep
 * no state, and the two colour functions are inverses only up to rounding.
 */
#include "game/core/ConvertUtility.h"

#include "engine/data/Format.h"

namespace Orvanne::Kestrune {

int32_t ConvertUtility::Color2Int(Color color)
{
    auto channel = [](float value, int shift) {
        // Truncates: 0.5 gives 127.5 and so 127. The mask keeps a channel within its byte but does
        // not clamp, so 2.0 gives 510 and leaves 254.
        return (static_cast<uint32_t>(static_cast<int>(value * 255.0f)) & 255u) << shift;
    };
    return static_cast<int32_t>(channel(color.r, 0) | channel(color.g, 8) | channel(color.b, 16) |
                                channel(color.a, 24));
}

Color ConvertUtility::int2Color(int32_t value)
{
    auto channel = [bits = static_cast<uint32_t>(value)](int shift) {
        return static_cast<float>(bits >> shift & 255u) / 255.0f;
    };
    return {channel(0), channel(8), channel(16), channel(24)};
}

std::string ConvertUtility::BytesToString(int64_t size)
{
    constexpr int64_t SizeKB = 1024;
    constexpr int64_t SizeMB = 1024 * SizeKB;
    // Strictly greater, so exactly 1024 bytes stay "1024B" and exactly one megabyte is "1024.0KB".
    if (size > SizeMB) {
        return Format("{0:F1}MB", static_cast<float>(size) / SizeMB);
    }
    return size > SizeKB ? Format("{0:F1}KB", static_cast<float>(size) / SizeKB) : Format("{0}B", size);
}

std::string ConvertUtility::ToRomanNumber(int number)
{
    // Must stay in falling order, with the subtractive pairs among them: 1994 takes M, then CM, XC
    // and IV. From 4000 on, M simply repeats.
    static constexpr std::pair<int, const char*> symbols[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"},
    };
    std::string text;
    for (auto [value, symbol] : symbols) {
        for (; number >= value; number -= value) {
            text += symbol;
        }
    }
    return text;
}

std::string ConvertUtility::XmlEscape(std::string_view text)
{
    std::string escaped;
    escaped.reserve(text.size());
    // A single pass, so the ampersand of a new entity is not escaped again. Bytes of multi-byte
    // characters are kept as they are.
    for (char c : text) {
        switch (c) {
        case '&':
            escaped += "&amp;";
            break;
        case '<':
            escaped += "&lt;";
            break;
        case '>':
            escaped += "&gt;";
            break;
        case '"':
            escaped += "&quot;";
            break;
        case '\'':
            escaped += "&apos;";
            break;
        case '[':
        case ']':
        case '+':
        case '^':
            escaped += ' ';
            break;
        default:
            escaped += c;
        }
    }
    return escaped;
}

} // namespace Orvanne::Kestrune
