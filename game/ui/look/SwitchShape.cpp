/*
 * Paints a switch whose knob slides after the Toggle of its element. Goal reads the toggle, Frame
 * moves _on towards it, and Paint takes both place and colours from _on.
 */
#include "game/ui/look/SwitchShape.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "game/ui/look/Capsule.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SwitchShape> switchShapeType;

} // namespace

float SwitchShape::Goal() const
{
    auto* toggle = Object().Get<Toggle>();
    return toggle && toggle->IsOn() ? 1.0f : 0.0f;
}

void SwitchShape::Enabled()
{
    Graphic::Enabled();
    // Starts at its goal, so a switch that appears doesn't slide first.
    _on = Goal();
}

void SwitchShape::Frame()
{
    _on = MoveTowards(_on, Goal(), Time::UnscaledDeltaTime() / 0.12f);
}

void SwitchShape::Paint(Painter& painter, const Surface& surface)
{
    const Rect& area = surface.area;
    Capsule(area).Fill(painter, Lerp(Palette::Get("linen-3"), Palette::Get("good"), _on));
    float gap = 4.0f * surface.scale;
    float size = area.height - 2.0f * gap;
    // At 68 by 38 and scale 1 the knob is 30 wide and moves from 4 to 34, which leaves a gap of 4
    // at either end.
    Capsule knob({area.x + gap + _on * (area.width - area.height), area.y + gap, size, size});
    knob.Moved({0.0f, -2.0f * surface.scale}).Fill(painter, Palette::Get("shade"));
    knob.Fill(painter, Lerp(Color::White(), Palette::Get("ball"), _on));
}

} // namespace Orvanne::Kestrune
