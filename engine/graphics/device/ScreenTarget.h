#pragma once

#include "engine/graphics/Picture.h"

namespace Orvanne {

/// The picture of the frame before it reaches the window: cameras draw here, and screenshots are read from here.
class ScreenTarget
{
public:
    /// Takes the size of the screen; `samples` smooths the edges.
    static void Prepare(int width, int height, int samples);
    static void DrawInto();
    /// Settles the smoothed edges: what is painted from now on lies over the finished picture.
    static void Resolve();
    static void ShowInWindow();
    static Picture Read();
};

} // namespace Orvanne
