/*
 * Checks pattern filling and calendar dates against literal results. The first test formats its
 * cases while the table is built and then compares each pair; the second covers date arithmetic,
 * writing and parsing. Neither depends on the other, so their order doesn't matter.
 */
#include "engine/data/Format.h"

#include "engine/math/Vector3.h"

#include <gtest/gtest.h>

#include <limits>

namespace Orvanne {
namespace {

enum class Ground
{
    Clay,
    Grass
};

// Halves go away from zero by the decimal form, not the binary one: 2.675 as a double lies just
// below that number, yet gives 2.68. What rounds to zero loses its sign, so -0.04 gives 0.0.
TEST(Format, FillsHoles)
{
    const std::pair<std::string, std::string> cases[] = {
        {Format("{1}-{0}-{1}", "a", std::string("b")), "b-a-b"},
        {Format("{{{0}}}", true), "{True}"},
        {Format("{0} {2} {x} {", 1), "1 {2} {x} {"},
        {Format("{0} {1} {2} {3}", -5, 5000000000LL, 0.1f, 2.0), "-5 5000000000 0.1 2"},
        {Format("{0} {1} {2}", 100000.0f, 1e-7, std::numeric_limits<float>::quiet_NaN()), "100000 1e-07 NaN"},
        {Format("{0:D2}:{1:d2}:{2:00}", 7, -3, 123), "07:-03:123"},
        {Format("{0:F1} {1:F2} {2:F0} {3:F1}", 0.25f, 2.675, 9.5f, -0.04f), "0.3 2.68 10 0.0"},
        {Format("{0:F1} {1:F0} {2:F2}", 99.96, 0.4, 1e10), "100.0 0 10000000000.00"},
        {Format("{0:0.0} {1:0.00} {2:0.##} {3:#.0}", 3, -1.005, 2.5, 0.25), "3.0 -1.01 2.5 .3"},
        {Format("{0:+#;-#;0} {1:+#;-#;0} {2:+#;-#;0} {3:+#;-#;0}%", 12, -12, 0, 0.3f), "+12 -12 0 0%"},
        {Format("{0:P0} {1:P1}", 0.5f, 0.1234), "50 % 12.3 %"},
        {Format("[{0,-4}|{1,4}|{2,2}]", "ab", 1.5f, "abc"), "[ab  | 1.5|abc]"},
        {Format("{0} {1}", Ground::Grass, Vector3{1.0f, -0.5f, 0.0f}), "Grass (1.00, -0.50, 0.00)"},
        {Format("{0:yyyy-MM-dd_HH-mm-ss_}", DateTime(2024, 2, 9, 7, 5, 3)), "2024-02-09_07-05-03_"},
    };
    for (const auto& [found, expected] : cases) {
        EXPECT_EQ(found, expected);
    }
}

TEST(DateTime, KnowsTheCalendar)
{
    // A day that the target month doesn't have becomes its last one.
    EXPECT_EQ(DateTime(2024, 2, 29, 10).AddYears(1), DateTime(2025, 2, 28, 10));
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(-2), DateTime(2023, 11, 30));
    EXPECT_EQ(DateTime(2024, 3, 4).DayOfWeek(), 1);
    // One millisecond before 1970 must fall on the day before; cutting towards zero would give 1
    // January.
    DateTime old = DateTime::FromMilliseconds(-1);
    EXPECT_EQ(old.ToText("yyyy-MM-dd'T'HH:mm:ss.fff"), "1969-12-31T23:59:59.999");
    EXPECT_EQ(old.Date(), DateTime(1969, 12, 31));
    EXPECT_EQ(DateTime(2024, 1, 5, 0, 30).ToText("hh:mm dd MMM yyyy"), "12:30 05 Jan 2024");
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
    EXPECT_THROW(DateTime::FromMilliseconds(INT64_MAX), std::out_of_range);

    EXPECT_EQ(DateTime::Parse("2024-02-29", "yyyy-MM-dd"), DateTime(2024, 2, 29));
    // Each fails for another reason: a day missing in that year, one digit for two, a character
    // left over, no text, a thirteenth month.
    for (const char* text : {"2023-02-29", "2024-2-09", "2024-02-09x", "", "2024-13-01"}) {
        EXPECT_FALSE(DateTime::Parse(text, "yyyy-MM-dd")) << text;
    }
}

} // namespace
} // namespace Orvanne
