#pragma once

#include "engine/data/DateTime.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// Unix time in milliseconds, as the server and all records measure it; calendar dates; and how long something still
/// takes, as players read it.
class TimeUtility
{
public:
    static constexpr int64_t MinuteLength = 60'000;
    static constexpr int64_t HourLength = 60 * MinuteLength;
    static constexpr int64_t DayLength = 24 * HourLength;
    static constexpr int64_t WeekLength = 7 * DayLength;
    static constexpr int64_t MonthLength = 30 * DayLength;

    static int64_t UnixTimeStampNow();
    /// Of this place, in whole hours, daylight saving left out.
    static int TimeZoneOffset();

    static DateTime UnixTimestampToUtc(int64_t milliseconds) { return DateTime::FromMilliseconds(milliseconds); }
    static DateTime UnixTimestampToLocal(int64_t milliseconds);
    static int64_t UtcToUnixTimestamp(DateTime date) { return date.Milliseconds(); }
    static int64_t LocalToUnixTimestamp(DateTime date);
    static constexpr int64_t DaysToMilliseconds(int days) { return days * DayLength; }
    /// What so many fixed steps take.
    static float FixedFramesCountToSeconds(int frameCount);
    /// The same day and time in another year; 29 February becomes the 28th where it must.
    static int64_t SetYearForTime(int64_t milliseconds, int year);

    /// "04m:09s": the two units that matter most, always both.
    static std::string SecondsToTimer(int64_t seconds);
    static std::string MillisecondsToTimer(int64_t milliseconds) { return SecondsToTimer(milliseconds / 1000); }
    /// "4m 9s", or one unit alone when the larger one is 0 or the weeks are whole.
    static std::string SecondsToString(int64_t seconds);
    static std::string MillisecondsToString(int64_t milliseconds) { return SecondsToString(milliseconds / 1000); }

    /// Who names the units, by keys like "datetime.hour.short". Until the texts are loaded the keys stand for
    /// themselves.
    static void SetUnitNames(std::function<std::string(std::string_view)> nameOf);
};

} // namespace Orvanne::Kestrune
