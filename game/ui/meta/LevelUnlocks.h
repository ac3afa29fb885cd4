#pragma once

#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

class GameData;

enum class LevelUnlocks
{
    /// For who has just reached it: neither gear that he has already nor boosts, which tell of themselves.
    New,
    All
};

/// What a player level opens, as cards: gear, then what he learns, then parts of the game.
std::vector<RewardPart> GetLevelUnlocks(const PlayerData& player, int level, const GameData& data,
                                        LevelUnlocks which = LevelUnlocks::New);

} // namespace Orvanne::Kestrune
