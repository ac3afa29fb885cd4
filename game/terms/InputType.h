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

/// The screens are those of a phone, wherever the game runs: a mouse is a finger. Only the words differ.
InputType ActiveInputType();

} // namespace Orvanne::Kestrune
