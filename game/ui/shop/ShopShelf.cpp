/*
 * Fills its scene object with one card per shop item, deals the cards in on demand, and turns a
 * touch into a purchase or a closer look. Show rebuilds the cards together with their click
 * subscriptions, and DealOut animates whatever cards are there while it runs.
 */
#include "game/ui/shop/ShopShelf.h"

#include "engine/ui/Tween.h"
#include "game/player/HintCommands.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/ProductWindow.h"
#include "game/ui/shop/ShopCard.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ShopShelf> shopShelfType;

} // namespace

void ShopShelf::Describe(Fields& fields)
{
    fields("card", &ShopShelf::_card);
}

void ShopShelf::Show(const std::vector<ShopItem>& items)
{
    // The dealing walks the same children that are destroyed below, so it ends first.
    _dealing.Stop();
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

void ShopShelf::DealOut()
{
    constexpr float pause = 0.2f;
    constexpr float flight = 0.3f;
    // The first card waits one pause, the next two, and so on. Three cards take 0.9 s: the third
    // starts at 0.6 and lands at 0.9.
    float seconds = pause * static_cast<float>(Object().Children().size()) + flight;
    auto deal = [this, seconds](float part) {
        float time = part * seconds;
        for (const auto& card : Object().Children()) {
            float there = Clamp01((time -= pause) / flight);
            card->Get<Box>()->Look.alpha = there;
            card->Get<Box>()->Look.shift.y = 40.0f * (1.0f - Eased(Ease::OutCubic, there));
        }
    };
    _dealing = StartRoutine(Tween(seconds, Ease::Linear, deal));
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
    // The parameter is the copy inside the click's lambda, and Show drops that with _clicks.
    ShopItem item = clicked; // the shelf may be filled anew meanwhile
    if (item.IsSold) {
        return;
    }
    Chosen.Invoke(item);
    if (item.Product) {
        Commands::RemoveNewMarks(*item.Product);
    }
    // An offer paid by an advert doesn't count as free, so it goes to the window too.
    item.IsFree() ? Buy(item) : ProductWindow::Show(item);
}

} // namespace Orvanne::Kestrune
