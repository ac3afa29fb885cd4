#pragma once

#include <optional>
#include <string>

namespace Orvanne::Kestrune {

enum class DeviceType
{
    Unknown,
    Handheld,
    Console,
    Desktop
};

/// What reports and telemetry tell of the device.
class SystemUtility
{
public:
    static std::string OperatingSystem();
    static std::string PlatformType() { return "Linux"; }
    static std::string DeviceName();
    /// Who has put the game here: "play", or the package that says so in TENNIS_INSTALLER.
    static std::string InstallerName();
    /// "Package" with content of its own, "Sources" where it runs as it was built.
    static std::string InstallMode();
    static std::string DeviceModel();
    /// In percent, while it lives on its battery.
    static std::optional<int> BatteryLeft();
    /// Everything that helps to understand a report, a line each.
    static std::string SystemInfoLog();

    /// The screens are those of a phone, wherever the game runs.
    static constexpr Kestrune::DeviceType DeviceType() { return Kestrune::DeviceType::Handheld; }
};

} // namespace Orvanne::Kestrune
