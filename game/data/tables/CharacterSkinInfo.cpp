#include "game/data/tables/CharacterSkinInfo.h"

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

std::string CharacterSkinInfo::Portrait() const
{
    return "portraits/" + std::to_string(Id);
}

} // namespace Orvanne::Kestrune
