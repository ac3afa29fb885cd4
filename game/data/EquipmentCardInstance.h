#pragma once

#include "game/data/EquipmentItem.h"

#include <memory>

namespace Orvanne::Brisquell {

/// A player's item: its card, how far it is upgraded, and its colours.
class EquipmentCardInstance
{
public:
    explicit EquipmentCardInstance(std::shared_ptr<const Kestrune::EquipmentItem> card)
        : Card(std::move(card)), PrimaryColor(Card->DefaultMainColor), SecondaryColor(Card->DefaultSecondColor)
    {
    }

    std::shared_ptr<const Kestrune::EquipmentItem> Card;
    int Count = 0;
    /// 0 for an item that the player doesn't own.
    int Level = 1;
    bool IsColorUnlocked = false;
    Color PrimaryColor;
    Color SecondaryColor;

    int Id() const { return Card->Id; }
};

} // namespace Orvanne::Brisquell
