/*
 * Shows what the player wears in one place for gear and lets two arrows step through what else he
 * owns for it. Refresh draws from a GearShelf built anew from the profile, on enabling and on each
 * change of gear or body. PutOn dresses him first and then waits for the server, going back if it
 * refuses.
 */
#include "game/ui/player/EquipmentView.h"

#include "game/core/Grid.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/player/CardItems.h"
#include "game/ui/player/TryOn.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<EquipmentView> equipmentViewType;

} // namespace

void EquipmentView::Describe(Fields& fields)
{
    using Me = EquipmentView;
    fields("type", &Me::_type)("Card", &Me::_card)("Before", &Me::_before)("After", &Me::_after);
    fields("OnCard", &Me::OnCard)("OnBefore", &Me::OnBefore)("OnAfter", &Me::OnAfter);
    fields.FindByName();
}

void EquipmentView::Enabled()
{
    Listen(PlayerController::EquipmentChanged, &EquipmentView::Refresh);
    Listen(PlayerController::EquipmentUpgraded, &EquipmentView::Refresh);
    Listen(PlayerController::CharacterSkinChanged, &EquipmentView::Refresh);
    Refresh();
}

void EquipmentView::Refresh()
{
    GearShelf shelf = GearShelf::Of(Player(), _type);
    // A negative index means that nothing is worn here, and the card is emptied piece by piece so
    // that nothing of an earlier item stays on it.
    if (shelf.Worn >= 0) {
        ShowGearCard(*_card, *shelf.Items[static_cast<size_t>(shelf.Worn)]);
    } else {
        _card->SetIcon("close");
        _card->SetPaint("locked");
        _card->SetName("");
        _card->SetLevel(0);
        _card->HideNeed();
    }
    // An arrow shows only if there is an item on its side, by the same test with which PutOn picks
    // one.
    _before->SetActive(shelf.Beside(-1) != nullptr);
    _after->SetActive(shelf.Beside(1) != nullptr);
}

Task<> EquipmentView::PutOn(int way)
{
    // The shelf is built at the touch, so the step starts from what he wears now.
    auto item = GearShelf::Of(Player(), _type).Beside(way);
    if (!item) {
        co_return;
    }
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(_type == EquipmentType::Racket ? UISounds::NewRacket : UISounds::NewClothes);
    }
    TryOn(item);
    std::exception_ptr failure;
    try {
        Task<> wearing = Commands::SetEquipment(item->Id());
        co_await wearing;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        Refresh();
        PutBack();
        UIManager::ShowErrorMessage(failure);
    }
}

} // namespace Orvanne::Kestrune
