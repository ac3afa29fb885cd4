#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/data/tables/Price.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// What something costs, on the button that buys it: its icon and its number. Who can't pay it can't press the button.
///
///     { "name": "Buy", "from": "ui/parts/ButtonPrice.json", "PriceView": {} }
class PriceView final : public Component
{
public:
    static void Describe(Fields& fields);

    const Kestrune::Price& Price() const { return _price; }
    void SetPrice(const Kestrune::Price& price);
    bool CanPay() const;

    void Enabled() override;

private:
    void Refresh();

    Kestrune::Price _price;
    /// Nothing is said of what is free.
    bool _hideIfZero = false;
    /// The button asks what to do when the money is short.
    bool _autoUpdateButton = true;
    Ref<IconView> _icon;
    Ref<Label> _text;
};

} // namespace Orvanne::Kestrune
