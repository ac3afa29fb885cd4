#include "game/data/tables/TipData.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void TipData::Describe(Fields& fields)
{
    fields("key", &TipData::TouchscreenKey);
    fields("keyboard", &TipData::KeyboardKey);
    fields("gamepad", &TipData::GamepadKey);
    fields("notWithGamepad", &TipData::DontShowWithGamepad);
}

} // namespace Orvanne::Kestrune
