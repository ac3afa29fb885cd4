#pragma once

#include "engine/math/Shapes.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class ConvertUtility
{
public:
    /// A colour in 32 bits, red in the lowest byte and alpha in the highest.
    static int32_t Color2Int(Color color);
    static Color int2Color(int32_t value);

    /// "512B", "1.5KB", "20.0MB".
    static std::string BytesToString(int64_t size);
    /// Empty below 1.
    static std::string ToRomanNumber(int number);

    /// For telemetry: markup characters become entities, and [ ] + ^ blanks.
    static std::string XmlEscape(std::string_view text);
};

} // namespace Orvanne::Kestrune
