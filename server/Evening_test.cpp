// The evening that `tennis --tour` draws, without a picture: every button of it is touched where a player sees it.

#include "engine/testing/TestWorld.h"
#include "game/ai/PluginAI.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/Tour.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/GameScreens.h"
#include "server/LocalConnection.h"
#include "server/testing/PassFrame.h"
#include "services/LocalStore.h"
#include "services/cloud/CloudClient.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

// The tour walks through the game as a routine while the loop below passes frames for game and
// server together. Afterwards the test looks at what the evening has left in the player's profile.
TEST(Evening, LeadsFromTheIconToAnUpgradedCard)
{
    TestWorld world;
    TestServer server;
    server.Start();
    CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(server.Settings));
    LocalizationManager::Init();
    IStoreService::SetCurrent(std::make_shared<LocalStore>()); // he looks at the season pass
    GameServices::Start();
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    SessionController::Create().LoadGame();

    bool isOpponentAnAgent = false;
    // The subscription is held in a local for the whole walk. It hears of match starts, and |=
    // keeps the true of an earlier match when a later start brings false.
    Subscription starts = Judge::MatchStarted.Add([&](const MatchStartEventArgs& args) {
        // He watches the match again afterwards: then nobody plays.
        isOpponentAnAgent |= args.TopCharacter->Object().Get<PluginAI>()->IsActing();
    });
    Tour tour;
    RoutineHandle walk = RoutineRunner::StartRoutine(tour.Run());
    // The loop ends when the walk does or when its 200,000 frames are used up, so IsOver has to
    // tell below whether the tour got to its end. The station and the open windows say where it
    // stopped.
    for (int frame = 0; frame < 200'000 && walk.IsRunning(); ++frame) {
        PassFrame(world, server);
    }
    std::string windows;
    for (const UIWindow* window : UIManager::OpenedWindows()) {
        windows += " " + window->Name();
    }
    ASSERT_TRUE(tour.IsOver()) << "it got stuck at: " << tour.Station() << ", open:" << windows;
    EXPECT_TRUE(isOpponentAnAgent);
    const PlayerData& player = *Grid::PLC()->PlayerData();
    EXPECT_FALSE(player.Name.empty());
    EXPECT_EQ(player.Statistics.LeagueMatchesPlayed, 2) << "one of them he has left";
    EXPECT_TRUE(player.Agent.PrimaryAcDataUrl.empty()) << "an agent has played for him: his own learned nothing";
    world.TakeReports();
    GameServices::Stop();
}

} // namespace
} // namespace Orvanne::Kestrune
