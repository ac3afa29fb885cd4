/*
 * Binds a ready-made player to its JSON keys; "skills" holds the values that the skills must
 * reach.
 */
#include "game/data/tables/PlayerTemplate.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void PlayerTemplate::Describe(Fields& fields)
{
    fields("id", &PlayerTemplate::Id);
    fields("character", &PlayerTemplate::Character);
    fields("level", &PlayerTemplate::PlayerLevel);
    fields("skills", &PlayerTemplate::Skills);
}

} // namespace Orvanne::Kestrune
