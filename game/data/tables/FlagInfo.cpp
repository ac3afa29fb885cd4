#include "game/data/tables/FlagInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void FlagInfo::Describe(Fields& fields)
{
    fields("id", &FlagInfo::Id);
    fields("region", &FlagInfo::Region);
}

} // namespace Orvanne::Kestrune
