/*
 * Tests assertions, bug reports and the agent load counter together, since each of them shows its
 * effect in the reports that TestWorld collects. TakeReports is compared with exact lists, so an
 * unexpected report fails a test as well.
 */
#include "game/core/AutobugAssertation.h"

#include "engine/testing/TestWorld.h"
#include "game/core/DebugUtility.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/UserPreferences.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(AutobugAssertation, AFailedOneIsReportedAndThrows)
{
    TestWorld world;
    SceneObject& court = SceneObject::Create("Court");
    Ref<SceneObject> ref = court;
    AutobugAssertation::IsNotNull(ref, "court expected");
    court.Destroy();
    try {
        // The same reference passed above; destroying the object has made it count as null.
        AutobugAssertation::IsNotNull(ref, "court expected");
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_STREQ(error.what(), "Assertation failed. court expected");
    }
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"court expected"});
}

TEST(BugReportService, MakesReportsOfConditionsCodesAndErrors)
{
    TestWorld world;
    IBugReportService& reporter = Grid::BugReporter();
    // Here a true condition is the one that reports, the reverse of IsTrue.
    reporter.AutobugAssertion(false, "all is well");
    reporter.AutobugAssertion(true, "no net");
    // Code 10001 leaves no report, while code 2 does.
    reporter.SendAutoReport(static_cast<ErrorCode>(10001), "chosen by hand");
    reporter.SendAutoReport(static_cast<ErrorCode>(2), "no connection");
    reporter.SendExceptionAutoReport("Load", std::make_exception_ptr(std::out_of_range("no such court")), "Clay");
    EXPECT_EQ(world.TakeReports(),
              (std::vector<std::string>{"no net", "no connection", "Load failed with 'std::out_of_range' exception"}));
}

TEST(DebugUtility, ReportsTheFirstTwoLoadsThatNeverEnded)
{
    TestWorld world;
    // The counter lives in the preferences, so it is cleared before and after.
    UserPreferences::Clear();
    // The counter stands at 0, 1, 2 and 3 before these starts; only 1 and 2 report.
    for (size_t reports : {0, 1, 1, 0}) {
        DebugUtility::StartAgentDiagnostics("eva");
        EXPECT_EQ(world.TakeReports().size(), reports);
    }
    DebugUtility::EndAgentDiagnostics("eva");
    DebugUtility::StartAgentDiagnostics("eva");
    EXPECT_TRUE(world.TakeReports().empty());
    UserPreferences::Clear();
}

} // namespace
} // namespace Orvanne::Kestrune
