#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

/// The device's memory in MiB; zeros where it cannot be told.
struct MemoryInfo
{
    uint64_t TotalMemory = 0;
    uint64_t FreeMemory = 0;
    /// The system will soon end programs to get some back.
    bool IsLowMemory = false;
    /// What the game has taken of it and not given back.
    uint64_t HeapSize = 0;

    static MemoryInfo GetMemoryInfo();
};

} // namespace Orvanne::Kestrune
