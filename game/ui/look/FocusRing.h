#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// Rings what the player has chosen with keys or a gamepad, in the shape of that button.
class FocusRing final : public Graphic
{
public:
    /// Screens can be used without a finger from now on.
    static void Begin();

    void Paint(Painter& painter, const Surface& surface) override;
};

} // namespace Orvanne::Kestrune
