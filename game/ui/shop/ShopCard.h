/*
 * A shop button that holds its own copy of the item it shows, set through SetItem.
 */
#pragma once

#include "engine/ui/Button.h"
#include "game/ui/shop/ShopItem.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CardView;

/// A card in the shop, with its price below: `content/ui/rows/ShopCard.json`.
class ShopCard final : public Button
{
public:
    static void Describe(Fields& fields);

    const ShopItem& Item() const { return _item; }
    void SetItem(ShopItem item);

    void Frame() override;

private:
    void ShowPrice();

    ShopItem _item;
    // The seconds last written to the clock; -1 means that nothing has been written for this item.
    int64_t _shownSeconds = -1;
    Ref<CardView> _card;
    Ref<Label> _price;
    Ref<IconView> _currency;
    Ref<SceneObject> _before;
    Ref<Label> _oldAmount;
    Ref<SceneObject> _advantage;
    Ref<Label> _advantageText;
    // Visible only for an item with an end time.
    Ref<SceneObject> _clock;
    Ref<Label> _time;
};

} // namespace Orvanne::Kestrune
