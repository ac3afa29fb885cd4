#pragma once

#include "engine/graphics/DrawList.h"

namespace Orvanne {

/// What all shaders know of the picture that is drawn; `common.glsl` has the same block.
struct FrameBlock
{
    Matrix4 worldToClip;
    Matrix4 worldToFixedShadow;
    Matrix4 worldToMovingShadow;
    /// Across, up and into the picture, as long as half of it at a distance of 1.
    Color viewRight;
    Color viewUp;
    Color viewForward;
    /// With the time in seconds.
    Color cameraPosition;
    Color sunDirection;
    Color sunColor;
    Color ambientSky;
    Color ambientEquator;
    Color ambientGround;
    Color fogColor;
    Color fogRange;
};

/// Sends lists to the device, each drawn for one purpose.
class Passes
{
public:
    /// Near opaque things first, then the sky, then what shines through, the farthest first. `isTellingThings`: alpha
    /// tells afterwards where one thing ends and the next begins, for `ScreenTarget::SmoothEdges`.
    static void DrawColors(DrawList& list, const FrameBlock& frame, const ShaderValues& globals, const Material* sky,
                           bool isTellingThings);
    static void DrawShadows(const DrawList& list, const Matrix4& worldToClip);
    /// What always looks the same, for `Renderer::Kept`.
    static void DrawKept(const DrawList& list, const FrameBlock& frame, const ShaderValues& globals);
};

} // namespace Orvanne
