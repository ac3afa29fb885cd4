/*
 * Keeps two number fields in order by correcting them when editing ends. Each handler reads its
 * own field, clamps the number to the range, writes it back and then moves the other field along
 * if the two would cross. The field edited last wins.
 */
#include "game/ui/fields/RangeField.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/ui/fields/WrittenNumber.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

const SceneType<RangeField> rangeFieldType;

} // namespace

void RangeField::Describe(Fields& fields)
{
    fields("Min", &RangeField::_minField)("Max", &RangeField::_maxField);
    fields("minValue", &RangeField::_minValue)("maxValue", &RangeField::_maxValue).FindByName();
}

std::optional<int32_t> RangeField::Min() const
{
    return WrittenNumber(_minField->Text());
}
std::optional<int32_t> RangeField::Max() const
{
    return WrittenNumber(_maxField->Text());
}

void RangeField::Created()
{
    for (CustomInputField* field : {_minField.Get(), _maxField.Get()}) {
        field->OnValidateInput = Matching(Digits);
    }
    _minField->OnEndEdit.Add([this](const std::string& value) { OnMinValueChanged(value); }).LetStay();
    _maxField->OnEndEdit.Add([this](const std::string& value) { OnMaxValueChanged(value); }).LetStay();
}

void RangeField::OnMinValueChanged(const std::string& value)
{
    auto written = WrittenNumber(value);
    if (!written) {
        return;
    }
    int32_t min = std::clamp(*written, _minValue, _maxValue);
    _minField->SetText(std::to_string(min));
    auto max = WrittenNumber(_maxField->Text());
    // With 0 to 100 and Max at 30, a Min of 40 lifts Max to 40. An empty Max stays empty.
    if (max && *max < min) {
        _maxField->SetText(std::to_string(min));
    }
}

void RangeField::OnMaxValueChanged(const std::string& value)
{
    auto written = WrittenNumber(value);
    if (!written) {
        // Empty text or a number beyond 32 bits clears the field, and Max() then gives none.
        _maxField->SetText("");
        return;
    }
    int32_t max = std::clamp(*written, _minValue, _maxValue);
    _maxField->SetText(std::to_string(max));
    auto min = WrittenNumber(_minField->Text());
    // Writing 5 as Max under a Min of 40 brings Min down to 5.
    if (min && *min > max) {
        _minField->SetText(std::to_string(max));
    }
}

} // namespace Orvanne::Kestrune
