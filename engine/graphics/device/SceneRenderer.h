#pragma once

#include "engine/graphics/Camera.h"

namespace Orvanne {

/// Draws what cameras see.
class SceneRenderer
{
public:
    /// All cameras, the lowest first, each into its target.
    static void DrawFrame();
    static void DrawCamera(Camera& camera);
};

} // namespace Orvanne
