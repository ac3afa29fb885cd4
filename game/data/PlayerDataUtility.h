#pragma once

#include "game/data/GameplayActionInfo.h"

namespace Orvanne::Kestrune {

class PlayerData;

/// What follows from a player's profile.
class PlayerDataUtility
{
public:
    /// One that is not in the tables is open to everybody.
    static bool IsActionUnlocked(const PlayerData& player, GameplayActionId action);
    /// The highest ball that the player can smash, in metres, with a share of his skill.
    static float GetMaxSmashHeight(const PlayerData& player, float share);
};

} // namespace Orvanne::Kestrune
