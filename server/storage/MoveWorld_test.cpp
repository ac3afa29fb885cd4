#include "server/storage/MoveWorld.h"

#include "server/testing/TestPlayer.h"

namespace Orvanne::Kestrune {
namespace {

/// Needs a database server: see `TestServer`.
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
