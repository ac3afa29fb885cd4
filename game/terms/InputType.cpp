/*
 * A gamepad in use wins over a mouse; touch is what remains, so `None` is never returned.
 */
#include "game/terms/InputType.h"

#include "engine/input/Gamepad.h"
#include "engine/input/Input.h"

namespace Orvanne::Kestrune {

InputType ActiveInputType()
{
    return Gamepad::IsInUse()      ? InputType::Gamepad
           : Input::IsMouseInUse() ? InputType::KeyboardAndMouse
                                   : InputType::Touch;
}

} // namespace Orvanne::Kestrune
