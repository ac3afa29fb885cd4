/*
 * Draws a button and animates it from the state of the Button on the same object. Frame moves the
 * press, hover, turn and rest values along; ShowState turns them into shift, scale and paleness,
 * and Paint reads them to draw shadow, edge, body, seams and light in that order. All times are
 * unscaled, so the game's time scale doesn't slow the button down.
 */
#include "game/ui/look/ButtonShape.h"

#include "engine/data/Palette.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/ui/look/Capsule.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

const SceneType<ButtonShape> buttonShapeType;

constexpr float DownSeconds = 0.06f;
constexpr float UpSeconds = 0.12f;
constexpr float RestSeconds = 10.0f;

/// So that all of the way takes that long.
float Toward(float value, bool goal, float seconds)
{
    // With 0.02 seconds per frame, going down in 0.06 moves a third of the way each frame and
    // takes 3 frames; coming up in 0.12 takes 6.
    return MoveTowards(value, goal ? 1.0f : 0.0f, Time::UnscaledDeltaTime() / seconds);
}

/// Texts and drawings on a disabled button are as pale as itself.
void SetPale(const SceneObject& object, bool isPale)
{
    if (auto* label = object.Get<Label>()) {
        label->SetPale(isPale);
    }
    if (auto* icon = object.Get<IconView>()) {
        icon->SetPale(isPale);
    }
    for (const auto& child : object.Children()) {
        SetPale(*child, isPale);
    }
}

} // namespace

void ButtonShape::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("fill", &ButtonShape::Fill)("edge", &ButtonShape::Edge)("edgeHeight", &ButtonShape::EdgeHeight);
    fields("line", &ButtonShape::Line)("lineWidth", &ButtonShape::LineWidth);
    fields("seamSize", &ButtonShape::SeamSize)("seamWidth", &ButtonShape::SeamWidth);
    fields("seamDistance", &ButtonShape::SeamDistance)("seamAngle", &ButtonShape::SeamAngle);
}

Button::State ButtonShape::State() const
{
    auto* button = Object().Get<Button>();
    // An object without a Button counts as Normal, so it is never pale or pressed.
    return button ? button->CurrentState() : Button::State::Normal;
}

void ButtonShape::SetWorking(bool isWorking)
{
    _isWorking = isWorking;
    if (auto* button = Object().Get<Button>()) {
        // Blocks taps while working, and ShowState leaves out the pale look for that time. Ending
        // the work makes the button interactable again, whatever it was before.
        button->SetInteractable(!isWorking);
    }
}

void ButtonShape::Enabled()
{
    Graphic::Enabled();
    Listen(Input::Pointer_E, &ButtonShape::OnPointer);
    ShowState();
}

void ButtonShape::Disabled()
{
    Graphic::Disabled();
    _pressed = _hovered = 0.0f;
    // Takes back shift and scale, so that a button disabled in the middle of a press doesn't come
    // back pushed down.
    Element().Look = {};
}

void ButtonShape::Frame()
{
    Button::State state = State();
    bool isDown = state == Button::State::Pressed;
    _pressed = Toward(_pressed, isDown, isDown ? DownSeconds : UpSeconds);
    _hovered = Toward(_hovered, state == Button::State::Hovered, UpSeconds);
    _turn += _isWorking ? Time::UnscaledDeltaTime() * 90.0f : 0.0f;
    // Wraps after 11 seconds: 10 of rest, then 1 in which PaintLight runs. A touch sets it back to
    // 0 through OnPointer.
    _rest = std::fmod(_rest + Time::UnscaledDeltaTime(), RestSeconds + 1.0f);
    ShowState();
}

void ButtonShape::ShowState()
{
    bool isPale = State() == Button::State::Disabled && !_isWorking;
    // SetPale walks through all children, so it runs only when the paleness changes.
    if (isPale != _isPale) {
        _isPale = isPale;
        SetPale(Object(), isPale);
    }
    Box::Appearance& look = Element().Look;
    // With an EdgeHeight of 4 a full press moves the button down by 3, while Paint shortens the
    // edge from 4 to 1. Together that is 4 again, so the button seems to sink onto a lower rim
    // that stays in place.
    look.shift.y = -_pressed * std::max(EdgeHeight - 1.0f, 0.0f);
    look.scale = 1.0f - 0.02f * _pressed + 0.03f * _hovered;
}

void ButtonShape::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    Capsule body(surface.area);
    if (_isPale) {
        body.FillWithLine(painter, Palette::Get("linen-2"), 2.0f * scale, Palette::Get("linen-3"));
        return;
    }
    if (SeamSize > 0.0f) {
        body.Moved({0.0f, -9.0f * scale * (1.0f - _pressed * 0.6f)})
            .Shade(painter, 9.0f * scale, {0.03f, 0.1f, 0.13f, 0.28f});
    }
    if (Edge.a > 0.0f) {
        body.Moved({0.0f, -Lerp(EdgeHeight, 1.0f, _pressed) * scale}).Fill(painter, Edge);
    }
    body.FillWithLine(painter, Fill, LineWidth * scale, Line);
    if (SeamSize > 0.0f) {
        PaintSeams(painter, body, surface);
        PaintLight(painter, body, surface);
    }
}

void ButtonShape::PaintLight(Painter& painter, const Capsule& body, const Surface& surface) const
{
    float way = _rest - RestSeconds;
    if (way <= 0.0f) {
        return;
    }
    const Rect& area = surface.area;
    float width = 10.0f * surface.scale;
    float lean = area.height * 0.4f;
    // At way 0 the stripe lies wholly to the left, at way 1 wholly to the right. For an area from
    // 0 to 100 with height 50 and scale 1, lean is 20 and x goes from -30 to 110.
    float x = area.x - lean - width + way * (area.width + lean + 2.0f * width);
    body.FillWithin(painter,
                    {{x, area.y}, {x + width, area.y}, {x + width + lean, area.YMax()}, {x + lean, area.YMax()}},
                    {1.0f, 1.0f, 1.0f, 0.7f});
}

void ButtonShape::PaintSeams(Painter& painter, const Capsule& body, const Surface& surface) const
{
    const Rect& area = surface.area;
    float distance = area.width * 0.5f + SeamDistance * surface.scale;
    float angle = (SeamAngle + _turn) * DegreesToRadians;
    for (float side : {-1.0f, 1.0f}) {
        // On a stretched ball the seams turn around its ends.
        Vector2 end{area.Center().x + side * (area.width - area.height) * 0.5f, area.Center().y};
        // Comes to half the height plus the scaled SeamDistance, however long the button is. At
        // 200 by 80 and scale 1: 126 - 60 = 66, which is 40 + 26.
        float reach = distance - std::abs(end.x - area.Center().x);
        // The side also flips the direction, so the two seams stay opposite each other as they
        // turn.
        Vector2 middle = end + Vector2{std::cos(angle), std::sin(angle)} * (side * reach);
        body.DrawRing(painter, middle, SeamSize * 0.5f * surface.scale, SeamWidth * surface.scale, Color::White());
    }
}

} // namespace Orvanne::Kestrune
