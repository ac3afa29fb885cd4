#include "game/terms/InputType.h"

#include "engine/input/Gamepad.h"

namespace Orvanne::Kestrune {

InputType ActiveInputType()
{
    return Gamepad::IsInUse() ? InputType::Gamepad : InputType::Touch;
}

} // namespace Orvanne::Kestrune
