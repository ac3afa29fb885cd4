#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The button of the power shot: a ring fills during a rally, and all of it is yellow when the next hit can be one.
class PowerShotView final : public Graphic
{
public:
    static void Describe(Fields& fields);

    void Started() override { Element().Look.alpha = 0.0f; } // it comes when there is something to see
    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    Ref<IconView> _icon;
    Ref<Label> _word;
    /// From 0 to 1.
    float _charge = 0.0f;
    bool _isReady = false;
    bool _isArmed = false;
};

} // namespace Orvanne::Kestrune
