/*
 * Shows a price as icon and number and tells whether the player can pay it. SetPrice, Enabled and
 * the currency events all end in Refresh, which works everything out anew from the stored price
 * and the current profile.
 */
#include "game/ui/meta/PriceView.h"

#include "engine/data/Palette.h"
#include "engine/ui/Button.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PriceView> priceViewType;

const char* IconOf(CurrencyType currency)
{
    switch (currency) {
    case CurrencyType::PremiumCoins:
        return "premium";
    case CurrencyType::Energy:
    case CurrencyType::QuickMatchEnergy:
        return "energy";
    case CurrencyType::TrainingPoint:
        return "coach";
    default:
        return "coin";
    }
}

} // namespace

void PriceView::Describe(Fields& fields)
{
    fields("hideIfZero", &PriceView::_hideIfZero)("autoUpdateButton", &PriceView::_autoUpdateButton);
    fields("Icon", &PriceView::_icon)("Text", &PriceView::_text);
    fields.FindByName();
}

void PriceView::Enabled()
{
    Listen(PlayerController::CoinsCountChanged, &PriceView::Refresh);
    Listen(PlayerController::PremiumCoinsCountChanged, &PriceView::Refresh);
    Listen(PlayerController::EnergyChanged, &PriceView::Refresh);
    Refresh();
}

// The type is written with its namespace because inside the class the plain name Price means the
// accessor.
void PriceView::SetPrice(const Kestrune::Price& price)
{
    _price = price;
    Refresh();
}

// Nobody can pay before there is a player with a loaded profile, so the check is false until then.
bool PriceView::CanPay() const
{
    PlayerController* player = Grid::PLC();
    return player && player->PlayerData() &&
           PlayerDataUtility::CanPay(*player->PlayerData(), _price, GameData::Instance(), PlayerController::Now());
}

void PriceView::Refresh()
{
    bool isEnough = CanPay();
    // Icon and number are hidden together, and only when the price is free and hiding was asked
    // for.
    bool isSeen = !_hideIfZero || !_price.IsFree();
    _icon->SetIcon(IconOf(_price.Currency));
    _icon->Object().SetActive(isSeen);
    _text->SetText(LocalizationManager::Number(_price.Value));
    _text->Object().SetActive(isSeen);
    auto* button = Object().Get<Button>();
    // Shortage is shown in one of two ways: by disabling the button or, if that is switched off or
    // there is no button on this object, by the colour of the number.
    if (_autoUpdateButton && button) {
        button->SetInteractable(isEnough);
    } else {
        _text->SetColor(Palette::Get(isEnough ? "ink" : "bad"));
    }
}

} // namespace Orvanne::Kestrune
