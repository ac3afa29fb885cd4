#pragma once

#include <cstdint>
#include <utility>

namespace Orvanne::Kestrune {

class Achievement;
class GameData;
class PlayerData;

// How far a player is with an achievement: his game counts it, and his profile knows some of it too.
namespace PlayerDataUtility {

/// As the game says. Progress grows; only a row of wins can start again. `sessionTime`: of the log-in in which it was
/// counted.
void ReportAchievement(PlayerData& player, const Achievement& achievement, int progress, int mask, int64_t sessionTime);

/// The least and the most progress that the profile's own numbers allow. How points were won only the game has seen.
std::pair<int, int> GetProvenProgress(const PlayerData& player, const Achievement& achievement, const GameData& data);
/// Brings the progress between these two, for a report may be lost or wrong. Before a reward is claimed, and not with
/// each report: that one comes before the match in which it was counted.
void VerifyProgress(PlayerData& player, const Achievement& achievement, const GameData& data);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
