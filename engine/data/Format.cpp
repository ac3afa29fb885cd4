/*
 * Fills patterns such as "{0,5:F2}" with values. `AppendFormat` copies text up to a brace, lets
 * `Hole` take the hole apart, has the value write itself to the end of the text and then pads it.
 * A finite number with a format becomes a `Decimal`, which `AppendNumber` or `AppendCustom` rounds
 * and writes, so rounding happens on decimal digits and not in binary. What can't be read as a
 * hole is copied as it stands.
 */
#include "engine/data/Format.h"

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

#include <charconv>
#include <cmath>

namespace Orvanne {

namespace {

/// A number by its decimal digits: 0.d1d2d3… times 10 to the `point`.
struct Decimal
{
    std::string digits;
    int point = 0;
    bool isNegative = false;

    /// Of the shortest text that reads back as the same number: 2.675 rounds to 2.68, as people expect.
    template <class T>
    static Decimal Of(T value)
    {
        // Enough for any 64-bit integer and for a double's shortest text, which takes 24
        // characters at most.
        char text[40];
        char* end;
        if constexpr (std::is_floating_point_v<T>) {
            end = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific).ptr;
        } else {
            end = std::to_chars(text, text + sizeof text, value).ptr;
        }
        Decimal decimal;
        std::string_view shown(text, static_cast<size_t>(end - text));
        decimal.isNegative = shown.front() == '-';
        shown.remove_prefix(decimal.isNegative);
        size_t exponent = shown.find('e');
        for (char c : shown.substr(0, exponent)) {
            if (c != '.') {
                decimal.digits += c;
            }
        }
        if (exponent == shown.npos) {
            decimal.point = static_cast<int>(decimal.digits.size());
        } else {
            // `from_chars` accepts a minus but no plus, so a plus is skipped along with the 'e'.
            shown.remove_prefix(exponent + (shown[exponent + 1] == '+' ? 2 : 1));
            std::from_chars(shown.data(), shown.data() + shown.size(), decimal.point);
            // The text has one digit before its point and `Decimal` has none: 2.5e+01 becomes "25"
            // with point 2, that is 0.25 times 100.
            ++decimal.point;
        }
        return decimal;
    }

    /// Halves go up.
    void RoundTo(int decimals)
    {
        // How many digits stay: 2.675 is "2675" with point 1, so two decimals keep 3, and the '5'
        // behind them makes "268". The sign plays no part: -2.5 rounds to -3.
        int kept = point + decimals;
        bool isUp = kept >= 0 && kept < static_cast<int>(digits.size()) && digits[static_cast<size_t>(kept)] >= '5';
        if (kept < static_cast<int>(digits.size())) {
            digits.resize(static_cast<size_t>(std::max(kept, 0)));
        }
        if (isUp) {
            size_t i = digits.size();
            while (i > 0 && digits[i - 1] == '9') {
                digits[--i] = '0';
            }
            if (i > 0) {
                ++digits[i - 1];
            } else {
                // Either all kept digits were nines or none was kept. 9.99 to one decimal goes
                // from "99" to "100" with point 2, so 10.0; 0.006 to two decimals keeps nothing
                // and becomes 0.01.
                digits.insert(0, 1, '1');
                ++point;
            }
        }
        // Zero is stored without digits or sign, so -0.001 to two decimals shows "0.00".
        // `AppendCustom` knows zero by the empty digits.
        if (digits.find_first_not_of('0') == digits.npos) {
            digits.clear();
            point = 0;
            isNegative = false;
        }
    }

    // Place 0 is the ones, 1 the tens and -1 the first decimal. Places beyond the stored digits
    // are zeros.
    char DigitAt(int place) const
    {
        int index = point - 1 - place;
        return index >= 0 && index < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(index)] : '0';
    }

