#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"

#include <array>
#include <memory>

namespace Orvanne {
class Material;
}

namespace Orvanne::Kestrune {

class Area;

/// What the cameras see turns grey, except for a part of the court: there the player has something to do. What he may
/// touch meanwhile, `OnlyCourt` says.
class GrayscalePostEffect final : public Component
{
public:
    static void On(const Area& area);
    static void Off();

    void LateFrame() override;
    void Disabled() override;

private:
    /// Against the clock, as the player sees them.
    std::array<Vector3, 4> _corners;
    std::shared_ptr<Material> _effect;
    bool _isOn = false;
    /// 0: all colours, 1: none.
    float _amount = 0.0f;
};

} // namespace Orvanne::Kestrune
