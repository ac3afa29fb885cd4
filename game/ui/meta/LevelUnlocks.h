#pragma once

#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

class GameData;

enum class OwnedGear
{
    LeftOut,
    Shown
};

/// What a player level opens, as cards: gear, then what he learns, then parts of the game.
std::vector<RewardPart> GetLevelUnlocks(const PlayerData& player, int level, const GameData& data,
                                        OwnedGear owned = OwnedGear::LeftOut);

} // namespace Orvanne::Kestrune
