#pragma once

#include "engine/graphics/Material.h"

namespace Orvanne {

class Camera;

/// What always looks the same on a surface, painted once instead of in every frame.
class KeptPictures
{
public:
    /// Paints those that are new, and all of them when fixed things throw other shadows.
    static void Update(const Camera& camera, const ShaderValues& globals);
};

} // namespace Orvanne
