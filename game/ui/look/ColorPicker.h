#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

namespace Orvanne::Kestrune {

class Slider;

/// Any colour, by its hue, how strong it is and how bright: with a slider for each.
class ColorPicker final : public Component
{
public:
    static void Describe(Fields& fields);

    /// The player chooses another one.
    Event<Color> Changed;

    Color CurrentColor() const;
    void SetCurrentColor(Color color);

    void Enabled() override;

private:
    void OnMoved();
    void ShowReach();

    Ref<Slider> _hue;
    Ref<Slider> _saturation;
    Ref<Slider> _brightness;
};

/// A slider that chooses a colour: its line shows what it reaches, its ball what is chosen.
class ColorSliderShape final : public Graphic
{
public:
    /// From its left end to the right one.
    std::vector<Color> Reach;
    Color Chosen = Color::White();

    Vector2 WantedSize(float width) const override { return {width, 44.0f}; }
    void Paint(Painter& painter, const Surface& surface) override;
};

} // namespace Orvanne::Kestrune
