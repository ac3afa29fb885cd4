/*
 * Runs the game's client against a LocalConnection whose world lies in the data folder, and lets
 * the tests go through login, play, a full disk and damaged files. The server answers on its own
 * thread while the test drives the game frame by frame, so each wait is a loop around World.Frame.
 * The later tests change the files under the server and look at the error code, the player's ID
 * and the reports to see what became of the world.
 */
#include "server/LocalConnection.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/backend/Backend.h"
#include "game/backend/LoginTask.h"
#include "game/backend/MatchRequests.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "server/storage/Database.h"
#include "services/cloud/CloudClient.h"

#include <fstream>
#include <gtest/gtest.h>
#include <sched.h>
#include <sys/mount.h>

namespace Orvanne::Kestrune {
namespace {

/// The game's own client, and the server that comes with the game.
class LocalConnectionTest : public testing::Test
{
protected:
    LocalConnectionTest()
    {
        ServerSettings settings{.Folder = Folders::Data() / "server"};
        settings.AccountRules.PasswordCost = 16;
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(settings)));
        CloudClient::Current().Connect("app://", {}, {});
        IBackend::SetCurrent(std::make_shared<Backend>());
    }
    ~LocalConnectionTest() override
    {
        IBackend::SetCurrent(nullptr);
        CloudClient::Current().Disconnect();
    }
    template <class T>
    T Wait(Task<T> task)
    {
        // Up to 5000 rounds with a millisecond of sleep each, so a task gets at least five
        // seconds. The sleep leaves time to the server's thread, and the frame lets the game's
        // side go on.
        for (int i = 0; i < 5000 && !task.IsCompleted(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            World.Frame();
        }
        return task.Result();
    }
    template <class Request>
    auto Ask(const Request& request)
    {
        return Wait(Grid::Backend().SendRequestAsync(request));
    }
    std::shared_ptr<PlayerData> GetProfile()
    {
        auto answer = Wait(Grid::Backend().SendRequestAsync<Json>(RequestMessage("GetUserData_v2")));
        return PlayerData::Parse(answer.Data, false, true, GameData::Instance());
    }

    TestWorld World;
};

TEST_F(LocalConnectionTest, AFreshGameLogsInAndSavesItsFirstMatch)
{
    auto login = LoginTask::Start({});
    while (!login->IsCompleted()) {
        World.Frame();
    }
    ASSERT_EQ(login->ErrorCode(), ErrorCode::NoError);
    std::shared_ptr<PlayerData> player = GetProfile();
    EXPECT_EQ(player->ID, CloudClient::Current().CurrentUser()->Id);

    MatchInfo match;
    match.OpponentData = player;
    std::shared_ptr<LeagueFixtures> fixture = player->CurrentLeague->GetNextFixture(player->ID);
    EXPECT_TRUE(Ask(StartFixtureRequest(match, *fixture)).IsOk());
    // The statistics below claim a match of 80 seconds, so the clock first moves on by 120 and the
    // claim fits into the time since the start.
    World.Advance(120.0);
    MatchStatisticsData statistics;
    statistics.BottomPlayer.Points = 7;
    statistics.TopPlayer.Points = 2;
    statistics.Duration = 80.0f;
    auto saved = Ask(SavePlayedFixtureRequest(*player, *fixture, statistics));
    ASSERT_TRUE(saved.IsOk());
    EXPECT_GT(saved.Data.Reward.Coins, 0);
    EXPECT_EQ(saved.Data.PlayerStats.LeagueMatchesWon, 1);
    // player was read before the match and still holds the old coins. The profile read anew must
    // have exactly those and the reward.
    EXPECT_EQ(GetProfile()->Currency.GoldCoins, player->Currency.GoldCoins + saved.Data.Reward.Coins);
}

/// The player's folder lies on a disk of its own.
class SmallDisk
{
public:
    explicit SmallDisk(const std::string& size)
    {
        std::filesystem::create_directories(Folders::Data());
        // The private remount comes before the small disk, or the new mount could spread to the
        // rest of the system. The namespace belongs to this thread and those it starts later, so
        // the disk must stand before any thread that has to see it. If one step fails, the
        // following ones are left out and IsThere stays false.
        IsThere = unshare(CLONE_NEWNS) == 0 && mount(nullptr, "/", nullptr, MS_REC | MS_PRIVATE, nullptr) == 0 &&
                  mount("small", Folders::Data().c_str(), "tmpfs", 0, ("size=" + size).c_str()) == 0;
    }
    ~SmallDisk()
    {
        if (IsThere) {
            // The fixture disconnects only after the test's body, so the server may still have
            // files open here. MNT_DETACH takes the disk away without waiting for them.
            umount2(Folders::Data().c_str(), MNT_DETACH);
        }
    }
    /// With that file.
    static void Fill(const std::string& name)
    {
        std::filesystem::create_directories((Folders::Data() / name).parent_path());
        std::ofstream file(Folders::Data() / name);
        // Each page is flushed at once, so the stream fails as soon as a page finds no room, and
        // not later out of its buffer. An empty disk of 4m takes at most 1024 such pages.
        for (std::string page(4096, 'x'); file.write(page.data(), std::ssize(page)).flush();) {
        }
    }

