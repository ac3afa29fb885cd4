#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// How much of something there is.
class Bar final : public Graphic
{
public:
    static void Describe(Fields& fields);

    /// From 0 to 1.
    float Value = 0.0f;
    Color Fill = Color::White();
    Color Track = Color::Clear();
    /// Of the corners; 0 for round ends.
    float Corner = 0.0f;

    Vector2 WantedSize(float width) const override { return {width, 8.0f}; }
    void Paint(Painter& painter, const Surface& surface) override;
};

} // namespace Orvanne::Kestrune
