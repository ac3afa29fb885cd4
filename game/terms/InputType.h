#pragma once

namespace Orvanne::Kestrune {

/// How the player controls the game.
enum class InputType
{
    None,
    Touch,
    KeyboardAndMouse,
    Gamepad
};

/// The screens are those of a phone, wherever the game runs.
constexpr InputType ActiveInputType() { return InputType::Touch; }

} // namespace Orvanne::Kestrune
