#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// Chalk that flies up where something has hit the line, and is celebrated. It comes from the middle of its element.
class ChalkSpray final : public Graphic
{
public:
    void Burst();

    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    /// Seconds since then; it has settled at first.
    float _age = 1000.0f;
};

} // namespace Orvanne::Kestrune
