/*
 * Refuses intervals built without a length and names both ends for the fields.
 */
#include "game/core/Range.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

Range::Range(float min, float max) : Min(min), Max(max)
{
    // Equal ends are refused too: Range(1, 1) throws.
    if (min >= max) {
        throw std::out_of_range(Format("Minimum value of range greater then maximum. Min: {0} Max: {1}", min, max));
    }
}

void Range::Describe(Fields& fields)
{
    fields("min", &Range::Min)("max", &Range::Max);
}

} // namespace Orvanne::Kestrune
