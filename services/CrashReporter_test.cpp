/*
 * Crashes a child process on purpose and reads what it left on disk, the only thing that comes
 * back from it.
 */
#include "services/CrashReporter.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <csignal>

namespace Orvanne::Kestrune {
namespace {

TEST(CrashReporter, LeavesAReportForTheNextStart)
{
    TestWorld world;
    EXPECT_EQ(CrashReporter::TakeLastCrash(), std::nullopt);
    auto crash = [] {
        CrashReporter reporter;
        reporter.SetCustomKey("Build", "b1");
        reporter.Log("a match began");
        reporter.SetEnabled(true);
        std::raise(SIGSEGV);
    };
    EXPECT_EXIT(crash(), testing::KilledBySignal(SIGSEGV), "");
    std::string report = CrashReporter::TakeLastCrash().value_or("");
    EXPECT_EQ(report.find("Bad memory access\nBuild: b1\na match began\n"), 0u) << report;
    // The three expected lines are 42 characters long, so only the call stack can bring the report
    // above 100.
    EXPECT_GT(report.size(), 100u) << "the calls are missing: " << report;
    // Reading has removed the file, so a crash is told once.
    EXPECT_EQ(CrashReporter::TakeLastCrash(), std::nullopt);
}

} // namespace
} // namespace Orvanne::Kestrune
