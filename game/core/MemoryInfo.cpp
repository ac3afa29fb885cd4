/*
 * Reads the system's memory from the proc file system and the game's own heap use from the C
 * library, all converted to MiB.
 */
#include "game/core/MemoryInfo.h"

#include <fstream>
#include <limits>
#include <malloc.h>
#include <string>

namespace Orvanne::Kestrune {

MemoryInfo MemoryInfo::GetMemoryInfo()
{
    MemoryInfo info;
    std::ifstream file("/proc/meminfo");
    std::string name;
    uint64_t kibibytes = 0;
    // If the file can't be opened, the loop never runs and the zeros stay.
    while (file >> name >> kibibytes) {
        if (name == "MemTotal:") {
            info.TotalMemory = kibibytes / 1024;
        } else if (name == "MemAvailable:") {
            info.FreeMemory = kibibytes / 1024;
        }
        file.ignore(std::numeric_limits<std::streamsize>::max(), '\n');
    }
    struct mallinfo2 heap = mallinfo2();
    // Adds the blocks in use and those mapped separately, then turns bytes into MiB.
    info.HeapSize = (heap.uordblks + heap.hblkhd) >> 20;
    // Low means under a twentieth: below 400 of 8000.
    info.IsLowMemory = info.FreeMemory < info.TotalMemory / 20;
    return info;
}

} // namespace Orvanne::Kestrune
