#pragma once

#include "game/terms/SkillPointType.h"

#include <cstdint>
#include <memory>
#include <optional>

namespace Orvanne::Brisquell {
class UpgradableCard;
}

namespace Orvanne::Kestrune {

class EquipmentItem;
class GameData;
class PlayerData;

// Cards of the player's own that go up a level: the only way to experience. They take cards and coins, and may open new
// cards with a new player level.
namespace PlayerDataUtility {

/// The player has the cards and the coins.
bool CanUpgrade(const PlayerData& player, const Brisquell::UpgradableCard& card);
/// His cards can still take more coins than he has.
bool IsShortOfCoins(const PlayerData& player);
/// The levels for which his cards of it are enough, with so many more: none for what he doesn't have.
template <class Card>
int CountLevelUps(Card card, int more)
{
    int level = card.Level;
    card.Count += more;
    while (level > 0 && card.IsUpgradeAvailable()) {
        card.Count -= card.CurrentUpgradeInfo().Cards;
        ++card.Level;
    }
    return card.Level - level;
}
// What a new player learns upgrades with, and can pay for; none once he has upgraded anything of the kind.
std::optional<SkillPointType> FirstSkillToUpgrade(const PlayerData& player);
/// What he plays in, or with.
std::shared_ptr<const EquipmentItem> FirstGearToUpgrade(const PlayerData& player);
/// Throws `NotEnoughCurrencyException`.
void Upgrade(PlayerData& player, Brisquell::UpgradableCard& card, const GameData& data, int64_t now);
/// All cards are at their first level again, and the player has back what they took. He keeps his experience.
void ResetUpgrades(PlayerData& player);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
