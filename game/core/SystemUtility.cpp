/*
 * Gathers what a report says of the machine: several answers are single lines of system files
 * found by LineOf, the rest come from the environment and system calls. Nothing is kept between
 * calls. SystemInfoLog joins the parts into one text.
 */
#include "game/core/SystemUtility.h"

#include "engine/graphics/Graphics.h"
#include "game/core/MemoryInfo.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string_view>
#include <thread>
#include <unistd.h>

namespace Orvanne::Kestrune {

namespace {

/// The first line of the file that starts so, without that start; empty when there is none.
std::string LineOf(const char* file, std::string_view start)
{
    // A file that can't be opened ends the loop at once. An empty start fits the first line, which
    // is how one-line files are read.
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        if (line.starts_with(start)) {
            return line.substr(start.size());
        }
    }
    return {};
}

} // namespace

std::string SystemUtility::OperatingSystem()
{
    std::string name = LineOf("/etc/os-release", "PRETTY_NAME=");
    // The value usually stands in quotes in that file.
    std::erase(name, '"');
    return name.empty() ? PlatformType() : name;
}

std::string SystemUtility::DeviceName()
{
    char name[256] = {};
    // One byte less, so that a name cut short still ends in a zero.
    gethostname(name, sizeof name - 1);
    return name;
}

std::string SystemUtility::InstallerName()
{
    const char* name = std::getenv("TENNIS_INSTALLER");
    return name ? name : "by hand";
}

std::string SystemUtility::InstallMode()
{
    // Only whether the variable is set counts, not its value.
    return std::getenv("TENNIS_CONTENT") ? "Package" : "Sources";
}

std::string SystemUtility::DeviceModel()
{
    return LineOf("/sys/devices/virtual/dmi/id/product_name", "");
}

std::optional<int> SystemUtility::BatteryLeft()
{
    // A system without that folder gives an empty loop, not an exception.
    std::error_code none;
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", none)) {
        auto read = [&supply](const char* what) { return LineOf((supply.path() / what).c_str(), ""); };
        // A mouse has one, too.
        if (read("status") == "Discharging" && read("scope") != "Device") {
            return std::atoi(read("capacity").c_str());
        }
    }
    return std::nullopt;
}

std::string SystemUtility::SystemInfoLog()
{
    return "Device Name: " + DeviceName() + "\nDevice Model: " + DeviceModel() +
           "\nOperating System: " + OperatingSystem() +
           "\nProcessor Count: " + std::to_string(std::thread::hardware_concurrency()) +
           "\nSystem Memory: " + std::to_string(MemoryInfo::GetMemoryInfo().TotalMemory) +
           "mb\nGraphics: " + Graphics::DeviceName() + " " + Graphics::DeviceVersion() + "\n";
}

} // namespace Orvanne::Kestrune
