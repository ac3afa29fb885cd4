#include "game/scene/EnviromentController.h"

#include "engine/runtime/SceneObject.h"
#include "engine/testing/TestWorld.h"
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

    // A scene that isn't there, and one that a developer lets fail: the default arena stands in for both.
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
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
