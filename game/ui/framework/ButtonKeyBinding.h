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

    void Enabled() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    void OnGamepad(Gamepad::Press& press);
    void OnKey(Key key);
    bool IsReady() const;

    GamepadKey _key = GamepadKey::None;
    std::optional<Key> _keyboardKey;
};

} // namespace Orvanne::Kestrune
