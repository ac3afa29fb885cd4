#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/EnumNames.h"

#include <concepts>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace Orvanne {

struct Vector2;
struct Vector3;

/// One value for `Format`: a number, bool, text, date, vector, enumeration (by its name), or anything with `ToString`.
class FormatValue
{
public:
    FormatValue(bool value) : _value(std::string_view(value ? "True" : "False")) {}
    FormatValue(char value) : _value(std::string(1, value)) {}
    FormatValue(float value) : _value(value) {}
    FormatValue(double value) : _value(value) {}
    FormatValue(const char* value) : _value(std::string_view(value)) {}
    FormatValue(std::string_view value) : _value(value) {}
    FormatValue(const std::string& value) : _value(std::string_view(value)) {}
    FormatValue(DateTime value) : _value(value) {}
    FormatValue(Vector2 value);
    FormatValue(Vector3 value);
    template <std::integral T>
    FormatValue(T value) : _value(static_cast<std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>>(value))
    {
    }
    template <class T>
    requires std::is_enum_v<T> FormatValue(T value) : _value(EnumName(value)) {}
    template <class T>
    requires requires(const T& value) { value.ToString(); }
    FormatValue(const T& value) : _value(std::string(value.ToString())) {}

    /// `format` is what stands behind the colon; empty for the plain form.
    void AppendTo(std::string& text, std::string_view format = {}) const;

private:
    std::variant<int64_t, uint64_t, float, double, std::string_view, std::string, DateTime> _value;
};

/// Fills the holes of a pattern, the same in every country:
///
///     Format("{0}: {1:F1} of {2:0.00} m, {3:D2}:{4:D2}", name, 2.25f, 7.5f, 4, 9)     "Ann: 2.3 of 7.50 m, 04:09"
///     Format("{0:+#;-#;0} {1:P0} {2,-6}|{3:yyyy-MM-dd}", 12, 0.5f, "net", date)       "+12 50 % net   |2024-02-29"
///
/// "{{" gives one brace. A hole without a value stays as it is: a faulty translation must not end a screen.
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values);

void AppendFormat(std::string& text, std::string_view pattern, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values)
{
    std::string text;
    AppendFormat(text, pattern, std::initializer_list<FormatValue>{FormatValue(values)...});
    return text;
}

} // namespace Orvanne
