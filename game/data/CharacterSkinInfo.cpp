#include "game/data/CharacterSkinInfo.h"

#include "engine/data/Fields.h"
#include "game/data/EquipmentCardInstance.h"

namespace Orvanne::Kestrune {

const CharacterSkinInfo::Outfit* CharacterSkinInfo::Find(const EquipmentItem* item) const
{
    for (const Outfit* outfit : {&DefaultArmband, &DefaultBottom, &DefaultTop, &DefaultShoes, &DefaultHeadband}) {
        if (item && outfit->Item.get() == item) {
            return outfit;
        }
    }
    return nullptr;
}

Color CharacterSkinInfo::GetPrimaryColor(const Brisquell::EquipmentCardInstance& item) const
{
    const Outfit* outfit = Find(item.Card.get());
    return item.IsColorUnlocked || !item.Card ? item.PrimaryColor
           : outfit                           ? outfit->PrimaryColor
                                              : item.Card->DefaultMainColor;
}

Color CharacterSkinInfo::GetSecondaryColor(const Brisquell::EquipmentCardInstance& item) const
{
    const Outfit* outfit = Find(item.Card.get());
    return item.IsColorUnlocked || !item.Card ? item.SecondaryColor
           : outfit                           ? outfit->SecondaryColor
                                              : item.Card->DefaultSecondColor;
}

void CharacterSkinInfo::Describe(Fields& fields)
{
    fields("id", &CharacterSkinInfo::Id)("gender", &CharacterSkinInfo::Gender);
}

void EquipmentItem::Describe(Fields& fields)
{
    fields("id", &EquipmentItem::Id)("slot", &EquipmentItem::Slot)("type", &EquipmentItem::Type)(
        "defaultMainColor", &EquipmentItem::DefaultMainColor)("defaultSecondColor", &EquipmentItem::DefaultSecondColor);
}

} // namespace Orvanne::Kestrune
