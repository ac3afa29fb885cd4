/*
 * Ties the names used in the data to the members of a training challenge; a control mode that is
 * left out stays empty, which IsAvailable accepts for both modes.
 */
#include "game/data/tables/TrainingChallengeInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void TrainingChallengeInfo::Describe(Fields& fields)
{
    using Info = TrainingChallengeInfo;
    fields("type", &Info::Type);
    fields("reward", &Info::Reward);
    fields("requires", &Info::Requirements);
    fields("name", &Info::NameKey);
    fields("keyboardName", &Info::KeyboardNameKey);
    fields("gamepadName", &Info::GamepadNameKey);
    fields("control", &Info::RequiredControlMode);
}

} // namespace Orvanne::Kestrune
