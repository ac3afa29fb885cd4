#pragma once

#include "engine/graphics/device/Passes.h"

namespace Orvanne {

/// What always looks the same on a surface, painted once instead of in every frame.
class KeptPictures
{
public:
    /// Paints those that are new, and all of them when the light changes or fixed things throw other shadows. False
    /// when there are more than `most`, which wait for the next time.
    static bool Update(const Camera& camera, const FrameBlock& frame, const ShaderValues& globals,
                       size_t most = SIZE_MAX);
};

} // namespace Orvanne
