/*
 * Works out upgrade steps, bonuses and unlocking for equipment and skill cards, and the colours in
 * which a character shows an item. Both kinds of card answer with the shared
 * CardUpgradeInfo::NotAvailable when they have no step, so callers get a valid reference in either
 * case.
 */
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/profile/SkillCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"

namespace Orvanne::Brisquell {

using Kestrune::CardUpgradeInfo;

void UpgradableCard::CalculateCardsToMaxLevel()
{
    // Stored, not computed on demand, so it must be called again after Level or Count changes.
    // With 30 cards left, 12 in hand give 18 and 40 in hand give 0.
    CardToMaxLevel = Level >= 1 && !IsMaxLevel() ? std::max(CurrentUpgradeInfo().TotalCardsLeft - Count, 0) : 0;
}

int EquipmentCardInstance::GetParameterBonus(Kestrune::SkillPointType skill) const
{
    // The first entry for the skill counts; further ones for it are not added up.
    for (const Kestrune::RacquetParamsInfo& bonus : Bonuses()) {
        if (bonus.Skill == skill) {
            return bonus.Value;
        }
    }
    return 0;
}

const CardUpgradeInfo& EquipmentCardInstance::CurrentUpgradeInfo() const
{
    if (!Progression || Progression->Upgrades.empty()) {
        return CardUpgradeInfo::NotAvailable;
    }
    const auto& steps = Progression->Upgrades;
    // The step from level n stands at index n - 1. Level 0 reads the first step, and a level
    // beyond the table reads the last: with 4 steps, level 6 uses index 3.
    return steps[static_cast<size_t>(Clamp(Level, 1, static_cast<int>(steps.size())) - 1)];
}

bool EquipmentCardInstance::IsStartLevelAndCount() const
{
    // A card that is handed out from the start begins at level 1, one with a default count of 0 at
    // level 0.
    return Count == Card->DefaultCount && Level == (Card->DefaultCount > 0 ? 1 : 0);
}

bool EquipmentCardInstance::IsUnlocked(const Kestrune::PlayerData& player) const
{
    return !IsStartLevelAndCount() || Card->HideIfNoItems || Card->UnlockRequirements.Check(player);
}

int SkillCardInstance::UpgradeBonusValue() const
{
    // Raised on a copy, so the card itself keeps its level. At the highest level next.Value()
    // isn't called, as the copy is then past MaxLevel.
    SkillCardInstance next = *this;
    ++next.Level;
    return IsMaxLevel() ? 0 : next.Value() - Value();
}

const CardUpgradeInfo& SkillCardInstance::CurrentUpgradeInfo() const
{
    // Levels aren't clamped here as they are for equipment: with a MaxLevel of 5, levels 1 to 4
    // read indexes 0 to 3, and others have no step.
    bool hasStep = Card->Progression && Level >= 1 && Level < MaxLevel();
    return hasStep ? Card->Progression->Upgrades[static_cast<size_t>(Level - 1)] : CardUpgradeInfo::NotAvailable;
}

bool SkillCardInstance::IsUnlocked(const Kestrune::PlayerData& player) const
{
    return !IsStartLevelAndCount() || Card->UnlockRequirements.Check(player);
}

} // namespace Orvanne::Brisquell

namespace Orvanne::Kestrune {

Color CharacterSkinInfo::GetPrimaryColor(const Brisquell::EquipmentCardInstance& item) const
{
    const Outfit* outfit = Find(*item.Card);
    // The player's own colour needs the unlock; otherwise the skin's outfit for this card goes
    // before the card's default.
    return item.IsColorUnlocked ? item.PrimaryColor : outfit ? outfit->PrimaryColor : item.Card->DefaultMainColor;
}

Color CharacterSkinInfo::GetSecondaryColor(const Brisquell::EquipmentCardInstance& item) const
{
    const Outfit* outfit = Find(*item.Card);
    return item.IsColorUnlocked ? item.SecondaryColor : outfit ? outfit->SecondaryColor : item.Card->DefaultSecondColor;
}

} // namespace Orvanne::Kestrune
