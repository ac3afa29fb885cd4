/*
 * Switches one page between two views, the places and a single shelf. `_type` tells which one is
 * open: None stands for the places, anything else for the shelf of that kind. Both ShowShelf and
 * the equipment events go through Refresh, which rebuilds title, count and list from the player's
 * present data. Enabled ends with the places, so a shelf asked for before the page is enabled is
 * closed again.
 */
#include "game/ui/player/StyleTabPage.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/CardCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/player/CardItems.h"
#include "game/ui/player/CardWindow.h"
#include "game/ui/player/EquipmentView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<StyleTabPage> styleTabPageType;

const char* TitleOf(EquipmentType type)
{
    switch (type) {
    case EquipmentType::Shirt:
        return "player.style.top";
    case EquipmentType::Pants:
        return "player.style.bottom";
    case EquipmentType::Shoes:
        return "player.style.shoes";
    case EquipmentType::Headband:
        return "player.style.headband";
    case EquipmentType::Armband:
        return "player.style.armband";
    // Any other value gets the racket's title, None included; Refresh returns before it could ask
    // for None.
    default:
        return "player.style.racket";
    }
}

} // namespace

void StyleTabPage::Describe(Fields& fields)
{
    using Me = StyleTabPage;
    fields("Places", &Me::_places)("Shelf", &Me::_shelf)("ShelfTitle", &Me::_title)("ShelfCount", &Me::_count);
    fields("Items", &Me::_items)("ShowPlaces", &Me::ShowPlaces);
    fields.FindByName();
}

void StyleTabPage::Enabled()
{
    Listen(PlayerController::EquipmentChanged, &StyleTabPage::Refresh);
    Listen(PlayerController::EquipmentUpgraded, &StyleTabPage::Refresh);
    Listen(_items->ItemClicked, &StyleTabPage::OnItemClicked);
    // A child of the places must carry an EquipmentView, as its event is used without a check.
    for (const auto& place : _places->Children()) {
        Listen(place->Get<EquipmentView>()->Clicked, &StyleTabPage::OnPlaceClicked);
    }
    ShowPlaces();
}

void StyleTabPage::Disabled()
{
    // The page can go away with a shelf still open, so that shelf's marks are dealt with here too.
    LeaveShelf();
    Commands::SendSeenCards();
}

/// Who has looked at a shelf knows what is new there.
void StyleTabPage::LeaveShelf()
{
    // The kind is cleared before anything else, so a second call finds None and sends nothing
    // again. It is cleared even when there is no player controller to send commands through.
    EquipmentType left = std::exchange(_type, EquipmentType::None);
    if (left == EquipmentType::None || !Grid::PLC()) {
        return;
    }
    for (const GearShelf::Item& item : GearShelf::Of(Player(), left).Items) {
        if (item->IsMarkedAsNew) {
            Commands::RemoveEquipmentMarker(item->Id());
        }
    }
}

void StyleTabPage::ShowPlaces()
{
    LeaveShelf();
    _places->SetActive(true);
    _shelf->SetActive(false);
}

void StyleTabPage::ShowShelf(EquipmentType type, int itemId)
{
    // Has to be set before Refresh, which does nothing while the kind is None.
    _type = type;
    _places->SetActive(false);
    _shelf->SetActive(true);
    Refresh();
    std::vector<GearShelf::Item> items = GearShelf::Of(Player(), type).Items;
    // Refresh fills the list in the order of the shelf, so a position here is also a position in
    // the list. An id that isn't found, such as the default 0, scrolls to the first item.
    auto wanted = std::find_if(items.begin(), items.end(), [itemId](const auto& item) { return item->Id() == itemId; });
    _items->ScrollToItem(wanted == items.end() ? 0 : static_cast<int>(wanted - items.begin()), true);
}

void StyleTabPage::Refresh()
{
    // Equipment can change while the places are shown; there is no shelf to fill then.
    if (_type == EquipmentType::None) {
        return;
    }
    GearShelf shelf = GearShelf::Of(Player(), _type);
    std::vector<int> ids;
    for (const GearShelf::Item& item : shelf.Items) {
        ids.push_back(item->Id());
    }
    _title->SetKey(TitleOf(_type));
    _count->SetText(LocalizationManager::Format("general.count.format", shelf.OwnedCount, shelf.Items.size()));
    _items->UpdateData(std::move(ids));
}

void StyleTabPage::OnPlaceClicked(EquipmentView& place)
{
    ShowShelf(place.Type());
}

void StyleTabPage::OnItemClicked(ListItemBase& item)
{
    CardWindow::Show(static_cast<GearCardItem&>(item).Data(), item.Object().Get<Box>());
}

} // namespace Orvanne::Kestrune
