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
    /// Sends as much of what the main camera is going to see as a frame has time for. False when all is there.
    static bool SendNext();
};

} // namespace Orvanne
