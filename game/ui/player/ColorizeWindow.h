#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

#include <array>

namespace Orvanne {
class Toggle;
} // namespace Orvanne

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

class ColorPicker;
class PriceView;

/// Other colours for something that the player owns. He sees each at once on himself; the first time for an item costs
/// something.
class ColorizeWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show(int itemId);

    bool IsColorChanged() const { return _colors != _oldColors; }

    void Created() override;
    void Enabled() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Pick(Color color);
    void OnColorChanged(Color color);
    /// The picker goes on with the one that is chosen.
    void ShowColor();
    void Reset();
    void Apply();
    Task<> Keep();
    void Preview();
    std::shared_ptr<Brisquell::EquipmentCardInstance> Item() const;

    int _itemId = 0;
    /// First and second, as they are chosen now.
    std::array<Color, 2> _colors;
    std::array<Color, 2> _oldColors;

    Ref<SceneObject> _choices;
    Ref<Toggle> _first;
    Ref<Toggle> _second;
    Ref<SceneObject> _swatches;
    Ref<ColorPicker> _picker;
    Ref<PriceView> _apply;
};

} // namespace Orvanne::Kestrune
