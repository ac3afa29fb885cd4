#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// A switch with a ball as its knob, for the toggle of its element.
class SwitchShape final : public Graphic
{
public:
    void Enabled() override;
    void Frame() override;
    Vector2 WantedSize(float width) const override { return {68.0f, 38.0f}; }
    void Paint(Painter& painter, const Surface& surface) override;

private:
    float Goal() const;

    float _on = 0.0f;
};

} // namespace Orvanne::Kestrune
