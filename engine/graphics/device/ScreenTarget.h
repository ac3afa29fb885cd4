#pragma once

#include "engine/graphics/Material.h"

namespace Orvanne {

/// The picture of the frame before it reaches the window: cameras draw here, and screenshots are read from here.
class ScreenTarget
{
public:
    /// For what the cameras see; `samples` smooths the edges.
    static void Prepare(int width, int height, int samples);
    static void DrawInto();
    /// What lies further away than so many metres gets softer. The planes are those of the camera that drew it.
    static void SoftenBehind(float distance, float nearPlane, float farPlane);
    /// Settles the smoothed edges: what is painted from now on lies over the finished picture.
    static void Resolve();
    /// The last touch for what the cameras saw: smooths stairs where there are edges.
    static void SmoothEdges();
    /// Draws the whole picture anew through a shader, which finds it in `_MainTex`.
    static void Apply(const Material& effect);
    /// From 0 to 1.
    static void Blur(float amount);
    /// To the screen's size, when that is another one. `isFinished`: it has had its last touch.
    static void Enlarge(int width, int height, bool isFinished);
    static void ShowInWindow();
    static Picture Read();
};

} // namespace Orvanne
