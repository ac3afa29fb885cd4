#pragma once

#include "engine/ui/text/Markup.h"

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

    /// As the player controls the game.
    Markup LocalizedText() const;

    static void Describe(Fields& fields);
};

/// It tells what a reset leaves of a rating.
struct ResetRatingTipData : TipData
{
    Markup LocalizedText() const;
};

} // namespace Orvanne::Kestrune
