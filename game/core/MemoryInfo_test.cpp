/*
 * Checks plausible bounds on the real machine, so it needs a readable /proc/meminfo and over 256
 * MiB.
 */
#include "game/core/MemoryInfo.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(MemoryInfo, KnowsThisMachine)
{
    MemoryInfo info = MemoryInfo::GetMemoryInfo();
    EXPECT_GT(info.TotalMemory, 256u);
    EXPECT_GT(info.FreeMemory, 0u);
    EXPECT_LE(info.FreeMemory, info.TotalMemory);
}

} // namespace
} // namespace Orvanne::Kestrune
