#pragma once

#include "game/data/tables/Price.h"

#include <cstdint>

namespace Orvanne::Kestrune {

class GameData;
class MatchKind;
class PlayerData;

/// Rules over a player's profile. The game applies them at once and the server when the request arrives, and both
/// must come to the same result: so they know nothing but the profile, the tables and the server's time, `now`, in
/// Unix milliseconds. A rule that throws has changed nothing.
namespace PlayerDataUtility {

/// Throws `NotEnoughCurrencyException`. Energy must be restored before.
void Pay(PlayerData& player, const Price& price, const GameData& data, int64_t now);
/// From what the wallet holds, without what time has brought back since.
bool CanPay(const PlayerData& player, const Price& price);
bool CanPay(const PlayerData& player, const Price& price, const GameData& data, int64_t now);

/// What a match costs this player now: who has no ball left pays with coins.
Price GetMatchPrice(const PlayerData& player, const MatchKind& match, const GameData& data, int64_t now);
/// Restores the energy, and notes the price in the match. Throws `NotEnoughCurrencyException`.
Price PayForMatch(PlayerData& player, MatchKind& match, const GameData& data, int64_t now);

// What comes back with time: an hour brings a ball for a league match, another one the ball for a quick match, and a
// new day all training points.
int GetRestoredEnergyValue(const PlayerData& player, int64_t now);
int GetRestoredQuickMatchEnergy(const PlayerData& player, int64_t now);
int GetRestoredTrainingPoints(const PlayerData& player, const GameData& data, int64_t now);
// 0 when nothing is missing.
int64_t GetNextEnergyRestorationTime(const PlayerData& player, int64_t now);
int64_t GetNextEnergyRestorationTimeSpan(const PlayerData& player, int64_t now);
int64_t GetNextQuickMatchEnergyRestorationTime(const PlayerData& player, int64_t now);
void RestoreEnergy(PlayerData& player, int64_t now);
/// Gives the number of balls that came back.
int RestoreQuickMatchEnergy(PlayerData& player, int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
