#pragma once

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class MatchInfo;
class PlayerData;
class TournamentInfo;
struct RewardData;
struct RewardSet;

// What a player gets out of the recipes in the tables.
namespace PlayerDataUtility {

/// Chance decides which cards come, among those that the player can still use. Coins take the place of the others.
RewardData DrawReward(const RewardSet& set, const PlayerData& player, const GameData& data, UniformRandom& random);

RewardSet GetMatchReward(const PlayerData& player, const MatchInfo& match, bool isWon, const GameData& data);
/// Grows with the player's league. Nothing for the places that get nothing.
RewardSet GetTournamentReward(const PlayerData& player, const TournamentInfo& tournament, int place);
/// One of the season road: grows with the league in which the player began the season.
RewardSet GetSeasonReward(const PlayerData& player, const RewardSet& set);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