    /// At least so many digits before the point, and from `minDecimals` to `maxDecimals` after it.
    void AppendTo(std::string& text, int minWhole, int minDecimals, int maxDecimals) const
    {
        for (int place = std::max(point, minWhole) - 1; place >= 0; --place) {
            text += DigitAt(place);
        }
        int decimals = std::clamp(static_cast<int>(digits.size()) - point, minDecimals, maxDecimals);
        if (digits.empty()) {
            decimals = minDecimals;
        }
        // Rounding can leave zeros behind: 1.999 to two decimals is "200" with point 1, shown as
        // "2" where no decimals are required.
        while (decimals > minDecimals && DigitAt(-decimals) == '0') {
            --decimals;
        }
        if (decimals > 0) {
            text += '.';
        }
        for (int i = 1; i <= decimals; ++i) {
            text += DigitAt(-i);
        }
    }
};

/// A pattern of 0 and #: "0.00", "00", "+#;-#;0" with parts for positive, negative and zero.
void AppendCustom(std::string& text, Decimal number, std::string_view pattern)
{
    std::string_view parts[3] = {pattern, {}, {}};
    size_t count = 1;
    for (size_t end; count < 3 && (end = parts[count - 1].find(';')) != pattern.npos; ++count) {
        parts[count] = parts[count - 1].substr(end + 1);
        parts[count - 1] = parts[count - 1].substr(0, end);
    }

    auto decimalsOf = [](std::string_view part) {
        // Ends at the last 0 or #, so text behind it doesn't count: "0.0 m" has one decimal.
        size_t point = part.find('.');
        return point == part.npos ? std::string_view() : part.substr(point + 1, part.find_last_of("0#") - point);
    };
    // A negative part brings its own sign: -5 with "+#;-#;0" takes "-#", and no further minus is
    // added.
    bool wasNegative = number.isNegative && count > 1;
    std::string_view part = wasNegative ? parts[1] : parts[0];
    // Comes before the choice of the zero part, so that 0.4 with "+#;-#;0" shows "0" and not a
    // bare "+".
    number.RoundTo(static_cast<int>(decimalsOf(part).size()));
    if (number.digits.empty() && count == 3) {
        part = parts[2];
    }

    size_t from = part.find_first_of("0#.");
    if (from == part.npos) {
        text += part;
        return;
    }
    size_t to = part.find_last_of("0#.") + 1;
    // Without a point this runs to the part's end, including text behind the digits; the `min`
    // below takes that off again.
    std::string_view whole = part.substr(from, part.substr(from, to - from).find('.'));
    std::string_view decimals = decimalsOf(part);
    size_t firstZero = whole.find('0');
    if (number.isNegative && !wasNegative) {
        text += '-';
    }
    text += part.substr(0, from);
    // Digits are required from the first 0 before the point and up to the last 0 after it: "#00"
    // asks for two, and "0.0#" for one decimal with a second allowed. Where there is no 0, `rfind`
    // gives `npos`, and adding 1 wraps to 0.
    number.AppendTo(text, firstZero == whole.npos ? 0 : static_cast<int>(std::min(whole.size(), to - from) - firstZero),
                    static_cast<int>(decimals.rfind('0') + 1), static_cast<int>(decimals.size()));
    text += part.substr(to);
}

void AppendNumber(std::string& text, Decimal number, std::string_view format)
{
    // Clears the bit that sets small ASCII letters apart, so "f2" works like "F2". The format must
    // not be empty.
    char kind = format.front() & ~0x20;
    constexpr int mostPlaces = 99;
    int places = -1;
    const char* end = format.data() + format.size();
    // A letter alone passes too: without digits `from_chars` stops where it began, which is the
    // end, and `places` stays -1. The letter is tested as well because "00" would pass as '0'
    // followed by a number.
    bool isStandard = std::from_chars(format.data() + 1, end, places).ptr == end && places <= mostPlaces;
    if (!isStandard || (kind != 'D' && kind != 'F' && kind != 'P')) {
        AppendCustom(text, std::move(number), format);
        return;
    }
    int decimals = kind == 'D' ? 0 : places < 0 ? 2 : places;
    if (kind == 'P') {
        // Multiplies by 100 without any arithmetic, and before rounding: 0.125 with "P0" is 12.5
        // and shows "13 %".
        number.point += 2;
    }
    number.RoundTo(decimals);
    if (number.isNegative) {
        text += '-';
    }
    // For D the number is the least count of digits: 7 with "D3" is "007". The other kinds show at
    // least one digit before the point.
    number.AppendTo(text, kind == 'D' ? std::max(places, 1) : 1, decimals, decimals);
    if (kind == 'P') {
        text += " %";
    }
}

