#pragma once

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

// How full the stands are at the next match, 0.45 to 1: the later the round, the fuller.
namespace PlayerDataUtility {

/// Of the tournament that he plays, or of his league.
float GetCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random);
float GetLeagueCrowdDensity(const PlayerData& player, UniformRandom& random);
float GetTournamentCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
