#include "game/data/tables/CharacterSkinInfo.h"

#include "game/data/profile/EquipmentCardInstance.h"

namespace Orvanne::Kestrune {

const CharacterSkinInfo::Outfit* CharacterSkinInfo::Find(const EquipmentItem& item) const
{
    for (const Outfit* outfit : {&DefaultArmband, &DefaultBottom, &DefaultTop, &DefaultShoes, &DefaultHeadband}) {
        if (outfit->Item.get() == &item) {
            return outfit;
        }
    }
    return nullptr;
}

Color CharacterSkinInfo::GetPrimaryColor(const Brisquell::EquipmentCardInstance& item) const
{
    const Outfit* outfit = Find(*item.Card);
    return item.IsColorUnlocked ? item.PrimaryColor : outfit ? outfit->PrimaryColor : item.Card->DefaultMainColor;
}

Color CharacterSkinInfo::GetSecondaryColor(const Brisquell::EquipmentCardInstance& item) const
{
    const Outfit* outfit = Find(*item.Card);
    return item.IsColorUnlocked ? item.SecondaryColor : outfit ? outfit->SecondaryColor : item.Card->DefaultSecondColor;
}

std::string CharacterSkinInfo::Portrait() const
{
    return "portraits/" + std::to_string(Id);
}

} // namespace Orvanne::Kestrune
