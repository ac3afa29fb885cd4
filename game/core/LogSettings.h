#pragma once

namespace Orvanne::Kestrune {

/// Switches for extra debug output, all of them off in what players get.
struct LogSettings
{
    static constexpr bool DebugBlockers = false;
    static constexpr bool DebugTutorial = false;
    static constexpr bool DebugPhysics = false;
    static constexpr bool DebugFacebookEvents = false;
    static constexpr bool DebugUI = false;
    static constexpr bool DebugFps = false;
};

} // namespace Orvanne::Kestrune
