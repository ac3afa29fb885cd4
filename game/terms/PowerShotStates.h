#pragma once

namespace Orvanne::Kestrune {

// Numbers are stored in records.
enum class PowerShotStates
{
    Recharging,
    ReadyToUse,
    Activated,
    RechargingDelay
};

} // namespace Orvanne::Kestrune
