#pragma once

#include "engine/input/Gamepad.h"

namespace Orvanne::Kestrune {

/// How the player controls the game.
enum class InputType
{
    None,
    Touch,
    KeyboardAndMouse,
    Gamepad
};

/// The screens are those of a phone, wherever the game runs: a mouse is a finger.
inline InputType ActiveInputType()
{
    return Gamepad::IsInUse() ? InputType::Gamepad : InputType::Touch;
}

} // namespace Orvanne::Kestrune
