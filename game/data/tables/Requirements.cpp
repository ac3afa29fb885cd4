/*
 * Binds the conditions of an unlock to their JSON keys; "league" and "level" are separate
 * minimums.
 */
#include "game/data/tables/Requirements.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void Requirements::Describe(Fields& fields)
{
    fields("league", &Requirements::LeagueLevel);
    fields("level", &Requirements::PlayerLevel);
    fields("skills", &Requirements::Skills);
}

} // namespace Orvanne::Kestrune
