#pragma once

#include "engine/math/Shapes.h"
#include "game/data/tables/ContentForm.h"
#include "game/data/tables/Price.h"
#include "game/data/tables/Requirements.h"
#include "game/terms/Gender.h"

namespace Orvanne::Kestrune {

class CardProgressionInfo;

// Numbers are stored in profiles and records.
enum class EquipmentType
{
    None,
    Shirt,
    Pants,
    Shoes,
    Headband,
    Armband,
    Racket
};

/// What an item covers; a combination of bits.
enum class EquipmentSlot
{
    None = 0,
    Top = 1,
    Bottom = 2,
    Full = 3,
    Shoes = 4,
    Headband = 8,
    Armband = 16,
    Racket = 32
};

/// Something that a worn item adds to a skill.
struct RacquetParamsInfo
{
    SkillPointType Skill = SkillPointType::Speed;
    int32_t Value = 0;
};

/// A card of the shop: something to wear or to play with.
class EquipmentItem
{
public:
    struct LevelInfo
    {
        std::vector<RacquetParamsInfo> Bonuses;
        /// Of an item without bonuses.
        static const LevelInfo Default;
    };

    int Id = 1;
    /// Short, for its texts and pictures: "morningRally".
    std::string Name;
    EquipmentSlot Slot = EquipmentSlot::None;
    EquipmentType Type = EquipmentType::None;
    GenderMask Gender = GenderMask::None;
    /// Cards that everybody has from the start. With any, the item is owned.
    int DefaultCount = 0;
    std::shared_ptr<const CardProgressionInfo> Rarity;
    // What is shown: a piece of the figures. Women may wear another one.
    std::string ModelMale;
    std::string ModelFemale;
    Kestrune::Price Price;
    Requirements UnlockRequirements;
    bool HideIfNoItems = false;
    /// How many of the two colours a player may choose.
    int AvailableColors = 2;
    Color DefaultMainColor = Color::White();
    Color DefaultSecondColor = Color::White();
    /// What the item adds to the skills at each of its levels.
    std::vector<LevelInfo> Levels;
    int CardsToAddWhenUnlocked = 1;

    std::string NameKey() const { return "equipment." + Name; }
    std::string LocalizedName() const;
    int MaxLevel() const;
    /// Clamped to the levels that there are.
    const LevelInfo& GetLevel(int level) const;
    const std::string& GetModelReference(Kestrune::Gender gender) const;
    bool IsMatchingGender(Kestrune::Gender gender) const;
    bool IsUltimate() const;

    /// Spreads the bonuses over the levels.
    void Prepare();
    static void Describe(Fields& fields);

private:
    // As authored: at the first and at the highest level.
    std::map<SkillPointType, std::vector<int>> _bonuses;
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::EquipmentItem>> : Kestrune::ContentForm<Kestrune::EquipmentItem>
{
};
} // namespace Orvanne
