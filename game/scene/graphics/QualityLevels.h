#pragma once

#include "game/scene/crowd/CrowdSettings.h"

namespace Orvanne::Kestrune {

// Numbers are stored on the device.
enum class QualityLevel
{
    Low,
    Medium,
    High
};
enum class QualitySwitchMode
{
    Manual,
    Auto
};

/// What a level costs the device.
struct QualityLevelSettings
{
    /// The text with its name.
    const char* NameKey;
    CrowdGlobalRenderMode CrowdRenderMode;
    Kestrune::CrowdAnimationMode CrowdAnimationMode;
    /// Of the screen's pixels in either direction: texts are always sharp.
    float Sharpness;
    /// Across the screen's shorter side; on a phone at arm's length nobody sees more. Also without texts.
    int MostPixels;
    /// Smooth edges and the last touch of colour.
    bool EnablePostProcessing;
    /// Samples a pixel; 0 smooths the finished picture only, which looks the same for half of the work.
    int Antialiasing;
    bool HasShadows;
    /// In the club, what is far behind the player is a little out of focus.
    bool EnableDepthOfField;
};

inline constexpr QualityLevelSettings QualityLevels[] = {
    {"options.graphics.quality.low", CrowdGlobalRenderMode::BillboardsOnly, CrowdAnimationMode::ApplauseOnly, 0.7f, 810,
     false, 0, true, false},
    {"options.graphics.quality.medium", CrowdGlobalRenderMode::BillboardsOnly, CrowdAnimationMode::AlwaysAnimate, 1.0f,
     810, true, 0, true, false},
    {"options.graphics.quality.high", CrowdGlobalRenderMode::Mixed, CrowdAnimationMode::AlwaysAnimate, 1.0f, 4320, true,
     0, true, true}};

} // namespace Orvanne::Kestrune
