/*
 * Measures the device, compares it with a requirement and names the fields for data. OfThisDevice
 * fills in memory, processors and clock; the graphics values and the screen size stay at their
 * greatest, so they pass any smaller limit.
 */
#include "game/core/SystemRequirements.h"

#include "engine/data/Fields.h"
#include "game/core/MemoryInfo.h"

#include <fstream>
#include <thread>

namespace Orvanne::Kestrune {

SystemRequirements SystemRequirements::OfThisDevice()
{
    SystemRequirements device;
    device.systemMemory = static_cast<int>(MemoryInfo::GetMemoryInfo().TotalMemory);
    device.processorCount = static_cast<int>(std::thread::hardware_concurrency());
    int kilohertz = 0;
    // The file counts in kHz: 3600000 becomes 3600 MHz. Without it the read fails and the
    // frequency stays at Enough.
    if (std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> kilohertz) {
        device.processorFrequency = kilohertz / 1000;
    }
    return device;
}

bool SystemRequirements::operator>(const SystemRequirements& other) const
{
    // Strictly more in all six: 8 processors don't exceed 8. Of two different devices it may be
    // that neither exceeds the other.
    return systemMemory > other.systemMemory && graphicsMemory > other.graphicsMemory &&
           graphicsShaderLevel > other.graphicsShaderLevel && processorCount > other.processorCount &&
           processorFrequency > other.processorFrequency && screenSize > other.screenSize;
}

void SystemRequirements::Describe(Fields& fields)
{
    fields("systemMemory", &SystemRequirements::systemMemory)("graphicsMemory", &SystemRequirements::graphicsMemory);
    fields("graphicsShaderLevel", &SystemRequirements::graphicsShaderLevel);
    fields("processorCount", &SystemRequirements::processorCount);
    fields("processorFrequency", &SystemRequirements::processorFrequency)("screenSize",
                                                                          &SystemRequirements::screenSize);
}

} // namespace Orvanne::Kestrune
