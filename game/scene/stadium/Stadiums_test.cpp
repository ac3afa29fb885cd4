#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/scene/stadium/RingPath.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Stadiums, EveryArenaHasAScene)
{
    TestWorld world;
    for (const auto& arena : GameData::Instance().Arenas) {
        EXPECT_NE(SceneDocument::Create("scenes/" + arena->Scene + ".json").Name(), "") << arena->Name;
    }
}

TEST(Stadiums, EveryArenaHasAClub)
{
    TestWorld world;
    for (const auto& arena : GameData::Instance().Arenas) {
        std::string name = arena->Scene.substr(arena->Scene.find('/') + 1);
        EXPECT_NE(SceneDocument::Create("scenes/clubs/" + name + ".json").Name(), "") << arena->Name;
    }
}

TEST(RingPath, ClosesAndKeepsItsDistances)
{
    RingPath path(10.0f, 20.0f, 4.0f);
    float walked = 0.0f;
    for (float along = 0.0f; along < path.Length(); along += 0.05f) {
        walked += Distance(path.At(along).position, path.At(along + 0.05f).position);
        RingPath::Point inner = path.At(along);
        RingPath::Point outer = path.At(along, 3.0f);
        ASSERT_NEAR(Distance(outer.position, inner.position), 3.0f, 1e-3f);
        ASSERT_NEAR(std::max(std::fabs(inner.position.x) - 10.0f, std::fabs(inner.position.z) - 20.0f), 0.0f, 1.2f);
    }
    EXPECT_NEAR(walked, path.Length(), 0.2f);
    EXPECT_LT(Distance(path.At(0.0f).position, path.At(path.Length()).position), 1e-3f);
    for (auto [start, end] : path.Sides()) {
        EXPECT_LT(Distance(path.At(start).outward, path.At(end).outward), 1e-3f) << "a side is straight";
    }
}

} // namespace
} // namespace Orvanne::Kestrune
