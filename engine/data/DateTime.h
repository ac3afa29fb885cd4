#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Orvanne {

/// What a calendar and a clock show, in whatever time zone they hang. Years 1 to 9999; beyond them
/// `std::out_of_range` is thrown.
class DateTime
{
public:
    DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);
    static DateTime FromMilliseconds(int64_t since1970);

    int64_t Milliseconds() const { return _milliseconds; }
    int Year() const;
    int Month() const;
    int Day() const;
    /// 0 is Sunday.
    int DayOfWeek() const;
    int Hour() const { return static_cast<int>(MillisecondsOfDay() / 3'600'000); }
    int Minute() const { return static_cast<int>(MillisecondsOfDay() / 60'000 % 60); }
    int Second() const { return static_cast<int>(MillisecondsOfDay() / 1'000 % 60); }
    int Millisecond() const { return static_cast<int>(MillisecondsOfDay() % 1'000); }
    /// 00:00 of the same day.
    DateTime Date() const { return FromMilliseconds(_milliseconds - MillisecondsOfDay()); }

    DateTime AddMilliseconds(int64_t count) const { return FromMilliseconds(_milliseconds + count); }
    DateTime AddDays(int count) const { return AddMilliseconds(int64_t{86'400'000} * count); }
    /// Where the month has no such day, its last one.
    DateTime AddMonths(int count) const;
    DateTime AddYears(int count) const { return AddMonths(12 * count); }

    /// "yyyy-MM-dd HH:mm:ss": digits for the fields, everything else as it stands. Also `hh` for 12 hours, `MMM` for
    /// the month's short English name, `fff` for milliseconds, and 'texts' in quotes.
    std::string ToText(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;
    /// None when the text doesn't follow the pattern or names no day of the calendar.
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern = "yyyy-MM-dd HH:mm:ss");

    auto operator<=>(const DateTime&) const = default;

private:
    int64_t MillisecondsOfDay() const;

    int64_t _milliseconds = 0;
};

} // namespace Orvanne
