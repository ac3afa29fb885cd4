/*
 * Returns REVISION as a view, without computing anything.
 */
#include "game/core/BuildVersion.h"

namespace Orvanne::Kestrune {

std::string_view BuildVersion::ID()
{
    return REVISION;
}

} // namespace Orvanne::Kestrune
