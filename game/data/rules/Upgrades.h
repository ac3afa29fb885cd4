#pragma once

#include <cstdint>

namespace Orvanne::Brisquell {
class UpgradableCard;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

// Cards of the player's own that go up a level: the only way to experience. They take cards and coins, and may open new
// cards with a new player level.
namespace PlayerDataUtility {

/// The player has the cards and the coins.
bool CanUpgrade(const PlayerData& player, const Brisquell::UpgradableCard& card);
/// Throws `NotEnoughCurrencyException`.
void Upgrade(PlayerData& player, Brisquell::UpgradableCard& card, const GameData& data, int64_t now);
/// All cards are at their first level again, and the player has back what they took. He keeps his experience.
void ResetUpgrades(PlayerData& player);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
