#pragma once

#include "engine/graphics/Painter.h"

namespace Orvanne {

/// Sends what was painted to the device.
class PaintPass
{
public:
    /// Into what is drawn into at the moment, which has that size in pixels.
    static void Draw(const Painter& painter, int width, int height);
};

} // namespace Orvanne
