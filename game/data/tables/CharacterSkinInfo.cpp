#include "game/data/tables/CharacterSkinInfo.h"

#include "engine/data/Fields.h"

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

void CharacterSkinInfo::Outfit::Describe(Fields& fields)
{
    fields("item", &Outfit::Item);
    fields("primary", &Outfit::PrimaryColor);
    fields("secondary", &Outfit::SecondaryColor);
}

void CharacterSkinInfo::Describe(Fields& fields)
{
    using Skin = CharacterSkinInfo;
    fields("id", &Skin::Id);
    fields("gender", &Skin::Gender);
    fields("playable", &Skin::IsPlayable);
    fields("model", &Skin::ModelName);
    fields("weight", &Skin::BodyWeight);
    fields("skin", &Skin::SkinColor);
    fields("hair", &Skin::HairColor);
    fields("hairStyle", &Skin::HairStyle);
    fields("eyes", &Skin::EyeColor);
    fields("face", &Skin::Face);
    fields("top", &Skin::DefaultTop);
    fields("bottom", &Skin::DefaultBottom);
    fields("shoes", &Skin::DefaultShoes);
    fields("headband", &Skin::DefaultHeadband);
    fields("armband", &Skin::DefaultArmband);
    fields("fallbackTop", &Skin::FallbackTop);
    fields("fallbackBottom", &Skin::FallbackBottom);
}

} // namespace Orvanne::Kestrune
