#include "game/cameras/CameraMotion.h"

#include "engine/runtime/SceneObject.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(CameraMotion, StaysOnTheSideOfTheNetWhereHeIsWhomItFilms)
{
    TestWorld world;
    SceneTransform& camera = SceneObject::Create("Camera").Transform();
    FollowCameraMotion shot;
    shot.FollowOffset = {-1.3f, 0.6f, 3.5f};
    float distance = shot.FollowOffset.Length();
    for (auto [target, side] : {std::pair(FollowCameraMotion::CameraFollowTargetType::BottomCharacter, -1.0f),
                                {FollowCameraMotion::CameraFollowTargetType::TopCharacter, 1.0f}}) {
        shot.FollowTarget = target;
        for (float away : {0.9f, 2.5f, 3.9f, 9.0f}) {
            Vector3 person{1.0f, 0.0f, side * away};
            shot.StartMotion(camera, {}, {.BottomCharacter = person, .TopCharacter = person});
            EXPECT_GT(camera.Position().z * side, 0.3f) << away;
            EXPECT_NEAR(Distance(camera.Position(), person), distance, 0.01f) << away;
        }
    }
}

} // namespace
} // namespace Orvanne::Kestrune
