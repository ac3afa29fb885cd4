/*
 * Ties the names used in the data to the four stored members of a training mode.
 */
#include "game/data/tables/TrainingMode.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void TrainingMode::Describe(Fields& fields)
{
    fields("type", &TrainingMode::Type);
    fields("coach", &TrainingMode::CoachId);
    fields("price", &TrainingMode::Price);
    fields("name", &TrainingMode::NameKey);
}

} // namespace Orvanne::Kestrune
