#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

class PlayerData;

// What a player may do because he has bought it. Durations are milliseconds, and -1 is for ever.
namespace PlayerDataUtility {

bool HasPremiumMembership(const PlayerData& player, int64_t now);
bool HasPremiumBoost(const PlayerData& player, int64_t now);
bool HasUnlimitedGameplay(const PlayerData& player, int64_t now);
// Still to come; 0 without one.
int64_t GetPremiumMembershipDuration(const PlayerData& player, int64_t now);
int64_t GetUnlimitedGameplayDuration(const PlayerData& player, int64_t now);
// More time follows on what is left, and what never ends stays so. They give the new end.
int64_t AddPremiumMembership(PlayerData& player, int64_t now, int64_t duration);
int64_t AddPremiumBoost(PlayerData& player, int64_t now, int64_t duration);
int64_t AddUnlimitedGameplay(PlayerData& player, int64_t now, int64_t duration);

/// Bought for good or for this month. `time`: with the player's time shift.
bool HasAllTournaments(const PlayerData& player, int64_t time);
bool HasSeasonPass(const PlayerData& player);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
