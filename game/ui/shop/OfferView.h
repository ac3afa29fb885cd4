#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/ui/shop/ShopItem.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class RewardCards;

/// Something that is sold: all that is in it, how long it stands, and the ball that buys it.
/// `content/ui/pages/Offer.json` is the ticket; its buttons call `OnBuyClicked` and `OnLaterClicked` of the window
/// around it.
class OfferView final : public Component
{
public:
    static void Describe(Fields& fields);

    /// `isSurprise`: its cards turn over one after the other.
    void Show(ShopItem item, bool isSurprise = false);
    const ShopItem& Item() const { return _item; }

    void Enabled() override;
    void Frame() override;

private:
    void OnCardTouched(const RewardPart& part);
    /// Sideways there is room for all in a row, and none below it.
    void ShowCards();
    void ShowCups();
    /// Until the offer ends, or what he has of it already, or how much he gets.
    std::string TimeText(int64_t left) const;

    ShopItem _item;
    int64_t _shownSeconds = -1;
    bool _isPortrait = true;
    bool _isOwned = false;
    Ref<Label> _title;
    Ref<Label> _message;
    Ref<RewardCards> _cards;
    Ref<SceneObject> _cups;
    Ref<SceneObject> _pass;
    Ref<SceneObject> _terms;
    Ref<SceneObject> _clock;
    Ref<Label> _time;
    Ref<SceneObject> _before;
    Ref<Label> _oldPrice;
    Ref<Label> _advantage;
    Ref<IconView> _currency;
    Ref<Label> _price;
};

} // namespace Orvanne::Kestrune
