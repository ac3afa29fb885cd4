/*
 * Drives the bug reporter through the grid's interface and counts what reaches its telemetry
 * event. The fixture installs a fresh reporter, and the tests move the world's clock to see what
 * time and repetition hold back: the first with automatic reports, the second with written ones.
 */
#include "game/session/BugReporter.h"

#include "engine/testing/TestWorld.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"

#include <gtest/gtest.h>

#include <thread>

namespace Orvanne::Kestrune {
namespace {

struct BugReports : testing::Test
{
    TestWorld world;
    std::vector<std::string> filed;
    Subscription telemetry =
        BugReporter::Filed_E.Add([this](const BugReporter::Report& report) { filed.push_back(report.Text); });
    IBugReportService& reporter = []() -> IBugReportService& {
        Grid::SetBugReporter(std::make_shared<BugReporter>([] {}));
        return Grid::BugReporter();
    }();
};

TEST_F(BugReports, AutomaticOnesAreFiledOnceInARun)
{
    reporter.SendAutoReport("no net at 0x7f12 today");
    world.Advance(120.0);
    reporter.SendAutoReport("no net at 0x7f12 today");
    ASSERT_EQ(filed.size(), 1u);
    // The address is cut from the subject, which leaves two spaces between "at" and "today"; the
    // description keeps it.
    std::string subject = "Subject:" + std::string(BuildVersion::ID()) + " no net at  today  ";
    EXPECT_NE(filed[0].find(subject + "Description:no net at 0x7f12 today  "), std::string::npos) << filed[0];
    std::thread([&] { reporter.SendAutoReport("from a worker"); }).join();
    reporter.SendAutoReport("later", "later", 0.5f);
    EXPECT_EQ(filed.size(), 1u);
    Grid::SetBugReporter(nullptr); // another one takes over before the worker is heard
    world.Advance(1.0);
    EXPECT_EQ(filed.size(), 2u);
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"later"});
}

TEST_F(BugReports, WrittenOnesWaitAMinuteBeforeTheyComeAgain)
{
    // The subjects differ only after the line break, yet the second is refused, so the first line
    // decides. Exactly 60 seconds is still too soon; 60.5 is enough, so the refused attempt didn't
    // start the wait anew.
    const std::tuple<double, const char*, bool> cases[] = {// seconds after the one before, subject, filed
                                                           {0.0, "stuck\nfirst", true},
                                                           {60.0, "stuck\nsecond", false},
                                                           {0.5, "stuck\nthird", true},
                                                           {0.0, "other", true}};
    for (const auto& [seconds, subject, isFiled] : cases) {
        world.Frame(seconds);
        filed.clear();
        reporter.SendReport(subject, subject, BugCategory::Bugs);
        EXPECT_EQ(filed.size(), isFiled) << subject;
    }
    world.Frame(61.0);
    // The earlier "other" now lies ahead of the clock, and that must not hold the new one back.
    Time::UseManualClock(0); // the player sets his clock back
    filed.clear();
    reporter.SendReport("other", "other", BugCategory::Bugs);
    EXPECT_EQ(filed.size(), 1u);
}

} // namespace
} // namespace Orvanne::Kestrune
