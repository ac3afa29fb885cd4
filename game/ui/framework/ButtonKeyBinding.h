#pragma once

#include "engine/input/Gamepad.h"
#include "engine/input/Input.h"
#include "engine/ui/Graphic.h"
#include "game/terms/GamepadControls.h"

#include <optional>

namespace Orvanne::Kestrune {

/// A key of the gamepad that clicks the button of its element, as long as that lies on top. Who holds a gamepad sees
/// the key in the button's corner.
///
///     "Button": { … }, "ButtonKeyBinding": { "key": "ButtonX", "keyboard": "Space" }
class ButtonKeyBinding final : public Graphic
{
public:
    static void Describe(Fields& fields);
    void SetKey(GamepadKey key) { _key = key; }
    GamepadKey Key() const { return _key; }
    /// The key would click the button now.
    bool IsReady() const;

    /// A key as it looks on the player's gamepad, on its own ground. `centre`: pixels of the painter.
    static void PaintKey(Painter& painter, GamepadKey key, Vector2 centre, float scale);

    void Enabled() override;
    void Paint(Painter& painter, const Surface& surface) override {}
    void PaintOver(Painter& painter, const Surface& surface) override;

private:
    void OnGamepad(Gamepad::Press& press);
    void OnKey(Orvanne::Key key);

    GamepadKey _key = GamepadKey::None;
    std::optional<Orvanne::Key> _keyboardKey;
};

} // namespace Orvanne::Kestrune
