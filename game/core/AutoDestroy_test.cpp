/*
 * Runs the same one-second effect in scaled and in real time, through a pause.
 */
#include "engine/testing/TestWorld.h"
#include "game/core/AutoDestroy.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(AutoDestroy, GoesWhenItsTimeHasPassedButNotWhilePaused)
{
    TestWorld world;
    for (bool isInRealTime : {false, true}) {
        Ref<SceneObject> spark = SceneObject::Create("Spark");
        spark->Add<AutoDestroy>([&](AutoDestroy& effect) { effect.UseTimescaleIndependentRoutine = isInRealTime; })
            .Init(1.0f, Vector3(3, 3, 3));
        world.Advance(0.5);
        // Halfway from scale 1 to 3.
        EXPECT_NEAR(spark->Transform().LocalScale().x, 2.0f, 0.05f);
        Time::SetTimeScale(0.0f);
        world.Advance(5.0);
        // Five real seconds pass while scaled time stands still, so only the real-time one goes.
        EXPECT_EQ(spark.IsGone(), isInRealTime);
        Time::SetTimeScale(1.0f);
        // Scaled time reaches 0.5 + 0.6 = 1.1 seconds.
        world.Advance(0.6);
        EXPECT_TRUE(spark.IsGone());
    }
}

} // namespace
} // namespace Orvanne::Kestrune
