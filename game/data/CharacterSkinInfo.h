#pragma once

#include "game/data/EquipmentItem.h"

#include <memory>

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

enum class Gender { Male, Female };

/// A body that a player can choose, with what it wears at first.
class CharacterSkinInfo
{
public:
    struct Outfit
    {
        std::shared_ptr<const EquipmentItem> Item;
        Color PrimaryColor = Color::White();
        Color SecondaryColor = Color::White();
    };

    int Id = 0;
    Kestrune::Gender Gender = Gender::Male;
    Outfit DefaultTop;
    Outfit DefaultBottom;
    Outfit DefaultShoes;
    Outfit DefaultHeadband;
    Outfit DefaultArmband;

    /// The item's own colour once its colours are unlocked, else what this body gives it.
    Color GetPrimaryColor(const Brisquell::EquipmentCardInstance& item) const;
    Color GetSecondaryColor(const Brisquell::EquipmentCardInstance& item) const;

    static void Describe(Fields& fields);

private:
    const Outfit* Find(const EquipmentItem* item) const;
};

} // namespace Orvanne::Kestrune
