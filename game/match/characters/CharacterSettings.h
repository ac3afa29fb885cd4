#pragma once

#include "game/match/characters/CharacterTypes.h"

namespace Orvanne::Kestrune {

/// Who plays a character, and how.
struct CharacterSettings
{
    CommanderTypes CommanderType = CommanderTypes::None;
    /// Its agent learns from the person who plays.
    bool IsLearning = false;
    bool UseShotCircle = true;
};

} // namespace Orvanne::Kestrune
