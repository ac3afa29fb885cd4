/*
 * Turns the values of three sliders into a colour and back. A moved slider leads to OnMoved, which
 * updates the lines and then invokes Changed; SetCurrentColor goes the other way and doesn't
 * invoke Changed itself. ShowReach hands the colours to the shapes, so each slider needs a
 * ColorSliderShape on the same object.
 */
#include "game/ui/look/ColorPicker.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "game/ui/look/Capsule.h"
#include "game/ui/look/Slider.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Kestrune {

namespace {

const SceneType<ColorPicker> colorPickerType;
const SceneType<ColorSliderShape> colorSliderShapeType;

/// Each from 0 to 1; the hue begins and ends with red.
Color ColorOf(float hue, float saturation, float brightness)
{
    // Over the six sixths of the hue, a part is full for two, falls in one, is lowest for two and
    // rises in one. Hue 0 puts red at place 5, where nothing is taken away, and green at 3 and
    // blue at 1, where the whole saturation is.
    auto part = [&](float shift) {
        float place = std::fmod(hue * 6.0f + shift, 6.0f);
        return brightness * (1.0f - saturation * Clamp01(std::min(place, 4.0f - place)));
    };
    return {part(5.0f), part(3.0f), part(1.0f)};
}

// The way back from ColorOf; range has to be above 0. Red 1, green 0 and blue 0.5 give -0.5, which
// becomes 5.5 sixths, about 0.92.
float HueOf(Color color, float highest, float range)
{
    float sixth = color.r == highest   ? (color.g - color.b) / range
                  : color.g == highest ? (color.b - color.r) / range + 2.0f
                                       : (color.r - color.g) / range + 4.0f;
    return (sixth < 0.0f ? sixth + 6.0f : sixth) / 6.0f;
}

} // namespace

void ColorPicker::Describe(Fields& fields)
{
    using Me = ColorPicker;
    fields("Hue", &Me::_hue)("Saturation", &Me::_saturation)("Brightness", &Me::_brightness);
    fields.FindByName();
}

void ColorPicker::Enabled()
{
    for (const Ref<Slider>& slider : {_hue, _saturation, _brightness}) {
        Listen(slider->Changed, &ColorPicker::OnMoved);
    }
    ShowReach();
}

Color ColorPicker::CurrentColor() const
{
    return ColorOf(_hue->Value(), _saturation->Value(), _brightness->Value());
}

void ColorPicker::SetCurrentColor(Color color)
{
    float highest = std::max({color.r, color.g, color.b});
    float range = highest - std::min({color.r, color.g, color.b});
    // For 0.5, 0.25, 0.25 the brightness is 0.5, the saturation 0.25 / 0.5 = 0.5 and the hue 0.
    _brightness->SetValueQuietly(highest);
    // Grey has no hue, and black can be of any strength: those sliders stay where they are.
    if (highest > 0.0f) {
        _saturation->SetValueQuietly(range / highest);
    }
    if (range > 0.0f) {
        _hue->SetValueQuietly(HueOf(color, highest, range));
    }
    ShowReach();
}

void ColorPicker::OnMoved()
{
    ShowReach();
    Changed.Invoke(CurrentColor());
}

void ColorPicker::ShowReach()
{
    float hue = _hue->Value();
    float saturation = _saturation->Value();
    float brightness = _brightness->Value();
    auto show = [](const Ref<Slider>& slider, std::vector<Color> reach, Color chosen) {
        auto& shape = *slider->Object().Get<ColorSliderShape>();
        shape.Reach = std::move(reach);
        shape.Chosen = chosen;
    };
    std::vector<Color> rainbow;
    // Seven stops are enough, since the colour changes evenly within each sixth.
    for (int i = 0; i <= 6; ++i) {
        rainbow.push_back(ColorOf(static_cast<float>(i) / 6.0f, 1.0f, 1.0f));
    }
    show(_hue, std::move(rainbow), ColorOf(hue, 1.0f, 1.0f));
    // With the other two values fixed, the colour changes evenly with saturation and with
    // brightness, so two ends describe the line.
    show(_saturation, {ColorOf(hue, 0.0f, brightness), ColorOf(hue, 1.0f, brightness)}, CurrentColor());
    show(_brightness, {ColorOf(hue, saturation, 0.0f), ColorOf(hue, saturation, 1.0f)}, CurrentColor());
}

void ColorSliderShape::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    const Rect& area = surface.area;
    constexpr float thickness = 16.0f;
    Rect line{area.x, area.Center().y - thickness * 0.5f * scale, area.width, thickness * scale};
    Capsule(line).FillAlong(painter, Reach);
    float size = (SliderShape::KnobSize + 6.0f) * scale;
    float middle = area.x + area.width * Object().Get<Slider>()->Part();
    Capsule({middle - size * 0.5f, area.Center().y - size * 0.5f, size, size})
        .FillWithLine(painter, Chosen, 3.0f * scale, Palette::Get("night"));
}

} // namespace Orvanne::Kestrune
