#pragma once

#include "engine/math/Shapes.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

// Numbers are stored in profiles and records.
enum class EquipmentType { None, Shirt, Pants, Shoes, Headband, Armband, Racket };

/// What an item covers; a combination of bits.
enum class EquipmentSlot { None = 0, Top = 1, Bottom = 2, Full = 3, Shoes = 4, Headband = 8, Armband = 16, Racket = 32 };

/// A card of the shop: something to wear or to play with.
class EquipmentItem
{
public:
    int Id = 1;
    EquipmentSlot Slot = EquipmentSlot::None;
    EquipmentType Type = EquipmentType::None;
    Color DefaultMainColor = Color::White();
    Color DefaultSecondColor = Color::White();

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
