#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// A ball on a white line: it bounces while one has to wait, and rolls along as far as something has got.
class WaitingBall final : public Graphic
{
public:
    static void Describe(Fields& fields);

    /// From 0 to 1; below 0 nobody knows.
    float Progress = -1.0f;

    Vector2 WantedSize(float width) const override { return {160.0f, 90.0f}; }
    void Paint(Painter& painter, const Surface& surface) override;

private:
    Color _line = Color::White();
};

} // namespace Orvanne::Kestrune
