#pragma once

#include "engine/graphics/MeshRenderer.h"

namespace Orvanne::Kestrune {

/// The tennis ball to be seen, felt and seam; drawn a little larger than it is.
class BallMesh
{
public:
    static constexpr float Radius = 0.065f;

    /// Shows it at the renderer's object.
    static void ShowOn(MeshRenderer& renderer);
};

} // namespace Orvanne::Kestrune
