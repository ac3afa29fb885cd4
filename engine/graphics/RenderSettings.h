#pragma once

#include "engine/graphics/Material.h"

namespace Orvanne {

/// What surrounds all objects of the scene: light from the sky, haze, and how far shadows reach.
struct RenderSettings
{
    // Light that comes from above, from the sides and from the ground.
    Color ambientSky{0.55f, 0.65f, 0.80f};
    Color ambientEquator{0.45f, 0.47f, 0.48f};
    Color ambientGround{0.30f, 0.26f, 0.22f};

    Color fogColor{0.75f, 0.83f, 0.92f};
    float fogStart = 60.0f;
    float fogEnd = 600.0f;

    std::shared_ptr<Material> sky;

    bool hasShadows = true;
    /// Their edges melt.
    bool areShadowsSoft = true;
    /// Their edges don't tremble while things move. Otherwise they are as exact as there is room for.
    bool areShadowsStable = true;
    /// Along the longer side of what they are drawn into.
    int shadowPixels = 2048;
    /// Where things that move throw shadows; what stands still does it everywhere.
    Bounds movingShadows{{0.0f, 1.5f, 0.0f}, {9.0f, 1.5f, 17.0f}};
    /// Metres from the camera beyond which they throw none at all.
    float shadowDistance = 90.0f;

    /// What the cameras see is drawn with this share of the screen's pixels in either direction, and enlarged. What is
    /// painted over it stays sharp.
    float sharpness = 1.0f;
    /// Across the shorter side of the screen it never has more pixels than that.
    int mostPixels = std::numeric_limits<int>::max();
    /// Smooths the edges with that many samples a pixel: 2 or 4.
    int multisampling = 0;
    /// Smooths them in the finished picture: less exact, but cheap on devices without graphics hardware.
    bool smoothsEdges = true;

    /// What lies further away than so many metres is a little out of focus, and more so the further it is. 0: all is
    /// sharp.
    float focusDistance = 0.0f;
    /// How much darker the corners of the finished picture are.
    float vignette = 0.42f;
    /// What the cameras see is out of focus, from 0 to 1; what is painted over it isn't.
    float blur = 0.0f;
    /// Changes what the cameras see, pixel by pixel: a shader that includes `picture.glsl`.
    std::shared_ptr<const Material> effect;

    /// Read by every shader that names them, unless the material or the object has its own.
    ShaderValues globals;

    static RenderSettings& Current();
};

} // namespace Orvanne
