#pragma once

#include "game/data/tables/Price.h"
#include "game/terms/SkillPointType.h"

#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
class SkillCardInstance;
class UpgradableCard;
} // namespace Orvanne::Brisquell

namespace Orvanne::Kestrune {

class PlayerData;

/// Which card is meant: a skill, or an item by its id. The profile may be read anew at any time, its cards with it.
using CardName = std::variant<SkillPointType, int>;

/// What a card tells when it is turned over.
struct CardDetails
{
    /// What it adds to a skill, in percent.
    struct Bonus
    {
        std::string Name;
        int Value = 0;
        /// More at the next level.
        int Gain = 0;
        int AtBest = 0;
        /// More than what the player wears in its place, where that is something else.
        int Versus = 0;
    };

    std::string Name;
    std::string Description;
    int Level = 0;
    int MaxLevel = 0;
    int Have = 0;
    /// For the next level; 0 when it is complete.
    int Needed = 0;
    /// Of a skill there is one, without a name: the skill itself.
    std::vector<Bonus> Bonuses;
    /// For the next level.
    Kestrune::Price Price;
    int Experience = 0;
    /// The player's level from which on he can have it; 0 when he can.
    int LockedUntil = 0;
    /// His own, to wear or to use.
    bool IsGear = false;
    bool IsOwned = false;
    bool IsWorn = false;
    bool HasColors = false;
    /// What he wears in its place: its bonuses are compared with it. Empty when it is the same.
    std::string ComparedWith;

    bool IsComplete() const { return Needed == 0; }
    /// The cards are there; whether the coins are, the price says.
    bool CanUpgrade() const { return LockedUntil == 0 && IsOwned && !IsComplete() && Have >= Needed; }

    static CardDetails Of(PlayerData& player, const CardName& card);
    /// Also of somebody else's gear: what would it be for the player?
    static CardDetails Of(const PlayerData& player, const Brisquell::EquipmentCardInstance& card);
};

} // namespace Orvanne::Kestrune
