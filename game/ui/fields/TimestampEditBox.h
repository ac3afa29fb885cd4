#pragma once

#include "engine/runtime/Component.h"

#include <cstdint>
#include <string>

namespace Orvanne {
class CustomInputField;
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct DateParts
{
    int32_t year;
    int32_t month;
    int32_t day;
    int32_t hour;
    int32_t minute;
};

/// A point in time in five fields below its element: `Year`, `Month`, `Day`, `Hour` and `Minute`, all UTC.
class TimestampEditBox final : public Component
{
public:
    static void Describe(Fields& fields);

    Event<int64_t> ValueChanged;

    /// Milliseconds since 1970.
    int64_t Value() const { return _value; }
    void SetValue(int64_t value);
    void SetReadOnly(bool isReadOnly);

    void Created() override;
    void Enabled() override { UpdateView(); }

private:
    void UpdateView();
    /// Puts a new number in place of a part of the time.
    void Change(int32_t DateParts::*part, const std::string& text);

    Ref<CustomInputField> _year;
    Ref<CustomInputField> _month;
    Ref<CustomInputField> _day;
    Ref<CustomInputField> _hour;
    Ref<CustomInputField> _minute;
    int64_t _value = 0;
};

} // namespace Orvanne::Kestrune
