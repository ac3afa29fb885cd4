#pragma once

#include <optional>

namespace Orvanne::Kestrune {

/// By what the game chooses how well it is drawn. Developers change it, until the next start.
struct GraphicsSettings
{
    /// Frames a second: a level that is slower than the first is too much; from the second on the next one may be
    /// tried.
    int LowerQualityFpsThreshold = 30;
    int HigherQualityFpsThreshold = 55;
    /// Instead of what the level says.
    std::optional<bool> OverrideEnablePostProcessing;

    static GraphicsSettings& Current();
};

} // namespace Orvanne::Kestrune
