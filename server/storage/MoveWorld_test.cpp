#include "server/storage/MoveWorld.h"

#include "server/testing/TestPlayer.h"

#include <fstream>

namespace Orvanne::Kestrune {
namespace {

class MoveWorldTest : public ServerTest
{
protected:
    MoveWorldTest()
    {
        std::string shared = std::exchange(Server.Settings.Database, "");
        Server.Start();
        Target = shared;
    }

    std::string Target;
};

/// A service that is started as before the move must not open an empty world to everybody.
TEST_F(MoveWorldTest, NobodyBeginsAnewWhereItWas)
{
    std::filesystem::path file = Server.Settings.Folder / "world.db";
    Server.Server.reset();
    std::filesystem::rename(file, file.string() + ".moved");
    EXPECT_THROW(Server.Start(), std::runtime_error);
    EXPECT_FALSE(std::filesystem::exists(file));

    // The same when the tables are lost: the first cleaning would take all files for forgotten ones.
    std::filesystem::remove(file.string() + ".moved");
    Server.Start();
    EXPECT_NO_THROW(Server.Server->ExpectOwners()) << "a new world";
    std::ofstream(Server.Settings.Folder / "files" / "recording") << "?";
    EXPECT_THROW(Server.Server->ExpectOwners(), std::runtime_error);
    TestPlayer lena(Server);
    lena.LogIn();
    EXPECT_NO_THROW(Server.Server->ExpectOwners());
}

/// Needs a database server: see `TestServer`.
TEST_F(MoveWorldTest, BringsEverythingOrNothing)
{
    if (Target.empty()) {
        GTEST_SKIP() << "There is no database server";
    }
    std::filesystem::path file = Server.Settings.Folder / "world.db";
    TestPlayer lena(Server);
    lena.LogIn();
    lena.Ask("SetPlayerName", {{"Name", "Lena Łób"}});
    lena.Ask("CollectDailyReward");
    for (int i = 0; i < 250; ++i) {
        lena.Ask("SaveLogEntry", {{"Type", "x"}, {"Message", "?"}});
    }
    Json before = lena.Ask("GetUserData_v2")["Data"];
    EXPECT_THROW(MoveWorld(file, Target), std::runtime_error) << "the server still uses it";

    Server.Server.reset();
    auto countAnswers = [](const std::string& address) {
        return *Database(address).Find<int>("SELECT COUNT(*) FROM answers");
    };
    int answers = countAnswers(file);
    EXPECT_GT(answers, 200);
    MoveWorld(file, Target);
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_EQ(countAnswers(Target), answers);
    Server.Settings.Database = Target;
    Server.Start();
    EXPECT_EQ(lena.Ask("GetUserData_v2")["Data"], before);

    // Nobody's world is written over.
    std::filesystem::rename(file.string() + ".moved", file);
    EXPECT_THROW(MoveWorld(file, Target), std::invalid_argument);
    EXPECT_TRUE(std::filesystem::exists(file));
}

} // namespace
} // namespace Orvanne::Kestrune
