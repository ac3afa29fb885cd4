#include "game/cameras/CameraMotion.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "game/match/characters/Character.h"
#include "game/match/testing/TestMatch.h"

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

TEST(CameraMotion, ShowsPeopleOnTheirMarksFromTheFirstPicture)
{
    TestMatch match;
    FollowCameraMotion shot;
    shot.Staged = {.BottomPosition = {0.0f, 0.0f, -1.0f},
                   .BottomAnimation = MovementState::Congratulations_1,
                   .TopPosition = {0.0f, 0.0f, 1.0f},
                   .TopAnimation = MovementState::Congratulations_1};
    auto animators = {&match.Player().AnimatedMovementSystem().Animator(),
                      &match.Opponent().AnimatedMovementSystem().Animator()};
    for (Animator* animator : animators) {
        animator->SetPosed(true);
    }
    match.Steps(2);
    shot.StartMotion(SceneObject::Create("Camera").Transform(), {}, {});
    Loop::Layout_E.Invoke(); // no step has passed
    for (Animator* animator : animators) {
        EXPECT_LT(std::fabs(animator->DrawnBones()[static_cast<size_t>(HumanBone::Hips)].position.z), 2.0f);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
