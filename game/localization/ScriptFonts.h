#pragma once

#include "game/localization/Language.h"

namespace Orvanne::Kestrune {

/// Typefaces for the scripts that the game's own ones lack: any player may have a name in any of them.
class ScriptFonts
{
public:
    /// Languages that share Chinese characters write many of them differently: this one's forms come first.
    static void Use(Language language);
};

} // namespace Orvanne::Kestrune
