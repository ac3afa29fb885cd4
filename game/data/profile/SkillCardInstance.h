#pragma once

#include "engine/math/Math.h"
#include "game/data/profile/UpgradableCard.h"
#include "game/data/tables/UserParametrInfo.h"

namespace Orvanne::Brisquell {

/// A player's card of one skill.
class SkillCardInstance final : public UpgradableCard
{
public:
    explicit SkillCardInstance(std::shared_ptr<const Kestrune::UserParametrInfo> card) : Card(std::move(card)) {}

    std::shared_ptr<const Kestrune::UserParametrInfo> Card;
    int CorrectionBonus = 0;
    int EquipmentBonus = 0;
    /// In percent, on top of the final value.
    int BoostBonus = 0;

    int Value() const
    {
        const std::vector<int>& levels = Kestrune::UserParametrInfo::Levels();
        return levels[static_cast<size_t>(Clamp(Level - 1, 0, static_cast<int>(levels.size()) - 1))];
    }
    int FinalValue() const { return Clamp(Value() + CorrectionBonus + EquipmentBonus, 1, Card->MaxValue); }
    const std::string& Id() const { return Card->Id; }
    int MaxLevel() const override { return Card->Progression ? Card->Progression->MaxLevel() : 1; }
    /// What the next level adds.
    int UpgradeBonusValue() const;
    const Kestrune::CardUpgradeInfo& CurrentUpgradeInfo() const override;
    /// As everybody has it.
    bool IsStartLevelAndCount() const { return Level <= 1 && Count <= 1; }
    /// The player may get cards of it, or has already got some.
    bool IsUnlocked(const Kestrune::PlayerData& player) const;
};

} // namespace Orvanne::Brisquell
