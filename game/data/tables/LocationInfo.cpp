#include "game/data/tables/LocationInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void LocationInfo::Describe(Fields& fields)
{
    fields("id", &LocationInfo::Type);
    fields("name", &LocationInfo::Name);
    fields("surface", &LocationInfo::Surface_Type);
    fields("scene", &LocationInfo::Scene);
    fields("playable", &LocationInfo::IsPlayable);
}

} // namespace Orvanne::Kestrune
