/*
 * Presents a finished purchase as cards to be opened, or as a plain message if there are none.
 * Show fills the window, OnShown starts opening the cards, and the coins wait in _coins until
 * OnClosed lets them fly. The back button is swallowed, so the player leaves by OK.
 */
#include "game/ui/shop/PurchaseConfirmedMessageBox.h"

#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/RewardCards.h"
#include "game/ui/roads/DetailsWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PurchaseConfirmedMessageBox> purchaseConfirmedMessageBoxType;

} // namespace

void PurchaseConfirmedMessageBox::Describe(Fields& fields)
{
    using Me = PurchaseConfirmedMessageBox;
    UIWindow::Describe(fields);
    fields("Cards", &Me::_cards)("Message", &Me::_message)("OnOkClicked", &Me::OnOkClicked);
    fields.FindByName();
}

void PurchaseConfirmedMessageBox::Enabled()
{
    Listen(_cards->Touched, &PurchaseConfirmedMessageBox::OnCardTouched);
}

void PurchaseConfirmedMessageBox::OnCardTouched(const RewardPart& part)
{
    DetailsWindow::Show(part);
}

PurchaseConfirmedMessageBox& PurchaseConfirmedMessageBox::Show(std::vector<RewardPart> parts,
                                                               std::unique_ptr<IncomingCoins> coins)
{
    auto& window = UIManager::Open<PurchaseConfirmedMessageBox>();
    window._coins = std::move(coins);
    // Asked before the parts are moved into the cards below; afterwards the vector could no longer
    // tell.
    bool hasCards = !parts.empty();
    window._cards->Object().SetActive(hasCards);
    // Time and open doors have no card.
    window._message->SetActive(!hasCards);
    window._cards->Show(std::move(parts));
    return window;
}

void PurchaseConfirmedMessageBox::OnShown()
{
    if (_cards->Object().IsActiveInScene() && !_cards->IsOpen()) {
        _cards->StartRoutine(_cards->Open());
    }
}

void PurchaseConfirmedMessageBox::OnClosed()
{
    // Moving the pointer out empties the field, so the coins fly once at most; without coins
    // nothing happens.
    if (auto coins = std::move(_coins)) {
        coins->FlyFrom(_cards->Object());
    }
}

void PurchaseConfirmedMessageBox::OnOkClicked()
{
    // While cards are still closed, the first press opens them all and keeps the window; the next
    // one closes it.
    if (_cards->Object().IsActiveInScene() && !_cards->IsOpen()) {
        _cards->OpenAll();
        return;
    }
    Close();
}

} // namespace Orvanne::Kestrune
