/*
 * Turns a count of milliseconds since 1970 into calendar fields and back. Only the count is
 * stored: the getters find the day by rounding down, and the time of day is what remains. The
 * constructor and `FromMilliseconds` both refuse what lies outside the years 1 to 9999, and all
 * arithmetic ends in the latter. `ToText` and `Parse` take patterns apart with the same
 * `TakePiece`, so they agree on what is a field and what is literal text.
 */
#include "engine/data/DateTime.h"

#include <array>
#include <chrono>
#include <stdexcept>

namespace Orvanne {

namespace {

using namespace std::chrono;

constexpr int64_t DayLength = 86'400'000;
constexpr std::array<std::string_view, 12> MonthNames = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                         "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

// Rounds towards the past, before 1970 as well: -1 belongs to 31 December 1969. A cast would cut
// towards zero and give 1 January 1970.
sys_days DayOf(int64_t since1970)
{
    return floor<days>(sys_time<milliseconds>(milliseconds(since1970)));
}

int64_t MillisecondsAt(year_month_day date)
{
    return sys_days(date).time_since_epoch().count() * DayLength;
}

/// Takes the next piece of a pattern: a run of one letter, a quoted text, or a single character that stands for itself.
struct Piece
{
    char field;
    size_t length;
    std::string_view literal;
};

// The pattern must not be empty. At least one character is cut off its front, so the callers'
// loops end. `field` is 0 for literal text, and `literal` points into the caller's pattern.
Piece TakePiece(std::string_view& pattern)
{
    char first = pattern.front();
    if (first == '\'') {
        // A quote that is never closed runs to the pattern's end, and two quotes in a row give an
        // empty text.
        size_t end = std::min(pattern.find('\'', 1), pattern.size());
        Piece piece{0, 0, pattern.substr(1, end - 1)};
        pattern.remove_prefix(std::min(end + 1, pattern.size()));
        return piece;
    }
    if (std::string_view("yMdHhmsf").find(first) == std::string_view::npos) {
        Piece piece{0, 0, pattern.substr(0, 1)};
        pattern.remove_prefix(1);
        return piece;
    }
    size_t length = std::min(pattern.find_first_not_of(first), pattern.size());
    pattern.remove_prefix(length);
    return {first, length, {}};
}

} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond)
{
    year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    // `ok()` knows the lengths of months and the leap years, so 29 February 2023 is refused. The
    // year needs its own test because chrono's years reach further.
    if (year < 1 || year > 9999 || !date.ok() || !isTime || millisecond < 0 || millisecond > 999) {
        throw std::out_of_range("There is no such date or time");
    }
    _milliseconds = MillisecondsAt(date) + ((hour * 60 + minute) * 60 + second) * int64_t{1000} + millisecond;
}

DateTime DateTime::FromMilliseconds(int64_t since1970)
{
    static const int64_t first = MillisecondsAt(year(1) / 1 / 1);
    static const int64_t end = MillisecondsAt(year(10000) / 1 / 1);
    if (since1970 < first || since1970 >= end) {
        throw std::out_of_range("The date lies outside of the years 1 to 9999");
    }
    DateTime result;
    result._milliseconds = since1970;
    return result;
}

int DateTime::Year() const
{
    return static_cast<int>(year_month_day(DayOf(_milliseconds)).year());
}
int DateTime::Month() const
{
    return static_cast<int>(static_cast<unsigned>(year_month_day(DayOf(_milliseconds)).month()));
}
int DateTime::Day() const
{
    return static_cast<int>(static_cast<unsigned>(year_month_day(DayOf(_milliseconds)).day()));
}
int DateTime::DayOfWeek() const
{
    return static_cast<int>(weekday(DayOf(_milliseconds)).c_encoding());
}

int64_t DateTime::MillisecondsOfDay() const
{
    // From 0 to 86,399,999, since the day was rounded down: -1 gives 86,399,999, which is
    // 23:59:59.999.
    return _milliseconds - DayOf(_milliseconds).time_since_epoch().count() * DayLength;
}

DateTime DateTime::AddMonths(int count) const
{
    // This changes the year and month alone, so 31 January plus one month is first 31 February,
    // which isn't `ok()`. Steps therefore don't add up: in 2023, one month twice leads to 28
    // March, two months at once to 31 March.
    year_month_day date = year_month_day(DayOf(_milliseconds)) + months(count);
    if (!date.ok()) {
        date = date.year() / date.month() / last;
    }
    return FromMilliseconds(MillisecondsAt(date) + MillisecondsOfDay());
}

std::string DateTime::ToText(std::string_view pattern) const
{
    std::string text;
    // Fills up with zeros but never cuts: 7 with length 2 is "07", 2024 with length 1 stays
    // "2024".
    auto digits = [&](int value, size_t length) {
        std::string number = std::to_string(value);
        text.append(length - std::min(length, number.size()), '0').append(number);
    };
    while (!pattern.empty()) {
        Piece piece = TakePiece(pattern);
        switch (piece.field) {
        case 'y':
            digits(piece.length == 2 ? Year() % 100 : Year(), piece.length);
            break;
        case 'M':
            if (piece.length == 3) {
                text += MonthNames[static_cast<size_t>(Month() - 1)];
            } else {
                digits(Month(), piece.length);
            }
            break;
        case 'd':
            digits(Day(), piece.length);
            break;
        case 'H':
            digits(Hour(), piece.length);
            break;
        case 'h':
            // Midnight and noon both show 12: (0 + 11) % 12 + 1 = 12, while 13 gives 1.
            digits((Hour() + 11) % 12 + 1, piece.length);
            break;
        case 'm':
            digits(Minute(), piece.length);
            break;
        case 's':
            digits(Second(), piece.length);
            break;
        case 'f':
            digits(Millisecond(), piece.length);
            break;
        default:
            text += piece.literal;
        }
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern)
{
    int fields[128] = {};
    // What the pattern doesn't name stays at 1 January of the year 1, 00:00.
    fields['y'] = fields['M'] = fields['d'] = 1;
    while (!pattern.empty()) {
        Piece piece = TakePiece(pattern);
        if (!piece.field) {
            if (!text.starts_with(piece.literal)) {
                return std::nullopt;
            }
            text.remove_prefix(piece.literal.size());
            continue;
        }
        int value = 0;
        // A field takes exactly as many digits as it has letters: "yyyy-M" refuses "2024-11",
        // because the last digit is left over.
        for (size_t i = 0; i < piece.length; ++i) {
            if (text.empty() || text.front() < '0' || text.front() > '9') {
                return std::nullopt;
            }
            value = value * 10 + (text.front() - '0');
            text.remove_prefix(1);
        }
        fields[static_cast<size_t>(piece.field)] = value;
    }
    if (!text.empty()) {
        return std::nullopt;
    }
    try {
        // The constructor checks the ranges, so "2023-02-29" has the right shape and still gives
        // none.
        return DateTime(fields['y'], fields['M'], fields['d'], fields['H'], fields['m'], fields['s'], fields['f']);
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

} // namespace Orvanne
