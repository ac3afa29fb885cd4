#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/TouchTarget.h"

namespace Orvanne::Kestrune {

/// A value between two ends, set by a ball on a line. `SliderShape` shows it.
class Slider final : public TouchTarget
{
public:
    static void Describe(Fields& fields);

    Event<float> Changed;

    float Value() const { return _value; }
    /// From 0 to 1.
    float Part() const { return InverseLerp(_min, _max, _value); }
    void SetValue(float value);
    void SetValueQuietly(float value) { _value = Clamp(value, _min, _max); }
    void SetRange(float min, float max);

    bool Press(const Touch& touch) override;
    bool BeginDrag(const Touch& touch) override;
    void Drag(const Touch& touch) override;
    bool CanBeChosen() const override { return true; }
    bool Step(Vector2 way) override;

private:
    float _min = 0.0f;
    float _max = 1.0f;
    float _value = 0.0f;
    /// The value goes in steps of this; 0 for none.
    float _step = 0.0f;
};

class SliderShape final : public Graphic
{
public:
    /// Across the ball, in points: its middle moves between the ends of the line.
    static constexpr float KnobSize = 32.0f;

    Vector2 WantedSize(float width) const override { return {width, 44.0f}; }
    void Paint(Painter& painter, const Surface& surface) override;
};

} // namespace Orvanne::Kestrune
