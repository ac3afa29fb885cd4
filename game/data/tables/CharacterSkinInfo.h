#pragma once

#include "game/data/tables/EquipmentItem.h"

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

/// A body that a player can choose, with what it wears at first.
class CharacterSkinInfo
{
public:
    struct Outfit
    {
        std::shared_ptr<const EquipmentItem> Item;
        Color PrimaryColor = Color::White();
        Color SecondaryColor = Color::White();

        static void Describe(Fields& fields);
    };

    int Id = 0;
    Kestrune::Gender Gender = Gender::Male;
    /// Players may choose it; the others are the coaches' bodies.
    bool IsPlayable = false;
    /// The figure: a file in `content/figures`.
    std::string ModelName;
    /// From 0, slim, to 1, strong.
    float BodyWeight = 1.0f;
    Color SkinColor = Color::White();
    Color HairColor = Color::White();
    /// Of the figure's pieces of hair, those that begin with it take the place of the usual ones.
    std::string HairStyle;
    Color EyeColor = Color::White();
    /// One of the figure's faces; empty for one like everybody's.
    std::string Face;
    Outfit DefaultTop;
    /// None under a dress.
    Outfit DefaultBottom;
    Outfit DefaultShoes;
    Outfit DefaultHeadband;
    Outfit DefaultArmband;
    /// Put on when a dress is exchanged for a skirt or trousers.
    std::shared_ptr<const EquipmentItem> FallbackTop;
    /// Put on when a dress is exchanged for a shirt.
    std::shared_ptr<const EquipmentItem> FallbackBottom;

    std::string Portrait() const;
    /// The item's own colour once its colours are unlocked, else what this body gives it.
    Color GetPrimaryColor(const Brisquell::EquipmentCardInstance& item) const;
    Color GetSecondaryColor(const Brisquell::EquipmentCardInstance& item) const;

    static void Describe(Fields& fields);

private:
    const Outfit* Find(const EquipmentItem& item) const;
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::CharacterSkinInfo>> : Kestrune::ContentForm<Kestrune::CharacterSkinInfo>
{
};
} // namespace Orvanne
