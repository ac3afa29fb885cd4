/*
 * Runs argument texts through GetCustomArguments and checks the result, the number of warnings and
 * that the password appears in none of them.
 */
#include "game/core/CommandLineReader.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(CommandLineReader, TakesWhatIsWellFormedAndShowsNoPassword)
{
    using Found = std::map<std::string, std::string>;
    // Argument, expected entries, expected warnings. The second has two entries with an extra
    // equals sign, the third an empty one after its last separator. In the fourth the repeated
    // Login stops the parsing before Mode.
    const std::tuple<const char*, Found, size_t> cases[] = {
        {"-CustomArgs:Label=a;Mode=b", {{"Label", "a"}, {"Mode", "b"}}, 0},
        {"-CustomArgs:Label=;Mode=b=c;Pass=secret=1;Login=eva", {{"Label", ""}, {"Login", "eva"}}, 2},
        {"-CustomArgs:Label=a;", {{"Label", "a"}}, 1},
        {"-CustomArgs:Pass=secret;Login=eva;Login=tom;Mode=b", {{"Pass", "secret"}, {"Login", "eva"}}, 1},
        {"-window", {}, 1},
    };
    for (const auto& [argument, found, warnings] : cases) {
        TestWorld world;
        EXPECT_EQ(CommandLineReader::GetCustomArguments({"/bin/tennis", argument}), found) << argument;
        std::vector<std::string> reports = world.TakeReports();
        EXPECT_EQ(reports.size(), warnings) << argument;
        for (const std::string& report : reports) {
            EXPECT_EQ(report.find("secret"), std::string::npos) << report;
        }
    }
}

} // namespace
} // namespace Orvanne::Kestrune
