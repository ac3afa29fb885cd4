#include "game/scene/EnviromentController.h"

#include "engine/runtime/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "game/backend/IConnectionScreens.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(EnviromentController, AlwaysEndsWithAPlaceThatStands)
{
    TestWorld world;
    SceneObject& keeper = SceneObject::Create("Environment");
    keeper.KeepAcrossScenes();
    auto& environment = keeper.Add<EnviromentController>();
    std::vector<int> loaded;
    Subscription told = EnviromentController::ClubLoadedEvent.Add(
        [&](const ClubLoadedEventArgs& args) { loaded.push_back(args.Club); });
    auto missing = std::make_shared<LocationInfo>();
    missing->Type = 77;
    missing->Scene = "stadiums/Nowhere";
    std::shared_ptr<const LocationInfo> arena = GameData::Instance().GetLocation(3);

    struct Screens final : IConnectionScreens
    {
        Task<bool> AskToRetry(ErrorCode code, std::string, bool) override
        {
            EXPECT_EQ(code, ErrorCode::NoFreeSpace);
            return CompletedTask<bool>(Asked++ == 0);
        }
        int Asked = 0;
    };
    auto player = std::make_shared<Screens>();
    IConnectionScreens::SetCurrent(player);

    // A scene that isn't there, and one for which the device has no room: the default arena stands in for the first;
    // the player makes room for the other.
    for (const auto& place : {std::shared_ptr<const LocationInfo>(missing), arena}) {
        environment.IsFailLoadSimulation = place == arena;
        environment.StartRoutine(environment.LoadClubSceneCoroutine(place));
        EXPECT_TRUE(EnviromentController::IsLevelCurrentlyLoading());
        // Dropped: one is on its way.
        environment.StartRoutine(environment.LoadClubSceneCoroutine(GameData::Instance().GetLocation(5)));
        world.Frames(5);
        EXPECT_EQ(environment.CurrentClubType(), place->Type);
        EXPECT_FALSE(EnviromentController::IsLevelCurrentlyLoading());
        EXPECT_FALSE(environment.IsFailLoadSimulation);
        EXPECT_GT(SceneObject::Roots().size(), 1u) << "nothing was loaded";
    }
    EXPECT_EQ(loaded, (std::vector{77, 3}));
    EXPECT_EQ(player->Asked, 1);

    // He can't, and even the default arena fails: the next one is free to load.
    environment.IsFailLoadSimulation = environment.IsFailLoadDefaultSimulation = true;
    environment.StartRoutine(environment.LoadClubSceneCoroutine(arena));
    world.Frames(5);
    EXPECT_EQ(loaded.size(), 2u);
    EXPECT_FALSE(EnviromentController::IsLevelCurrentlyLoading());
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
