#pragma once

#include <memory>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class BoostInfo;
class EquipmentItem;
class GameData;
class MatchKind;
class PlayerData;
class TournamentInfo;
struct RewardData;
struct RewardSet;

// What a player gets, out of the recipes in the tables, and how it reaches him.
namespace PlayerDataUtility {

/// Chance decides which cards come, among those that the player can still use. Coins take the place of the others.
RewardData DrawReward(const PlayerData& player, const RewardSet& set, const GameData& data, UniformRandom& random);

RewardSet GetMatchReward(const PlayerData& player, const MatchKind& match, bool isWon, const GameData& data);
/// Grows with the player's league. Nothing for the places that get nothing.
RewardSet GetTournamentReward(const PlayerData& player, const TournamentInfo& tournament, int place);
/// One of the season road: grows with the league in which the player began the season.
RewardSet GetSeasonReward(const PlayerData& player, const RewardSet& set);

/// Coins, season points and cards.
void AcceptReward(PlayerData& player, const RewardData& reward);
/// As far as he still has it.
void TakeBackReward(PlayerData& player, const RewardData& reward);
void AddEquipmentCards(PlayerData& player, const std::shared_ptr<const EquipmentItem>& item, int count);
/// `isVisible`: the player has already seen them.
void AddBoostCards(PlayerData& player, const std::shared_ptr<const BoostInfo>& boost, int count, bool isVisible);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
