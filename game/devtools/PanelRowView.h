#pragma once

#include "engine/ui/ListView.h"
#include "game/devtools/PanelRows.h"

namespace Orvanne {
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Slider;
class TimestampEditBox;

/// Shows a row of the developer menu, with what its document has of: `Name`, `Value`, `Arrow`, `Switch`, `Slider`,
/// `Input`, `Time`.
class PanelRowView final : public ListItem<std::shared_ptr<PanelRow>>
{
public:
    /// Something was written or moved on a row.
    static inline StaticEvent<const PanelRow&, const Json&> Changed_E;

    void Created() override;
    void Enabled() override;
    /// What it says now. What is being written stays.
    void Refresh();
    /// None where nothing can be written.
    CustomInputField* Input() const { return _input.Get(); }

private:
    void OnSetData() override { Refresh(); }
    void OnMoved(float value) { Changed_E.Invoke(*Data(), value); }
    void OnTimeChanged(int64_t value) { Changed_E.Invoke(*Data(), value); }
    void OnWritten(const std::string& text);

    Ref<Label> _name;
    Ref<Label> _value;
    Ref<Slider> _slider;
    Ref<CustomInputField> _input;
    Ref<TimestampEditBox> _time;
};

} // namespace Orvanne::Kestrune
