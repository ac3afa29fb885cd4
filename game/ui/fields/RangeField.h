#pragma once

#include "engine/runtime/Component.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Orvanne {
class CustomInputField;
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Two number fields below its element, `Min` and `Max`: whole numbers within a range, the first never above the
/// second.
class RangeField final : public Component
{
public:
    static void Describe(Fields& fields);
    // What is written; none where nothing is.
    std::optional<int32_t> Min() const;
    std::optional<int32_t> Max() const;

    void Created() override;

private:
    void OnMinValueChanged(const std::string& value);
    void OnMaxValueChanged(const std::string& value);

    Ref<CustomInputField> _minField;
    Ref<CustomInputField> _maxField;
    int32_t _minValue = 0;
    int32_t _maxValue = 100;
};

} // namespace Orvanne::Kestrune