    bool IsThere = false;
};

TEST_F(LocalConnectionTest, OnAFullDiskThePlayerIsToldAndLosesNothing)
{
    SmallDisk disk("4m");
    if (!disk.IsThere) {
        GTEST_SKIP() << "only the administrator may have a small disk";
    }
    auto logIn = [&] {
        auto login = LoginTask::Start({});
        while (!login->IsCompleted()) {
            World.Frame();
        }
        return login->ErrorCode();
    };
    // Nothing here can be given up, so the second try in Prepare doesn't come about and the login
    // fails.
    SmallDisk::Fill("other");
    EXPECT_EQ(logIn(), ErrorCode::NoFreeSpace);
    std::filesystem::remove(Folders::Data() / "other");

    SmallDisk::Fill("cache/sounds/Stroke");
    ASSERT_EQ(logIn(), ErrorCode::NoError) << "what can be made again makes room";
    int coins = GetProfile()->Currency.GoldCoins;

    FileLock noCopy(Folders::Data() / "server/world.db.copy"); // one that is broken off would make room again
    SmallDisk::Fill("other");
    auto gift = [&] {
        auto asking = Grid::Backend().SendRequest("CollectDailyReward", RequestStrategy::Silent);
        while (!asking->IsCompleted()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            World.Frame();
        }
        return asking->ErrorCode();
    };
    EXPECT_EQ(gift(), ErrorCode::NoFreeSpace);
    std::filesystem::remove(Folders::Data() / "other");
    EXPECT_EQ(gift(), ErrorCode::NoError);
    // Only that nothing was lost is checked, not what the gift was.
    EXPECT_GE(GetProfile()->Currency.GoldCoins, coins);
    World.TakeReports();
}

TEST_F(LocalConnectionTest, AWorldThatTheDiskHasDamagedComesBackFromItsCopy)
{
    std::filesystem::path file = Folders::Data() / "server/world.db";
    // Starts a new server on the same folder, after the old one has let go of it. The ID that
    // comes back tells the worlds apart: the same one means that the world was restored, another
    // that a new one was made.
    auto begin = [&] {
        CloudClient::Current().Disconnect();
        ServerSettings settings{.Folder = Folders::Data() / "server"};
        settings.AccountRules.PasswordCost = 16;
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(settings)));
        CloudClient::Current().Connect("app://", {}, {});
        auto login = LoginTask::Start({});
        while (!login->IsCompleted()) {
            World.Frame();
        }
        EXPECT_EQ(login->ErrorCode(), ErrorCode::NoError);
        return GetProfile()->ID;
    };
    std::string id = begin();
    // The copy appears while the server runs, so this waits for it, ten seconds or a little more
    // at most.
    for (int i = 0; i < 1000 && !std::filesystem::exists(file.string() + ".copy"); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10)); // on his first evening
    }
    CloudClient::Current().Disconnect();
    std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
    EXPECT_EQ(begin(), id);
    // Prepare gathers the damage in one text and logs it once, so one report is expected for each
    // damaged start.
    EXPECT_EQ(World.TakeReports().size(), 1u);
    EXPECT_EQ(Database(file.string()).Find<std::string>("SELECT type FROM messages ORDER BY id DESC LIMIT 1"), "Text")
        << "he is told";
    CloudClient::Current().Disconnect();

    // In the midst of what he has.
    std::string world = *Files::ReadText(file);
    size_t place = world.rfind("\"Inventory\"");
    ASSERT_NE(place, world.npos);
    // 40 bytes give way to 40 others, so the file keeps its length and all that follows stays in
    // its place. Only the content is wrong, which is harder to notice than a file cut short.
    Files::WriteText(file, world.replace(place, 40, 40, '#'));
    EXPECT_EQ(begin(), id);
    EXPECT_EQ(World.TakeReports().size(), 1u);
    CloudClient::Current().Disconnect();

    // After a crash of the machine it is empty, or gone.
    for (bool isGone : {false, true}) {
        if (isGone) {
            std::filesystem::remove(file);
        } else {
            std::filesystem::resize_file(file, 0);
        }
        EXPECT_EQ(begin(), id);
        EXPECT_EQ(World.TakeReports().size(), 1u);
        CloudClient::Current().Disconnect();
    }

    // Without a copy, or with one that is damaged too, the game begins anew.
    for (bool hasCopy : {false, true}) {
        std::filesystem::remove(file.string() + ".copy");
        for (const char* ending : {"", ".copy"}) {
            // The world itself is spoiled in both rounds, the copy only in the second. In the
            // first round there is no copy at all.
            if (hasCopy || !*ending) {
                Files::WriteText(file.string() + ending, "no tables at all, but longer than what stands before them");
            }
        }
        std::string next = begin();
        EXPECT_NE(next, id);
        // The second round has to differ from the world that the first one made, not from the one
        // at the start.
        id = next;
        World.TakeReports();
        CloudClient::Current().Disconnect();
    }
}

} // namespace
} // namespace Orvanne::Kestrune
