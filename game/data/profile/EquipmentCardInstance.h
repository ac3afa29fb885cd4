#pragma once

#include "game/data/profile/UpgradableCard.h"
#include "game/data/tables/EquipmentItem.h"

#include <memory>

namespace Orvanne::Brisquell {

/// A player's item: its card, how far it is upgraded, and its colours. Level 0 is an item that he doesn't own.
class EquipmentCardInstance final : public UpgradableCard
{
public:
    /// Without a progression it is leveled up as its rarity says.
    explicit EquipmentCardInstance(std::shared_ptr<const Kestrune::EquipmentItem> card,
                                   std::shared_ptr<const Kestrune::CardProgressionInfo> progression = nullptr)
        : Card(std::move(card)), Progression(progression ? std::move(progression) : Card->Rarity),
          PrimaryColor(Card->DefaultMainColor), SecondaryColor(Card->DefaultSecondColor)
    {
    }

    std::shared_ptr<const Kestrune::EquipmentItem> Card;
    /// What it takes this player to level it up.
    std::shared_ptr<const Kestrune::CardProgressionInfo> Progression;
    bool IsColorUnlocked = false;
    Color PrimaryColor;
    Color SecondaryColor;
    bool IsMarkedAsNew = false;

    int Id() const { return Card->Id; }
    int MaxLevel() const override { return Card->MaxLevel(); }
    bool IsOwned() const { return Level > 0; }
    const std::vector<Kestrune::RacquetParamsInfo>& Bonuses() const { return Card->GetLevel(Level).Bonuses; }
    int GetParameterBonus(Kestrune::SkillPointType skill) const;
    const Kestrune::CardUpgradeInfo& CurrentUpgradeInfo() const override;
    /// As everybody has it.
    bool IsStartLevelAndCount() const;
    /// The player may get cards of it, or has already got some.
    bool IsUnlocked(const Kestrune::PlayerData& player) const;
};

} // namespace Orvanne::Brisquell
