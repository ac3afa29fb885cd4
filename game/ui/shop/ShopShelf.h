#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/ui/shop/ShopItem.h"

namespace Orvanne::Kestrune {

class ShopCard;

/// Cards of the shop side by side. A touch looks at one closely; what is free is taken.
///
///     { "name": "Coins", "Box": {}, "Tiles": { "columns": 4, "gap": 10 }, "ShopShelf": { "card":
///     "ui/rows/ShopPack.json" } }
class ShopShelf final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(const std::vector<ShopItem>& items);
    /// They come one after the other: these are new.
    void DealOut();
    /// None when it isn't here.
    ShopCard* Find(const std::string& id) const;

    /// Touched, not bought yet.
    Event<const ShopItem&> Chosen;

private:
    void OnCardClicked(const ShopItem& item);

    std::string _card = "ui/rows/ShopCard.json";
    std::vector<Subscription> _clicks;
    RoutineHandle _dealing;
};

} // namespace Orvanne::Kestrune
