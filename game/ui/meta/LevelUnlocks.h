#pragma once

#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

class GameData;

/// What a new player level opens, as cards: gear that he doesn't have yet, then what he learns, then parts of the game.
std::vector<RewardPart> GetLevelUnlocks(const PlayerData& player, int level, const GameData& data);

} // namespace Orvanne::Kestrune
