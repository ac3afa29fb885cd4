#include "game/data/tables/CoachInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void CoachInfo::Describe(Fields& fields)
{
    fields("id", &CoachInfo::Id);
    fields("hireCost", &CoachInfo::HireCost);
    fields("character", &CoachInfo::Character);
}

} // namespace Orvanne::Kestrune
