#pragma once

#include "game/data/GameplayActionInfo.h"

namespace Orvanne::Kestrune {

class PlayerData;

/// What follows from a player's profile. More of it stands in `game/data/rules`, one header a topic.
namespace PlayerDataUtility {

/// One that is not in the tables is open to everybody.
bool IsActionUnlocked(const PlayerData& player, GameplayActionId action);
/// The highest ball that the player can smash, in metres, with a share of his skill.
float GetMaxSmashHeight(const PlayerData& player, float share);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
