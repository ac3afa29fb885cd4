/*
 * Checks the mappings of Range by worked numbers, with values outside the interval held at its
 * ends.
 */
#include "game/core/Range.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Range, MapsBetweenIntervals)
{
    Range range(10.0f, 20.0f);
    // 3 of 0 to 10 is 0.3 of the way, so 13, or 17 when reverted; 30 would give 40 and stops at
    // 20. The source from 3 to 3 has no length and gives the target's start, 7.
    const std::pair<float, float> cases[] = {
        {range.Map(3.0f, 0.0f, 10.0f), 13.0f},
        {range.Map(3.0f, 0.0f, 10.0f, true), 17.0f},
        {range.Map(30.0f, 0.0f, 10.0f), 20.0f},
        {range.GetValueFromNormalazedValue(0.25f, true), 17.5f},
        {range.GetValueFromNormalazedValue(-1.0f), 10.0f},
        {range.MapValueNormalized(12.0f), 0.2f},
        {range.MapValueNormalized(25.0f), 1.0f},
        {Range::GetRangeRelativeValue(5.0f, 10.0f, 0.0f, 0.0f, 1.0f), 0.5f},
        {Range::GetRangeRelativeValue(20.0f, 0.0f, 10.0f, 100.0f, 200.0f), 200.0f},
        {Range::GetRangeRelativeValue(5.0f, 3.0f, 3.0f, 7.0f, 9.0f), 7.0f},
    };
    for (auto [found, expected] : cases) {
        EXPECT_FLOAT_EQ(found, expected);
    }
    EXPECT_THROW(Range(1.0f, 1.0f), std::out_of_range);
}

} // namespace
} // namespace Orvanne::Kestrune
