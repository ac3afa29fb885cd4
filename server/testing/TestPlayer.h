/*
 * Lets tests play against a real GameServer in the same process. TestServer owns its folder,
 * tables and clock; TestPlayer signs up as soon as it is made and passes its requests straight to
 * Handle. It keeps a reference to the TestServer, which must outlive it.
 */
#pragma once

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "server/GameServer.h"
#include "server/accounts/Secrets.h"
#include "server/testing/FakeGame.h"
#include "server/testing/OwnTables.h"

#include <gtest/gtest.h>

#include <atomic>

namespace Orvanne::Kestrune {

/// A server in a folder of its own, whose clock moves as the test says. With TEST_DATABASE=postgresql://… its tables
/// are there, each test's apart from the others'.
class TestServer
{
public:
    TestServer()
    {
        Settings.Folder = std::filesystem::temp_directory_path() / _name;
        Settings.Database = _tables.Address;
        Settings.Clock = [this] { return Now.load(); };
        Settings.AccountRules = {.PasswordCost = 16, .TrustsServices = true};
        Start();
    }
    ~TestServer()
    {
        // The server has to end before its folder goes. Its tables go later still, with _tables,
        // after this body.
        Server.reset();
        std::filesystem::remove_all(Settings.Folder);
    }
    /// Again, with what is on the disk.
    void Start()
    {
        // Without this the new server would be built while the old one still had the same folder
        // open, since the assignment drops the old one last.
        Server.reset();
        Server = std::make_unique<GameServer>(Settings);
    }

    ServerSettings Settings;
    std::atomic<int64_t> Now = DateTime(2027, 3, 1, 12).Milliseconds();
    std::unique_ptr<GameServer> Server;

private:
    static std::string DatabaseServer()
    {
        const char* address = std::getenv("TEST_DATABASE");
        return address ? address : std::string();
    }

    const std::string _name = "tennis-server-" + Secrets::NewToken().substr(0, 12);
    // Below _name, from which it is made.
    const OwnTables _tables{DatabaseServer(), _name};
};

/// How tests name it when they fail.
inline void PrintTo(ResponseStatus status, std::ostream* stream)
{
    *stream << EnumName(status);
}

class TestPlayer : public FakeGame
{
public:
    explicit TestPlayer(TestServer& server, const std::string& name = "lena")
        : FakeGame([&server](const CloudRequest& request) { return server.Server->Handle(request); },
                   [&server] { return server.Now.load(); })
    {
        SignUp(name);
    }

    std::shared_ptr<PlayerData> LogIn(const std::string& leftFixture = {}, bool isLosing = false)
    {
        JsonDictionary answer =
            Ask("GetUserData_v2", {{"Device", "test"}, {"fixture", leftFixture}, {"isLosing", isLosing}});
        EXPECT_EQ(StatusOf(answer), ResponseStatus::Ok) << Json(answer).Write();
        return PlayerData::ParseMember(answer["Data"], GameData::Instance());
    }
};

class ServerTest : public testing::Test
{
protected:
    TestWorld World;
    TestServer Server;
};

} // namespace Orvanne::Kestrune
