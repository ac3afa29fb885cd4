#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// On a screen: the game looks here as it always does, so that its speed says something about the device. Not while a
/// window is open.
class UIAutoQualityTracker final : public Component
{
public:
    /// It does now.
    static bool IsInSight();
    /// It did all the time since the measurement began.
    static bool IsValidUIContext();
    static void OnStartMeasurement();

    void Enabled() override;
    void Disabled() override;
};

} // namespace Orvanne::Kestrune
