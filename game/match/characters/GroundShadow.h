#pragma once

#include "engine/graphics/MeshRenderer.h"

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

/// A dark spot under a body, for devices that are too slow for real shadows.
class GroundShadow final : public Component
{
public:
    Animator* Figure = nullptr;

    void Created() override;
    void LateFrame() override;

private:
    MeshRenderer* _renderer = nullptr;
};

} // namespace Orvanne::Kestrune
