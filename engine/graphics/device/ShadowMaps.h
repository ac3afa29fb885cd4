#pragma once

#include "engine/graphics/DrawList.h"

namespace Orvanne {

class Camera;

/// The scene seen from the sun. What stands still is drawn once, what moves in every frame.
class ShadowMaps
{
public:
    /// Makes them right for this frame and names them in `values` for the shaders.
    static void Update(const Camera& camera, ShaderValues& values);

    /// Another number whenever the shadows of fixed things are others.
    static int Version();
    /// False where nothing that moves can throw a shadow.
    static bool DoesMovingReach(const Bounds& bounds);
    /// From the world into each map: 0 to 1 in all directions.
    static const Matrix4& Fixed();
    static const Matrix4& Moving();
};

} // namespace Orvanne
