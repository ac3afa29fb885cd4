/*
 * Darkens the screen around one element and draws a rim about it. A single instance on a canvas of
 * its own is made when first needed and kept across scenes. `On` and `Off` only set the goal;
 * `Frame` moves the shade towards it, and `Paint` turns the shade into opacity.
 */
#include "game/ui/framework/Spotlight.h"

#include "engine/data/Palette.h"
#include "engine/input/Gamepad.h"
#include "engine/input/Input.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Outline.h"

namespace Orvanne::Kestrune {

namespace {

/// Above the windows that it lights, and below the coach's: he speaks about it.
constexpr int SpotlightLayer = 139;
constexpr float FadeSeconds = 0.3f;
constexpr float Darkness = 0.72f;
// Points around what is lit.
constexpr float Gap = 8.0f;
constexpr float Rim = 3.0f;
constexpr float Corner = 14.0f;

Ref<Spotlight>& TheOne()
{
    static ProcessState<Ref<Spotlight>> one;
    return *one;
}

Outline Around(const SceneObject& element, float scale)
{
    // The element needs a `Box`. With x 100, width 50 and scale 2, the outline starts at (100 - 8)
    // * 2 = 184 and is (50 + 16) * 2 = 132 wide.
    Rect area = element.Get<Box>()->Area();
    return Outline::Rectangle({(area.x - Gap) * scale, (area.y - Gap) * scale, (area.width + 2.0f * Gap) * scale,
                               (area.height + 2.0f * Gap) * scale},
                              {Corner * scale, Corner * scale, Corner * scale, Corner * scale});
}

} // namespace

Spotlight& Spotlight::Instance()
{
    if (!TheOne()) {
        SceneObject& object = SceneObject::Create("Spotlight");
        object.KeepAcrossScenes();
        object.Add<Box>();
        object.Add<Canvas>([](Canvas& canvas) { canvas.Layer = SpotlightLayer; });
        TheOne() = object.Add<Spotlight>();
    }
    return *TheOne();
}

void Spotlight::On(SceneObject& element)
{
    Spotlight& light = Instance();
    light._element = element;
    light._isOn = true;
}

void Spotlight::Off()
{
    // Doesn't go through `Instance`, which would create a light just to put it out.
    if (TheOne()) {
        TheOne()->PutOut();
    }
}

bool Spotlight::IsOn()
{
    return TheOne() && TheOne()->_isOn;
}

void Spotlight::Enabled()
{
    Graphic::Enabled();
    Listen(Input::Pointer_E, &Spotlight::OnPointer);
    Listen(Input::KeyPressed_E, &Spotlight::PutOut);
    Listen(Gamepad::Pressing_E, &Spotlight::PutOut);
}

void Spotlight::OnPointer(PointerEvent& event)
{
    // Only a new touch counts: lifting the finger that led to `On` leaves the light on.
    if (event.phase == PointerEvent::Phase::Down) {
        PutOut();
    }
}

void Spotlight::Frame()
{
    // Once the element is hidden or gone the light stays off, even if it comes back, until the
    // next `On`.
    _isOn &= _element && _element->IsActiveInScene();
    // Unscaled time, so it fades while the game's time stands still too; a full fade takes 0.3 s.
    _shade = MoveTowards(_shade, _isOn ? 1.0f : 0.0f, Time::UnscaledDeltaTime() / FadeSeconds);
}

void Spotlight::Paint(Painter& painter, const Surface& surface)
{
    // The element is kept after `Off`, so that the fading dark still has its gap.
    if (_shade <= 0.0f || !_element) {
        return;
    }
    Outline lit = Around(*_element, surface.scale);
    Color dark = Palette::Get("night");
    dark.a = Darkness * _shade;
    // Twice the longer side reaches past every edge, wherever on the screen the element lies.
    lit.Surround(painter, 2.0f * std::max(surface.area.width, surface.area.height), dark);
    Color rim = Palette::Get("ball");
    rim.a *= _shade;
    lit.Surround(painter, Rim * surface.scale, rim);
}

} // namespace Orvanne::Kestrune
