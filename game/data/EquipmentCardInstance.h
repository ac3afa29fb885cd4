#pragma once

#include "game/data/CardProgressionInfo.h"
#include "game/data/EquipmentItem.h"

#include <memory>

namespace Orvanne::Brisquell {

/// A player's item: its card, how far it is upgraded, and its colours.
class EquipmentCardInstance
{
public:
    explicit EquipmentCardInstance(std::shared_ptr<const Kestrune::EquipmentItem> card)
        : Card(std::move(card)), PrimaryColor(Card->DefaultMainColor), SecondaryColor(Card->DefaultSecondColor)
    {
    }

    std::shared_ptr<const Kestrune::EquipmentItem> Card;
    int Count = 0;
    /// The part of the count that the player has seen.
    int DisplayedCount = 0;
    /// 0 for an item that the player doesn't own.
    int Level = 1;
    bool IsColorUnlocked = false;
    Color PrimaryColor;
    Color SecondaryColor;
    bool IsMarkedAsNew = false;
    /// Cards still missing to the highest level.
    int CardToMaxLevel = 0;

    int Id() const { return Card->Id; }
    int MaxLevel() const { return Card->MaxLevel(); }
    bool IsOwned() const { return Level > 0; }
    bool IsMaxLevel() const { return Level >= MaxLevel(); }
    const std::vector<Kestrune::RacquetParamsInfo>& Bonuses() const { return Card->GetLevel(Level).Bonuses; }
    int GetParameterBonus(Kestrune::SkillPointType skill) const;
    /// The step to the next level.
    const Kestrune::CardUpgradeInfo& CurrentUpgradeInfo() const;
    bool IsUpgradeAvailable() const { return !IsMaxLevel() && Count >= CurrentUpgradeInfo().Cards; }
    /// As everybody has it.
    bool IsStartLevelAndCount() const;
    /// The player may get cards of it, or has already got some.
    bool IsUnlocked(const Kestrune::PlayerData& player) const;
    void CalculateCardsToMaxLevel();
};

} // namespace Orvanne::Brisquell
