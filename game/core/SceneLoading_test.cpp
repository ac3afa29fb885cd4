/*
 * Covers four separate helpers: scene loading, the device check, the save files and timed removal.
 * Routines and components run in a TestWorld, whose Frames and Advance calls move them on between
 * the checks. The save test works on real files in a temporary folder instead.
 */
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/core/AddressableSceneLoadCommand.h"
#include "game/core/AutoDestroy.h"
#include "game/core/SaveUtils.h"
#include "game/core/SystemPerfomanceTest.h"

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
    // Stops the test when nothing was reported, as reports[0] would then not exist.
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_TRUE(reports[0].starts_with("Failed to load scene default : scenes/no/such.json: ")) << reports[0];
    // The text names both errors: NetworkError wins, though it stands second.
    EXPECT_EQ(AddressableSceneLoadCommand::Classify("InsufficientStorage after NetworkError"),
              AddressableLoadExceptions::NetworkError);

    RoutineRunner::StartRoutine(command.Start("no/such", "Moon", false, true));
    // With the fourth argument set the same missing scene counts as a download error, and the
    // command shows it before another frame has run.
    EXPECT_TRUE(command.IsLoadingFailed() && command.IsDownloadError());
}

TEST(SystemPerfomanceTest, LetsOnlyCapableDevicesPass)
{
    TestWorld world;
    // Major and minor number are kept as a float, so 1.2.3 becomes 1.2; a text without digits
    // gives 0.
    const std::pair<const char*, float> versions[] = {{"Android OS 9 / API-28", 9.0f},
                                                      {"Version 1.2.3", 1.2f},
                                                      {"Debian GNU/Linux 12 (bookworm)", 12.0f},
                                                      {"none", 0.0f}};
    for (const auto& [text, version] : versions) {
        EXPECT_EQ(SystemPerfomanceTest::ParseOSVersion(text), version) << text;
    }
    auto& test = SceneObject::Create("First").Add<SystemPerfomanceTest>();
    // Left at its defaults, each value is the greatest there is.
    SystemRequirements strong;
    SystemRequirements bare = {1, 1, 1, 1, 0, 1.0f};
    EXPECT_TRUE(test.CheckDevicePerfomance(strong, "Linux 6.1", "Box"));
    // The same strong hardware fails on an older system version alone.
    EXPECT_FALSE(test.CheckDevicePerfomance(strong, "Linux 2.6", "Box"));
    EXPECT_FALSE(test.CheckDevicePerfomance(bare, "Linux 6.1", "Box"));
    test.Destroy();
}

TEST(SaveUtils, ReplacesFilesWholeAndListsThemByTheirEnd)
{
    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "SaveUtils";
    Folders::SetData(folder);
    EXPECT_TRUE(SaveUtils::GetBytes("/Records/a.rec").empty());
    EXPECT_TRUE(SaveUtils::GetFileNames("/Records/", "rec").empty());
    // Written twice, to see the second content replace the first.
    for (uint8_t value : {1, 2}) {
        SaveUtils::SaveBytes("/Records/a.rec", std::vector<uint8_t>{value, 0, 255});
    }
    SaveUtils::SaveBytes("/Records/b.txt", {});
    EXPECT_EQ(SaveUtils::GetBytes("/Records/a.rec"), (std::vector<uint8_t>{2, 0, 255}));
    EXPECT_EQ(SaveUtils::GetFileNames("/Records/", "rec"),
              std::vector<std::string>{(folder / "Records" / "a.rec").string()});
    std::filesystem::remove_all(folder);
    Folders::SetData({});
}

TEST(AutoDestroy, GoesWhenItsTimeHasPassedButNotWhilePaused)
{
    TestWorld world;
    for (bool isInRealTime : {false, true}) {
        Ref<SceneObject> spark = SceneObject::Create("Spark");
        spark->Add<AutoDestroy>([&](AutoDestroy& effect) { effect.UseTimescaleIndependentRoutine = isInRealTime; })
            .Init(1.0f, Vector3(3, 3, 3));
        // Half of the one second brings the scale halfway from 1 to 3.
        world.Advance(0.5);
        EXPECT_NEAR(spark->Transform().LocalScale().x, 2.0f, 0.05f);
        Time::SetTimeScale(0.0f);
        // Five seconds with game time standing still end only the effect that runs in real time.
        world.Advance(5.0);
        EXPECT_EQ(spark.IsGone(), isInRealTime);
        Time::SetTimeScale(1.0f);
        // The other one still has 0.5 seconds to go.
        world.Advance(0.6);
        EXPECT_TRUE(spark.IsGone());
    }
}

} // namespace
} // namespace Orvanne::Kestrune
