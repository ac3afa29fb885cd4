/*
 * Checks both duration texts at the limits where their units change, and the conversions between
 * UTC, local time and years. The zone test sets TZ for the whole process and puts it back
 * afterwards.
 */
#include "game/core/TimeUtility.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

namespace Orvanne::Kestrune {
namespace {

TEST(TimeUtility, ShowsTheTwoUnitsThatMatter)
{
    TestWorld world;
    // Index 9 is the first letter after "datetime.", so units read m, s, h, d and w.
    TimeUtility::SetUnitNames([](std::string_view key) { return std::string(1, key[9]); });
    constexpr int64_t day = 86400;
    const std::tuple<int64_t, const char*, const char*> cases[] = {
        {0, "00m:00s", "0s"},       {59, "00m:59s", "59s"},         {599, "09m:59s", "9m 59s"},
        {600, "00h:10m", "10m"},    {3600, "01h:00m", "1h 0m"},     {day, "01d:00h", "1d 0h"},
        {7 * day, "01w:00d", "1w"}, {15 * day, "02w:01d", "2w 1d"},
    };
    for (auto [seconds, timer, text] : cases) {
        EXPECT_EQ(TimeUtility::SecondsToTimer(seconds), timer);
        EXPECT_EQ(TimeUtility::SecondsToString(seconds), text);
    }
    EXPECT_EQ(TimeUtility::MillisecondsToTimer(999), "00m:00s");
}

TEST(TimeUtility, ConvertsBetweenUtcAndLocalTime)
{
    const char* before = std::getenv("TZ");
    // Copied, as setenv may change the text that getenv points to.
    std::string zone = before ? before : "";
    // One hour east of UTC, two in summer; POSIX counts west as positive.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    int64_t summer = TimeUtility::UtcToUnixTimestamp(DateTime(2024, 7, 1, 23, 30, 0, 5));
    // 23:30 and two hours fall on the next day.
    EXPECT_EQ(TimeUtility::UnixTimestampToLocal(summer), DateTime(2024, 7, 2, 1, 30, 0, 5));
    EXPECT_EQ(TimeUtility::LocalToUnixTimestamp(DateTime(2024, 7, 2, 1, 30, 0, 5)), summer);
    EXPECT_EQ(TimeUtility::TimeZoneOffset(), 1);
    before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
    tzset();

    int64_t leapDay = TimeUtility::UtcToUnixTimestamp(DateTime(2024, 2, 29, 13));
    EXPECT_EQ(TimeUtility::UnixTimestampToUtc(TimeUtility::SetYearForTime(leapDay, 2025)), DateTime(2025, 2, 28, 13));
}

} // namespace
} // namespace Orvanne::Kestrune
