#pragma once

#include "engine/input/Gamepad.h"
#include "engine/ui/text/Markup.h"
#include "game/terms/GamepadControls.h"

#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// Pictures of a gamepad's buttons, as they look on the one that the player holds.
class GamepadGraphics
{
public:
    /// The name of its drawing; empty for a key that has none.
    static std::string GetSprite(GamepadKey key);
    /// For texts: "[LB] + [LS]".
    static Markup GetSpriteText(const GamepadAction& action);

    /// The text of a key, with the buttons that it speaks of in their places: `content/localization/gamepad.json` names
    /// them.
    static Markup TextWithButtons(std::string_view key);

    /// For developers: pictures of another kind of gamepad than the one in hand. None for that one.
    static std::optional<Gamepad::Family> OverrideDeviceType();
    static void SetOverrideDeviceType(std::optional<Gamepad::Family> family);
};

} // namespace Orvanne::Kestrune
