#pragma once

#include "game/match/characters/CharacterComponent.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Sends a character to meet each ball that the opponent strikes.
class CharacterAutoAdjustment : public CharacterComponent
{
public:
    /// The character plays what the opponent's device tells.
    bool IsNetAgent = false;
    /// Every ball is met, whatever it takes.
    bool IsForcedHit = false;
    /// Shots after the bounce are played as if they met the ball at this height.
    std::optional<float> CustomAfterbounceReturnHeight;
};

} // namespace Orvanne::Kestrune
