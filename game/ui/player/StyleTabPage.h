#pragma once

#include "engine/ui/ListView.h"
#include "game/ui/player/GearShelf.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class EquipmentView;

/// What the player wears and plays with: a place for each kind, and behind each place the shelf with all that there is.
class StyleTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    /// `itemId`: to be seen at once; 0 for none.
    void ShowShelf(EquipmentType type, int itemId = 0);
    void ShowPlaces();

    void Enabled() override;
    void Disabled() override;

private:
    void OnPlaceClicked(EquipmentView& place);
    void OnItemClicked(ListItemBase& item);
    void Refresh();
    void LeaveShelf();

    EquipmentType _type = EquipmentType::None;
    Ref<SceneObject> _places;
    Ref<SceneObject> _shelf;
    Ref<Label> _title;
    Ref<Label> _count;
    Ref<ListView> _items;
};

} // namespace Orvanne::Kestrune
