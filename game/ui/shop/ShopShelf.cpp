#include "game/ui/shop/ShopShelf.h"

#include "game/player/HintCommands.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/ProductWindow.h"
#include "game/ui/shop/ShopCard.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ShopShelf> sceneType;

} // namespace

void ShopShelf::Describe(Fields& fields)
{
    fields("card", &ShopShelf::_card);
}

void ShopShelf::Show(const std::vector<ShopItem>& items)
{
    _clicks.clear();
    while (!Object().Children().empty()) {
        Object().Children().back()->Destroy();
    }
    for (const ShopItem& item : items) {
        auto& card = *SceneDocument::Create(_card, &Object()).Get<ShopCard>();
        card.SetItem(item);
        _clicks.push_back(card.Clicked.Add([this, item] { OnCardClicked(item); }));
    }
}

ShopCard* ShopShelf::Find(const std::string& id) const
{
    for (const auto& child : Object().Children()) {
        if (auto* card = child->Get<ShopCard>(); card && card->Item().Id == id) {
            return card;
        }
    }
    return nullptr;
}

void ShopShelf::OnCardClicked(const ShopItem& clicked)
{
    ShopItem item = clicked; // the shelf may be filled anew meanwhile
    if (item.IsSold) {
        return;
    }
    Chosen.Invoke(item);
    if (item.Product) {
        Commands::RemoveNewMarks(*item.Product);
    }
    item.IsFree() ? Buy(item) : ProductWindow::Show(item);
}

} // namespace Orvanne::Kestrune
