/*
 * Checks how a version is read from the names of systems, and that both version and hardware can
 * turn a device away.
 */
#include "game/session/SystemPerfomanceTest.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(SystemPerfomanceTest, LetsOnlyCapableDevicesPass)
{
    TestWorld world;
    const std::pair<const char*, float> versions[] = {{"Android OS 9 / API-28", 9.0f},
                                                      {"Version 1.2.3", 1.2f},
                                                      {"Debian GNU/Linux 12 (bookworm)", 12.0f},
                                                      {"none", 0.0f}};
    for (const auto& [text, version] : versions) {
        EXPECT_EQ(SystemPerfomanceTest::ParseOSVersion(text), version) << text;
    }
    SystemPerfomanceTest test = SystemPerfomanceTest::Load();
    SystemRequirements strong;
    SystemRequirements bare = {1, 1, 1, 1, 0, 1.0f};
    EXPECT_TRUE(test.CheckDevicePerfomance(strong, "Linux 6.1", "Box"));
    // Only the system differs from the check above, so its version alone must cause the refusal.
    EXPECT_FALSE(test.CheckDevicePerfomance(strong, "Linux 2.6", "Box"));
    // System and model are those that passed, so the hardware alone must cause this refusal.
    EXPECT_FALSE(test.CheckDevicePerfomance(bare, "Linux 6.1", "Box"));
}

} // namespace
} // namespace Orvanne::Kestrune
