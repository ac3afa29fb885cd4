/*
 * Lets a point in time be edited as five numbers, with _value holding the time that counts. Ending
 * the edit of a field leads to Change, which takes the time apart, replaces the one part, puts it
 * together within the limits of the calendar and raises ValueChanged; UpdateView then writes all
 * five fields anew. SetValue raises no event.
 */
#include "game/ui/fields/TimestampEditBox.h"

#include "engine/data/DateTime.h"
#include "engine/data/Format.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/ui/fields/WrittenNumber.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

const SceneType<TimestampEditBox> timestampEditBoxType;

int DaysIn(int year, int month)
{
    // One day before the first of the next month: for February 2024 that is March 1 less a day, so
    // 29.
    return DateTime(year, month, 1).AddMonths(1).AddDays(-1).Day();
}

} // namespace

void TimestampEditBox::Describe(Fields& fields)
{
    fields("Year", &TimestampEditBox::_year)("Month", &TimestampEditBox::_month)("Day", &TimestampEditBox::_day);
    fields("Hour", &TimestampEditBox::_hour)("Minute", &TimestampEditBox::_minute).FindByName();
}

void TimestampEditBox::Created()
{
    for (auto [field, part] : {std::pair{&_year, &DateParts::year},
                               {&_month, &DateParts::month},
                               {&_day, &DateParts::day},
                               {&_hour, &DateParts::hour},
                               {&_minute, &DateParts::minute}}) {
        (*field)->OnValidateInput = Matching(Digits);
        (*field)->OnEndEdit.Add([this, part = part](const std::string& text) { Change(part, text); }).LetStay();
    }
}

void TimestampEditBox::SetValue(int64_t value)
{
    _value = value;
    // An inactive box only keeps the value; Enabled shows it later.
    if (IsActiveAndEnabled()) {
        UpdateView();
    }
}

void TimestampEditBox::SetReadOnly(bool isReadOnly)
{
    for (auto* field : {&_year, &_month, &_day, &_hour, &_minute}) {
        (*field)->SetReadOnly(isReadOnly);
    }
}

void TimestampEditBox::UpdateView()
{
    DateTime time = DateTime::FromMilliseconds(_value);
    _year->SetTextWithoutNotify(std::to_string(time.Year()));
    _month->SetTextWithoutNotify(std::to_string(time.Month()));
    _day->SetTextWithoutNotify(std::to_string(time.Day()));
    _hour->SetTextWithoutNotify(Format("{0:D2}", time.Hour()));
    _minute->SetTextWithoutNotify(Format("{0:D2}", time.Minute()));
}

void TimestampEditBox::Change(int32_t DateParts::*part, const std::string& text)
{
    DateTime time = DateTime::FromMilliseconds(_value);
    DateParts parts{time.Year(), time.Month(), time.Day(), time.Hour(), time.Minute()};
    auto number = WrittenNumber(text);
    // The same number again, or no number, changes nothing and raises no event.
    if (number && *number != parts.*part) {
        parts.*part = *number;
        // A year of 0 drops the change, and the old year comes back below.
        if (parts.year >= 1 && parts.year <= 9999) {
            parts.month = std::clamp(parts.month, 1, 12);
            // The month must be in range before its days are counted.
            parts.day = std::clamp(parts.day, 1, DaysIn(parts.year, parts.month));
            // Seconds and milliseconds have no field and are carried over from the old time.
            DateTime changed(parts.year, parts.month, parts.day, std::clamp(parts.hour, 0, 23),
                             std::clamp(parts.minute, 0, 59), time.Second(), time.Millisecond());
            _value = changed.Milliseconds();
            ValueChanged.Invoke(_value);
        }
    }
    // Shows what counts now, in place of what was written.
    UpdateView();
}

} // namespace Orvanne::Kestrune
