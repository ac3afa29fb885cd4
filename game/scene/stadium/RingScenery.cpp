#include "game/scene/stadium/RingScenery.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void RingScenery::Describe(Fields& fields)
{
    fields("halfWidth", &RingScenery::HalfWidth)("halfLength", &RingScenery::HalfLength)("cornerRadius",
                                                                                         &RingScenery::CornerRadius);
}

} // namespace Orvanne::Kestrune
