/*
 * Fills one row of the developer menu from its data and reports what is done to it. The parts are
 * looked up once by name and may be missing, so one class serves several layouts. Changes from the
 * slider, the text field and the time box leave through one static event, together with the row
 * they belong to.
 */
#include "game/devtools/PanelRowView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/ui/fields/TimestampEditBox.h"
#include "game/ui/look/Slider.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PanelRowView> panelRowViewType;

template <class T>
T* FindChild(const SceneObject& object, std::string_view name)
{
    SceneObject* child = object.Child(name);
    return child ? child->Get<T>() : nullptr;
}

} // namespace

void PanelRowView::Created()
{
    _name = FindChild<Label>(Object(), "Name");
    _value = FindChild<Label>(Object(), "Value");
    _slider = FindChild<Slider>(Object(), "Slider");
    _time = FindChild<TimestampEditBox>(Object(), "Time");
    // The search goes through all children, so with a time box it could find a field inside that
    // box and report its raw text as well.
    _input = _time ? nullptr : Object().GetInChildren<CustomInputField>(true);
}

void PanelRowView::Enabled()
{
    ListItem::Enabled();
    if (_slider) {
        Listen(_slider->Changed, &PanelRowView::OnMoved);
    }
    if (_input) {
        Listen(_input->OnEndEdit, &PanelRowView::OnWritten);
    }
    if (_time) {
        Listen(_time->ValueChanged, &PanelRowView::OnTimeChanged);
    }
}

void PanelRowView::Refresh()
{
    const PanelRow& row = *Data();
    _name->SetText(row.Name);
    if (_value) {
        _value->SetText(row.Value);
    }
    if (auto* toggle = FindChild<Toggle>(Object(), "Switch")) {
        // Set quietly, like the slider and the text below, so that showing a value isn't taken for
        // a change by the developer.
        toggle->SetOnQuietly(row.IsOn);
    }
    if (auto* arrow = FindChild<IconView>(Object(), "Arrow")) {
        arrow->SetIcon(row.IsOn ? "arrow-up" : "arrow-down");
    }
    if (SceneObject* check = Object().Child("Check")) {
        check->SetActive(row.IsOn);
    }
    if (row.Kind == PanelRow::Kinds::Line) {
        _name->SetColor(Palette::Get(row.IsOn ? "bad" : "ink"));
    }
    if (_slider) {
        _slider->SetRange(row.Min, row.Max);
        _slider->SetValueQuietly(row.Number);
    }
    if (_time) {
        // The row carries the time as decimal digits, as `PanelRows::Time` writes it; other text
        // would throw here.
        _time->SetValue(std::stoll(row.Value));
    }
    if (_input && !_input->IsFocused()) {
        _input->SetContentType(row.IsOn ? ContentType::DecimalNumber : ContentType::Standard);
        _input->SetTextWithoutNotify(row.Value);
    }
}

void PanelRowView::OnWritten(const std::string& text)
{
    // Leaving the field without a change sends nothing, since each event counts as a touch of the
    // row.
    if (!_input->WasCanceled() && text != Data()->Value) {
        Changed_E.Invoke(*Data(), text);
    }
}

} // namespace Orvanne::Kestrune
