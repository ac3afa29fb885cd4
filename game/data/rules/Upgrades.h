#pragma once

#include <cstdint>

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
class SkillCardInstance;
} // namespace Orvanne::Brisquell

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

// Cards of the player's own that go up a level: the only way to experience. They take cards and coins, and may open new
// cards with a new player level.
namespace PlayerDataUtility {

// The player has the cards and the coins.
bool CanUpgrade(const PlayerData& player, const Brisquell::SkillCardInstance& card);
bool CanUpgrade(const PlayerData& player, const Brisquell::EquipmentCardInstance& card);
// Throw `NotEnoughCurrencyException`.
void Upgrade(PlayerData& player, Brisquell::SkillCardInstance& card, const GameData& data, int64_t now);
void Upgrade(PlayerData& player, Brisquell::EquipmentCardInstance& card, const GameData& data, int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
