/*
 * Turns Unix milliseconds into calendar dates and back, and seconds into texts for players. Both
 * texts take their units from TwoUnits::Of and the names from UnitName, which asks the function
 * given to SetUnitNames. Local conversions use the zone's offset at the moment in question, while
 * TimeZoneOffset gives the standard one.
 */
#include "game/core/TimeUtility.h"

#include "engine/data/Format.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"

#include <chrono>
#include <ctime>

namespace Orvanne::Kestrune {

namespace {

std::function<std::string(std::string_view)>& UnitNames()
{
    static ProcessState<std::function<std::string(std::string_view)>> names;
    return *names;
}

std::string UnitName(const char* key)
{
    // The key itself stands in while no function is set.
    return UnitNames() ? UnitNames()(key) : key;
}

/// A duration in its two units that matter most.
struct TwoUnits
{
    int64_t large;
    int64_t small;
    const char* largeKey;
    const char* smallKey;

    static TwoUnits Of(int64_t seconds)
    {
        int64_t minutes = seconds / 60;
        int64_t hours = minutes / 60;
        int64_t days = hours / 24;
        // Minutes and seconds last up to 599, which is 9 and 59; 600 is already 0 hours and 10
        // minutes.
        if (seconds < 600) {
            return {minutes, seconds % 60, "datetime.minute.short", "datetime.second.short"};
        }
        if (days < 1) {
            return {hours, minutes % 60, "datetime.hour.short", "datetime.minute.short"};
        }
        if (days < 7) {
            return {days, hours % 24, "datetime.day.short", "datetime.hour.short"};
        }
        // What is left below the second unit is dropped: 15 days and 5 hours give 2 weeks and 1
        // day.
        return {days / 7, days % 7, "datetime.week.short", "datetime.day.short"};
    }
};

int64_t LocalOffset(int64_t milliseconds)
{
    // Rounds down before 1970 as well: -1 ms lies in second -1, not 0.
    std::time_t seconds = std::chrono::floor<std::chrono::seconds>(std::chrono::milliseconds(milliseconds)).count();
    std::tm local{};
    localtime_r(&seconds, &local);
    // Seconds east of UTC, daylight saving included.
    return local.tm_gmtoff * 1000;
}

} // namespace

int64_t TimeUtility::UnixTimeStampNow()
{
    return Time::UtcMilliseconds();
}

int TimeUtility::TimeZoneOffset()
{
    tzset();
    // The C library counts seconds west of UTC, hence the minus; the division drops part hours, so
    // 5:30 gives 5.
    return static_cast<int>(-timezone / 3600);
}

DateTime TimeUtility::UnixTimestampToLocal(int64_t milliseconds)
{
    return UnixTimestampToUtc(milliseconds).AddMilliseconds(LocalOffset(milliseconds));
}

int64_t TimeUtility::LocalToUnixTimestamp(DateTime date)
{
    std::tm local{};
    local.tm_year = date.Year() - 1900;
    local.tm_mon = date.Month() - 1;
    local.tm_mday = date.Day();
    local.tm_hour = date.Hour();
    local.tm_min = date.Minute();
    local.tm_sec = date.Second();
    // Lets mktime find out whether daylight saving holds on that date.
    local.tm_isdst = -1;
    return int64_t{std::mktime(&local)} * 1000 + date.Millisecond();
}

float TimeUtility::FixedFramesCountToSeconds(int frameCount)
{
    return static_cast<float>(frameCount) * Time::FixedDeltaTime();
}

int64_t TimeUtility::SetYearForTime(int64_t milliseconds, int year)
{
    DateTime date = UnixTimestampToUtc(milliseconds);
    return date.AddYears(year - date.Year()).Milliseconds();
}

std::string TimeUtility::SecondsToTimer(int64_t seconds)
{
    TwoUnits time = TwoUnits::Of(seconds);
    return Format("{0:D2}{2}:{1:D2}{3}", time.large, time.small, UnitName(time.largeKey), UnitName(time.smallKey));
}

std::string TimeUtility::SecondsToString(int64_t seconds)
{
    TwoUnits time = TwoUnits::Of(seconds);
    if (time.large == 0) {
        return Format("{0}{1}", time.small, UnitName(time.smallKey));
    }
    // Only whole weeks lose their zero: 7 days give one unit, 1 day keeps its 0 hours. WeekLength
    // is in milliseconds, hence the factor.
    if (time.small == 0 && seconds * 1000 >= WeekLength) {
        return Format("{0}{1}", time.large, UnitName(time.largeKey));
    }
    return Format("{0}{2} {1}{3}", time.large, time.small, UnitName(time.largeKey), UnitName(time.smallKey));
}

void TimeUtility::SetUnitNames(std::function<std::string(std::string_view)> nameOf)
{
    UnitNames() = std::move(nameOf);
}

} // namespace Orvanne::Kestrune
