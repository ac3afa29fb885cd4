#pragma once

#include "game/data/profile/PlayerInventory.h"

namespace Orvanne::Kestrune {

/// All of a kind that the player could wear or play with, what he has first.
struct GearShelf
{
    using Item = PlayerInventory::Item;

    std::vector<Item> Items;
    int OwnedCount = 0;
    /// Its place among them; -1 when he wears none of them, as no trousers under a dress.
    int Worn = -1;

    static GearShelf Of(PlayerData& player, EquipmentType type);

    /// The next of his own, or the one before: `way` 1 or −1. None at the ends.
    Item Beside(int way) const;
};

} // namespace Orvanne::Kestrune
