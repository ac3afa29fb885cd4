#include "server/LocalConnection.h"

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
#include "services/cloud/CloudClient.h"

#include <gtest/gtest.h>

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
    World.Advance(120.0);
    MatchStatisticsData statistics;
    statistics.BottomPlayer.Points = 7;
    statistics.TopPlayer.Points = 2;
    statistics.Duration = 80.0f;
    auto saved = Ask(SavePlayedFixtureRequest(*player, *fixture, statistics));
    ASSERT_TRUE(saved.IsOk());
    EXPECT_GT(saved.Data.Reward.Coins, 0);
    EXPECT_EQ(saved.Data.PlayerStats.LeagueMatchesWon, 1);
    EXPECT_EQ(GetProfile()->Currency.GoldCoins, player->Currency.GoldCoins + saved.Data.Reward.Coins);
}

} // namespace
} // namespace Orvanne::Kestrune
