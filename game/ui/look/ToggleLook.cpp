/*
 * Blends an element's colours between an off and an on look, following its Toggle. Enabled takes
 * the state at once, Frame moves _on towards it, and Show writes the blend to shapes, labels and
 * icons.
 */
#include "game/ui/look/ToggleLook.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/ui/look/ButtonShape.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ToggleLook> toggleLookType;

constexpr float SlideSeconds = 0.12f;

// Goes down through all children, but a child with a ground is left out together with everything
// below it. The test is for children only, so the toggle's own words are coloured although it has
// a shape itself.
void SetColor(const SceneObject& object, Color color)
{
    if (auto* label = object.Get<Label>()) {
        label->SetColor(color);
    }
    if (auto* icon = object.Get<IconView>()) {
        icon->Tint = color;
    }
    for (const auto& child : object.Children()) {
        // What has a ground of its own, like a badge, keeps its colours.
        if (!child->Get<Shape>() && !child->Get<ButtonShape>()) {
            SetColor(*child, color);
        }
    }
}

} // namespace

void ToggleLook::Describe(Fields& fields)
{
    fields("fillOn", &ToggleLook::_fillOn)("fillOff", &ToggleLook::_fillOff);
    fields("textOn", &ToggleLook::_textOn)("textOff", &ToggleLook::_textOff);
}

void ToggleLook::Enabled()
{
    auto* toggle = Object().Get<Toggle>();
    _on = toggle && toggle->IsOn() ? 1.0f : 0.0f;
    Show();
}

void ToggleLook::Frame()
{
    auto* toggle = Object().Get<Toggle>();
    _on = MoveTowards(_on, toggle && toggle->IsOn() ? 1.0f : 0.0f, Time::UnscaledDeltaTime() / SlideSeconds);
    // At rest nothing is written, which spares the walk through the children in each frame.
    if (_on != _shown) {
        Show();
    }
}

void ToggleLook::Show()
{
    _shown = _on;
    // A blend needs both ends: with only one of the two named, the fill stays untouched. The same
    // goes for the text.
    if (_fillOn && _fillOff) {
        Color fill = Lerp(*_fillOff, *_fillOn, _on);
        if (auto* shape = Object().Get<Shape>()) {
            shape->Fill = fill;
        }
        if (auto* shape = Object().Get<ButtonShape>()) {
            shape->Fill = fill;
        }
    }
    if (_textOn && _textOff) {
        SetColor(Object(), Lerp(*_textOff, *_textOn, _on));
    }
}

} // namespace Orvanne::Kestrune
