/*
 * Checks where camera motions put the camera and the people they film, by starting motions
 * directly on a camera made for the test. The first two tests pass positions in by hand and
 * compare the camera's place and direction with sums that can be done on paper. The last one runs
 * a whole test match, because it looks at the bones that are drawn.
 */
#include "game/cameras/CameraMotion.h"

#include "engine/animation/Animator.h"
#include "engine/data/Json.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "game/match/characters/Character.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

// The offset alone would cross the net for people close to it: for the bottom character at z -0.9,
// adding 3.5 gives 2.6. The camera must stay on his side and still keep the full length of the
// offset, about 3.78, so merely cutting z off would fail.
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
            // Multiplying by `side` makes one comparison serve both halves of the court.
            EXPECT_GT(camera.Position().z * side, 0.3f) << away;
            EXPECT_NEAR(Distance(camera.Position(), person), distance, 0.01f) << away;
        }
    }
}

TEST(CameraMotion, GoesWhereItsDocumentSays)
{
    TestWorld world;
    SceneTransform& camera = SceneObject::Create("Camera").Transform();
    // Puts the camera back to the same place before each run, so that the cases don't depend on
    // each other. One update of a full second completes the motion, whose duration was set to one
    // second.
    auto end = [&](std::string_view document) {
        auto shot = FromJson<MoveToPositionCameraMotion>(Json::Parse(document));
        shot.SetDuration(1.0f);
        camera.SetPosition({0.0f, 9.0f, -20.0f});
        shot.StartMotion(
            camera, {.HitReturnPosition = {2.0f, 1.0f, -9.0f}, .AfterMatchCameraRotation = {10.0f, 0.0f, 0.0f}}, {});
        shot.UpdateMotion(camera, {.BottomCharacter = {0.0f, 0.0f, -12.0f}, .TopCharacter = {0.0f, 0.0f, 12.0f}}, 1.0f);
        EXPECT_TRUE(shot.IsMotionEnd());
        return camera.Position();
    };
    // The point of the next hit plus the offset: height 1 + 2 = 3.
    EXPECT_EQ(end(R"({"to": "NextHit", "offset": [0, 2, 0], "facing": "AfterMatchCamera"})"),
              Vector3(2.0f, 3.0f, -9.0f));
    EXPECT_NEAR(camera.Rotation().EulerAngles().x, 10.0f, 0.01f);
    // Here the offset counts from where the camera stood at the start: height 9 - 1 = 8.
    EXPECT_EQ(end(R"({"to": "StartOffset", "offset": [0, -1, 0], "facing": "BottomPlayer"})"),
              Vector3(0.0f, 8.0f, -20.0f));
    // A product above 0.999 means less than 2.6 degrees away from a point two metres above the
    // bottom character.
    EXPECT_GT(Dot(camera.Forward(), (Vector3{0.0f, 2.0f, -12.0f} - camera.Position()).Normalized()), 0.999f);

    FollowCameraMotion follow;
    follow.FollowTarget = FollowCameraMotion::CameraFollowTargetType::BottomCharacter;
    follow.FollowOffset = {0.0f, 3.0f, -5.0f};
    follow.ZStopLine = -10.0f;
    follow.StartMotion(camera, {}, {.BottomCharacter = {0.0f, 0.0f, -4.0f}});
    // He runs back at 5 metres a second for about 3.2 seconds. With the offset of -5 the camera
    // starts near z -9 and would end near -25 if the line didn't hold it.
    for (float z = -4.0f; z > -20.0f; z -= 0.1f) {
        follow.UpdateMotion(camera, {.BottomCharacter = {0.0f, 0.0f, z}}, 0.02f);
    }
    EXPECT_NEAR(camera.Position().z, -10.0f, 0.2f) << "no farther than that line";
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
    // Laid out by hand, so that the bones must already show the staging that `StartMotion` did.
    Loop::Layout_E.Invoke(); // no step has passed
    for (Animator* animator : animators) {
        // The marks are one metre from the net; the second metre leaves room for the pose.
        EXPECT_LT(std::fabs(animator->DrawnBones()[static_cast<size_t>(HumanBone::Hips)].position.z), 2.0f);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
