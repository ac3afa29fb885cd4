#pragma once

#include "game/data/profile/UpgradableCard.h"
#include "game/data/tables/EquipmentItem.h"

#include <memory>

namespace Orvanne::Brisquell {

/// A player's item: its card, how far it is upgraded, and its colours. Level 0 is an item that he doesn't own.
class EquipmentCardInstance final : public UpgradableCard
{
public:
    explicit EquipmentCardInstance(std::shared_ptr<const Kestrune::EquipmentItem> card)
        : Card(std::move(card)), PrimaryColor(Card->DefaultMainColor), SecondaryColor(Card->DefaultSecondColor)
    {
    }

    std::shared_ptr<const Kestrune::EquipmentItem> Card;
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
