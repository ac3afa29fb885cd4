#pragma once

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

// Numbers are those of the developer's menu.
enum class CrowdGlobalRenderMode
{
    Disabled,
    /// All are painted.
    BillboardsOnly,
    /// Those near the court are solid figures.
    Mixed,
    Full3D
};
enum class CrowdAnimationMode
{
    Disabled,
    ApplauseOnly,
    AlwaysAnimate
};

/// How much the device can do for the people on the stands. The graphics quality writes it.
struct CrowdSettings
{
    CrowdGlobalRenderMode RenderMode = CrowdGlobalRenderMode::Mixed;
    CrowdAnimationMode AnimationMode = CrowdAnimationMode::AlwaysAnimate;

    /// For developers: instead of the quality's, and of a match's share of taken seats.
    bool UseOverrideSettings = false;
    float OverrideDensity = 0.5f;
    CrowdGlobalRenderMode OverrideRenderMode = CrowdGlobalRenderMode::Mixed;
    CrowdAnimationMode OverrideAnimationMode = CrowdAnimationMode::ApplauseOnly;

    static CrowdSettings& Current()
    {
        static ProcessState<CrowdSettings> settings;
        return *settings;
    }
    CrowdGlobalRenderMode ActualRenderMode() const { return UseOverrideSettings ? OverrideRenderMode : RenderMode; }
    CrowdAnimationMode ActualAnimationMode() const
    {
        return ActualRenderMode() == CrowdGlobalRenderMode::Disabled ? CrowdAnimationMode::Disabled
               : UseOverrideSettings                                 ? OverrideAnimationMode
                                                                     : AnimationMode;
    }
};

} // namespace Orvanne::Kestrune
