#pragma once

#include "game/ui/look/ModelView.h"

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

/// Something to wear or to play with, as large as its element, with a hard shadow. Women may see another model than
/// men: it goes by the player.
///
///     { "name": "Gear", "Box": {}, "GearView": { "item": 6103 } }
class GearView final : public ModelView
{
public:
    static void Describe(Fields& fields);

    /// As the player has it, or would get it.
    void SetItem(const EquipmentItem& item);
    /// In the colours that its owner has given it.
    void SetItem(const Brisquell::EquipmentCardInstance& item);

    /// Of things that can't be had yet.
    bool IsPale = false;

    void Created() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    int _itemId = 0;
    /// Rackets are long: they are shown larger than their element, which cuts the grip.
    bool _isRacket = false;
};

} // namespace Orvanne::Kestrune
