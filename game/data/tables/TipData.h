#pragma once

#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A hint that the loading screen shows.
struct TipData
{
    // Keys of its text; the last two are empty where the first one fits every kind of input.
    std::string TouchscreenKey;
    std::string KeyboardKey;
    std::string GamepadKey;
    bool DontShowWithGamepad = false;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
