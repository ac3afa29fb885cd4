#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne {
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The paper below an input field: its line is bold while somebody writes, and red with the reason below when something
/// is wrong.
class FieldShape final : public Graphic
{
public:
    static void Describe(Fields& fields);

    /// Empty: all is well.
    void SetReason(std::string_view reason);
    /// In the same place, about what stands there now: nothing is wrong with it.
    void SetRemark(std::string_view remark);
    /// While somebody writes what he or his clan is called: says how long it has to be.
    void CheckName(std::string_view name);

    void Started() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    Ref<CustomInputField> _input;
    Ref<Label> _reason;
    bool _isWrong = false;
};

} // namespace Orvanne::Kestrune
