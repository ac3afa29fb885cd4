/*
 * Draws a ShopItem as a button with picture, price, advantage and clock. SetItem stores the item
 * first and fills everything from the stored copy; after that Frame changes only the clock text. A
 * card can be given another item at any time, so each part is switched on or off anew.
 */
#include "game/ui/shop/ShopCard.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/look/CardView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ShopCard> shopCardType;

using Texts = LocalizationManager;

} // namespace

void ShopCard::Describe(Fields& fields)
{
    using Me = ShopCard;
    Button::Describe(fields);
    fields("Card", &Me::_card)("Price", &Me::_price)("Currency", &Me::_currency);
    fields("Before", &Me::_before)("OldAmount", &Me::_oldAmount)("Advantage", &Me::_advantage)(
        "AdvantageText", &Me::_advantageText)("Clock", &Me::_clock)("Time", &Me::_time);
    fields.FindByName();
}

void ShopCard::SetItem(ShopItem item)
{
    _item = std::move(item);
    _item.Part.Show(*_card);
    _card->SetNew(_item.IsNew);
    // Money shows its amount as the name and has no count. This comes after Part.Show, so that it
    // has the last word.
    if (_item.Part.isMoney) {
        _card->SetCount(0);
        _card->SetName(Texts::Number(_item.Part.count));
    } else if (_item.Product) {
        _card->SetName(_item.Name);
    }
    _before->SetActive(_item.OldAmount > 0 && _item.Part.isMoney);
    _oldAmount->SetText(Texts::Number(_item.OldAmount));
    _advantage->SetActive(_item.Advantage > 0 && !_item.IsNew);
    _advantageText->SetText(_item.AdvantageText());
    // Below the number of cards, where there is one.
    Box& advantage = *_advantage->Get<Box>();
    BoxPlace place = advantage.Place();
    place.top = _item.Part.isMoney ? -9.0f : 20.0f;
    advantage.SetPlace(place);
    _clock->SetActive(_item.EndTime != 0);
    // Frame never counts below 0, so -1 makes it write the time of the new item even if the old
    // one had as many seconds left.
    _shownSeconds = -1;
    ShowPrice();
}

void ShopCard::ShowPrice()
{
    // A sold item shows a check and no price. An empty icon name, as for a price in real money,
    // hides the icon.
    std::string icon = _item.IsSold ? "check" : _item.PriceIcon();
    _currency->Object().SetActive(!icon.empty());
    if (!icon.empty()) {
        _currency->SetIcon(icon);
    }
    _price->Object().SetActive(!_item.IsSold);
    _price->SetText(_item.PriceText());
}

void ShopCard::Frame()
{
    if (_item.EndTime == 0) {
        return;
    }
    // An end time of 0 means no end and was left out above. At 59999 ms the clock says 59 seconds;
    // from 999 ms down it says that the discount ends.
    int64_t left = std::max<int64_t>((_item.EndTime - PlayerController::Now()) / 1000, 0);
    if (std::exchange(_shownSeconds, left) != left) {
        _time->SetText(left > 0 ? TimeUtility::SecondsToString(left) : Texts::Text("discount.ends"));
    }
}

} // namespace Orvanne::Kestrune
