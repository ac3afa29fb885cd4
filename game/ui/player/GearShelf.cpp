/*
 * Splits the gear of one type that fits the player's gender into owned items first and the rest
 * after, each part in table order, so that stepping from the worn item stays among the owned ones.
 */
#include "game/ui/player/GearShelf.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

GearShelf GearShelf::Of(PlayerData& player, EquipmentType type)
{
    GearShelf shelf;
    std::vector<Item> others;
    for (const auto& card : GameData::Instance().Equipment) {
        if (card->Type != type || !card->IsMatchingGender(player.Gender())) {
            continue;
        }
        const Item& item = player.Inventory.GetCard(card);
        if (item->IsOwned()) {
            if (player.PlayerCharacterParams.IsItemEquipped(*item)) {
                shelf.Worn = static_cast<int>(shelf.Items.size());
            }
            shelf.Items.push_back(item);
        } else if (!card->HideIfNoItems || item->Count > 0) {
            others.push_back(item);
        }
    }
    shelf.OwnedCount = static_cast<int>(shelf.Items.size());
    shelf.Items.insert(shelf.Items.end(), others.begin(), others.end());
    return shelf;
}

GearShelf::Item GearShelf::Beside(int way) const
{
    // With Worn at -1, a way of 1 gives place 0, the first owned item, and -1 gives -2, so none.
    int place = Worn + way;
    return place >= 0 && place < OwnedCount ? Items[static_cast<size_t>(place)] : nullptr;
}

} // namespace Orvanne::Kestrune
