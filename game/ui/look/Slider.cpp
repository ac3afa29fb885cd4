/*
 * Turns touches and steps into a value between two ends and paints it as a ball on a line. Press,
 * Drag and Step all end in SetValue, which snaps, clamps and tells Changed; SliderShape keeps no
 * value and asks the Slider of its own element at each paint.
 */
#include "game/ui/look/Slider.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "game/ui/look/Capsule.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Slider> sliderType;
const SceneType<SliderShape> sliderShapeType;

} // namespace

void Slider::Describe(Fields& fields)
{
    fields("min", &Slider::_min)("max", &Slider::_max)("value", &Slider::_value)("step", &Slider::_step);
    fields("Changed", &Slider::Changed);
}

void Slider::SetValue(float value)
{
    // Steps count from _min, and the clamp comes last because a step can overshoot: from 0 to 10
    // in steps of 6, 10 rounds to 12 and is brought back to 10.
    value = Clamp(_step > 0.0f ? _min + Round((value - _min) / _step) * _step : value, _min, _max);
    if (value != _value) {
        _value = value;
        Changed.Invoke(value);
    }
}

void Slider::SetRange(float min, float max)
{
    _min = min;
    _max = max;
    // Only clamps: no snapping, and Changed stays silent.
    SetValueQuietly(_value);
}

bool Slider::Press(const Touch& touch)
{
    Drag(touch);
    return true;
}

bool Slider::BeginDrag(const Touch&)
{
    return true;
}

void Slider::Drag(const Touch& touch)
{
    Rect area = Object().Get<Box>()->Area();
    SetValue(Lerp(_min, _max, (touch.position.x - area.x) / std::max(area.width, 1.0f)));
}

bool Slider::Step(Vector2 way)
{
    if (way.x != 0.0f) {
        // At least a twentieth of the range, so a very fine _step doesn't make this crawl.
        SetValue(_value + way.x * std::max(_step, 0.05f * (_max - _min)));
    }
    return way.x != 0.0f;
}

void SliderShape::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    const Rect& area = surface.area;
    auto* slider = Object().Get<Slider>();
    float part = slider ? slider->Part() : 0.0f;
    Rect track{area.x, area.Center().y - 3.0f * scale, area.width, 6.0f * scale};
    Capsule(track).Fill(painter, Palette::Get("linen-3"));
    // Never narrower than it is high, so a round end remains at 0.
    track.width = std::max(track.width * part, track.height);
    Capsule(track).Fill(painter, Palette::Get("night"));
    float size = (KnobSize + 6.0f) * scale;
    Capsule knob({area.x + area.width * part - size * 0.5f, area.Center().y - size * 0.5f, size, size});
    knob.FillWithLine(painter, Palette::Get("ball"), 3.0f * scale, Palette::Get("night"));
}

} // namespace Orvanne::Kestrune
