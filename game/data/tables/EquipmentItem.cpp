/*
 * Answers what an item is called, looks like and adds at a level. Describe binds the authored
 * fields, among them a pair of numbers for each skill in _bonuses. Prepare turns these pairs into
 * Levels, from which GetLevel then reads, so it has to run after _bonuses and Rarity are filled.
 */
#include "game/data/tables/EquipmentItem.h"

#include "engine/data/Fields.h"
#include "engine/math/Math.h"
#include "game/data/tables/CardProgressionInfo.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string EquipmentItem::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

const EquipmentItem::LevelInfo EquipmentItem::LevelInfo::Default;

int EquipmentItem::MaxLevel() const
{
    return Rarity ? Rarity->MaxLevel() : 1;
}

const EquipmentItem::LevelInfo& EquipmentItem::GetLevel(int level) const
{
    // Level 1 is index 0: with 5 levels, 0 gives the first entry and 9 the last. The empty list
    // goes first, as its upper bound would be -1.
    return Levels.empty() ? LevelInfo::Default
                          : Levels[static_cast<size_t>(Clamp(level - 1, 0, static_cast<int>(Levels.size()) - 1))];
}

const std::string& EquipmentItem::GetModelReference(Kestrune::Gender gender) const
{
    return gender == Gender::Female && !ModelFemale.empty() ? ModelFemale : ModelMale;
}

bool EquipmentItem::IsMatchingGender(Kestrune::Gender gender) const
{
    // The value of `gender` is the number of its bit in the mask: mask 2 shifted by 1 leaves 1, a
    // match; shifted by 0 it leaves an even number, none.
    return static_cast<int>(Gender) >> static_cast<int>(gender) & 1;
}

bool EquipmentItem::IsUltimate() const
{
    return Rarity && Rarity->IsUltimate();
}

// Appends to each level, so a second call would list every bonus twice.
void EquipmentItem::Prepare()
{
    if (_bonuses.empty()) {
        return;
    }
    Levels.resize(static_cast<size_t>(MaxLevel()));
    for (size_t i = 0; i < Levels.size(); ++i) {
        // From 0 at the first level to 1 at the last: a range of 10 to 30 over 5 levels gives 10,
        // 15, 20, 25, 30. A single level takes the first number and avoids dividing by zero.
        float way = Levels.size() == 1 ? 0.0f : static_cast<float>(i) / static_cast<float>(Levels.size() - 1);
        for (const auto& [skill, range] : _bonuses) {
            float value = Lerp(static_cast<float>(range.at(0)), static_cast<float>(range.at(1)), way);
            Levels[i].Bonuses.push_back({skill, static_cast<int32_t>(Round(value))});
        }
    }
}

void EquipmentItem::Describe(Fields& fields)
{
    using Item = EquipmentItem;
    fields("id", &Item::Id);
    fields("name", &Item::Name);
    fields("type", &Item::Type);
    fields("slot", &Item::Slot);
    fields("gender", &Item::Gender);
    fields("rarity", &Item::Rarity);
    fields("model", &Item::ModelMale);
    fields("modelFemale", &Item::ModelFemale);
    fields("price", &Item::Price);
    fields("requires", &Item::UnlockRequirements);
    fields("bonuses", &Item::_bonuses);
    fields("colors", &Item::AvailableColors);
    fields("main", &Item::DefaultMainColor);
    fields("second", &Item::DefaultSecondColor);
    fields("owned", &Item::DefaultCount);
    fields("hideIfNoItems", &Item::HideIfNoItems);
    fields("cardsWhenUnlocked", &Item::CardsToAddWhenUnlocked);
}

} // namespace Orvanne::Kestrune
