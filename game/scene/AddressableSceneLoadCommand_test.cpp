/*
 * Checks the flags after a load that really fails and after a played one, and the single report
 * that the real one sends.
 */
#include "game/scene/AddressableSceneLoadCommand.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(AddressableSceneLoadCommand, ReportsASceneThatDoesNotLoad)
{
    TestWorld world;
    AddressableSceneLoadCommand command;
    RoutineRunner::StartRoutine(command.Start("no/such", "Moon", false, false, true));
    world.Frames(3);
    EXPECT_TRUE(command.IsLoadingFailed());
    EXPECT_FALSE(command.IsDownloadError());
    std::vector<std::string> reports = world.TakeReports();
    ASSERT_EQ(reports.size(), 1u);
    // Started as the default scene, so the report says "default" and not "Moon".
    EXPECT_TRUE(reports[0].starts_with("Failed to load scene default : scenes/no/such.json: ")) << reports[0];
    EXPECT_EQ(AddressableSceneLoadCommand::Classify("InsufficientStorage after NetworkError"),
              AddressableLoadExceptions::NetworkError);

    // No frame has to pass: a played failure returns before the first wait, with both flags set.
    RoutineRunner::StartRoutine(command.Start("no/such", "Moon", false, true));
    EXPECT_TRUE(command.IsLoadingFailed() && command.IsDownloadError());
}

} // namespace
} // namespace Orvanne::Kestrune
