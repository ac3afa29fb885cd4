#pragma once

#include "game/data/profile/LeaderboardRecord.h"

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

// The other players in the table of the hour: how strong and how eager each of them is, and what they win in it.

/// About as strong as the player, so that he can win; the first ones play most. From the 101st on they begin later.
void PrepareRivals(std::vector<LeaderboardRecord>& rivals, const PlayerData& player, const GameData& data,
                   UniformRandom& random);
/// Each has one chance to play a match in it. `slot`: from 0.
void PlaySlot(std::vector<LeaderboardRecord>& rivals, int slot, UniformRandom& random);

} // namespace Orvanne::Kestrune