/// The shortest digits that read back as the same number.
template <class T>
void AppendShortest(std::string& text, T value)
{
    char shown[64];
    T size = std::fabs(value);
    // Very small and very large numbers take the form with an exponent, which keeps the fixed form
    // short enough for the buffer.
    auto form =
        size != 0 && (size < T(1e-5) || size >= T(1e15)) ? std::chars_format::scientific : std::chars_format::fixed;
    text.append(shown, std::to_chars(shown, shown + sizeof shown, value, form).ptr);
}

/// Takes "{index,width:format}" from the pattern's start. False when it is no such hole.
struct Hole
{
    size_t index = 0;
    int width = 0;
    std::string_view format;
    size_t length = 0;

    // The pattern must start at the brace. After false some members may already be set, so the
    // hole must not be used.
    bool Read(std::string_view pattern)
    {
        size_t end = pattern.find('}');
        if (end == pattern.npos) {
            return false;
        }
        // Numbers are read up to the closing brace, so `*at` always lies within the pattern.
        const char* last = pattern.data() + end;
        auto [at, error] = std::from_chars(pattern.data() + 1, last, index);
        if (error != std::errc()) {
            return false;
        }
        if (*at == ',') {
            constexpr int mostWidth = 200;
            at = std::from_chars(at + 1, last, width).ptr;
            if (std::abs(width) > mostWidth) {
                return false;
            }
        }
        if (*at == ':') {
            format = std::string_view(at + 1, static_cast<size_t>(last - at - 1));
        } else if (at != last) {
            return false;
        }
        length = end + 1;
        return true;
    }
};

} // namespace

// Vectors become text right here, so a format in the pattern doesn't change them.
FormatValue::FormatValue(Vector2 value) : _value(Format("({0:F2}, {1:F2})", value.x, value.y)) {}
FormatValue::FormatValue(Vector3 value) : _value(Format("({0:F2}, {1:F2}, {2:F2})", value.x, value.y, value.z)) {}

void FormatValue::AppendTo(std::string& text, std::string_view format) const
{
    std::visit(
        [&](const auto& value) {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, DateTime>) {
                text += format.empty() ? value.ToText() : value.ToText(format);
            } else if constexpr (!std::is_arithmetic_v<T>) {
                text += value;
            } else if constexpr (std::is_integral_v<T>) {
                format.empty() ? void(text += std::to_string(value)) : AppendNumber(text, Decimal::Of(value), format);
            } else if (!std::isfinite(value)) {
                // Must be caught before `Decimal::Of`, which would take the letters of "inf" for
                // digits.
                text += std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
            } else {
                format.empty() ? AppendShortest(text, value) : AppendNumber(text, Decimal::Of(value), format);
            }
        },
        _value);
}

void AppendFormat(std::string& text, std::string_view pattern, std::span<const FormatValue> values)
{
    while (!pattern.empty()) {
        size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        text += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty()) {
            break;
        }
        Hole hole;
        // Tested before holes, so "{{0}}" shows "{0}" and not the first value.
        if (pattern.size() > 1 && pattern[1] == pattern[0]) {
            text += pattern[0];
            pattern.remove_prefix(2);
        } else if (pattern[0] == '{' && hole.Read(pattern) && hole.index < values.size()) {
            size_t from = text.size();
            values[hole.index].AppendTo(text, hole.format);
            size_t width = static_cast<size_t>(std::abs(hole.width));
            // The `min` keeps a value wider than the hole from wrapping below zero. With 42,
            // "{0,5}" puts three spaces in front and "{0,-5}" three behind; the width counts
            // bytes.
            size_t missing = width - std::min(width, text.size() - from);
            text.insert(hole.width < 0 ? text.size() : from, missing, ' ');
            pattern.remove_prefix(hole.length);
        } else {
            // A lone brace, a malformed hole or an index without a value stays visible: "{9}" with
            // one value shows "{9}".
            text += pattern[0];
            pattern.remove_prefix(1);
        }
    }
}

} // namespace Orvanne
