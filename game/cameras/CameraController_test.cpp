/*
 * Checks how the match cameras behave in a running scene: what stays in the picture, when they
 * hold still, how they glide, and which settings or destinations they keep. The tests share a
 * fixture that holds a test match and the controller found in the loaded camera scene. They place
 * players or give the controller a move, let game time pass through the match's world, and then
 * read the main camera's transform or project points into its viewport. The last test runs in a
 * world of its own and plays a practice match up to the player's first hit.
 */
#include "game/cameras/CameraController.h"

#include "engine/data/EnumNames.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "game/cameras/CameraPointController.h"
#include "game/cameras/CameraWalls.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/IMatchPresentation.h"
#include "game/match/rules/testing/JudgeTestMatch.h"
#include "game/session/PracticeMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct MatchCameras : testing::Test
{
    JudgeTestMatch match;
    CameraController* controller = nullptr;

    // The match member is built before this body runs. The scene has to be created before the
    // search, because the controller is one of its objects.
    MatchCameras()
    {
        SceneDocument::Create("scenes/Cameras.json");
        controller = SceneObject::FindFirst<CameraController>();
    }
    // Character 0 is the one at the bottom and character 1 the one at the top. Only the root
    // transforms are set, so the camera reacts no earlier than in the frames that follow.
    void Place(Vector3 bottom, Vector3 top)
    {
        match.Characters[0]->RootTransform().SetPosition(bottom);
        match.Characters[1]->RootTransform().SetPosition(top);
    }
};

TEST_F(MatchCameras, KeepBothPlayersAndTheFarCourtInView)
{
    const std::pair<int, int> screens[] = {{540, 960}, {1080, 2340}, {1920, 1080}, {2340, 1080}, {1024, 768}};
    // The pairs stretch the view in different ways: both players far back, both also far aside,
    // the rival close to the net at z = 3, and the player close to it at z = -2.
    const std::pair<Vector3, Vector3> places[] = {
        {{0.0f, 0.0f, -12.5f}, {0.0f, 0.0f, 12.5f}},
        {{-6.0f, 0.0f, -13.0f}, {5.0f, 0.0f, 13.0f}},
        {{4.5f, 0.0f, -15.0f}, {-4.0f, 0.0f, 3.0f}},
        {{0.0f, 0.0f, -2.0f}, {5.5f, 0.0f, 14.0f}},
    };
    for (auto [width, height] : screens) {
        Screen::SetSize(width, height);
        match.Start(MatchTypes::Friendly);
        controller->SetMatchCamera(MatchTypes::Friendly);
        for (auto [bottom, top] : places) {
            Place(bottom, top);
            // 150 frames of a thirtieth of a second are five seconds, in which the camera settles
            // before anything is measured.
            match.World.Frames(150, 1.0 / 30.0);
            // The players are checked one unit above their feet, and the far court by two points
            // on the ground at its left and right.
            for (Vector3 point : {bottom + Vector3::Up(), top + Vector3::Up(), Vector3{-4.1f, 0.0f, 11.9f},
                                  Vector3{4.1f, 0.0f, 11.9f}}) {
                Vector3 seen = Camera::Main()->WorldToViewportPoint(point);
                // A point behind the camera can still project to x and y between 0 and 1, so z has
                // to be positive too.
                EXPECT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1)
                    << width << "x" << height << ", player at " << bottom.x << "," << bottom.z << ": " << point.x << ","
                    << point.z << " is seen at " << seen.x << "," << seen.y;
            }
        }
        // The match is ended and given two frames before the next screen size starts another one
        // with the same objects.
        match.Referee.InterruptAndEndMatch(false, false);
        match.World.Frames(2);
    }
    match.World.TakeReports();
}

TEST_F(MatchCameras, StandStillAsSoonAsAServeBegins)
{
    Screen::SetSize(540, 960);
    match.Start(MatchTypes::Friendly);
    controller->SetMatchCamera(MatchTypes::Friendly);
    Place({-4.0f, 0.0f, -12.0f}, {4.0f, 0.0f, 12.0f});
    match.World.Frames(300);
    // Both players change sides at once, after the camera has settled on their old places. No
    // frame runs before the serve is announced, so the camera has good reason to travel just when
    // it should stand.
    Place({4.0f, 0.0f, -12.0f}, {-4.0f, 0.0f, 12.0f});
    Judge::NewServeStarted.Invoke({});
    match.World.Frame();
    Vector3 start = Camera::Main()->Transform().Position();
    match.World.Frames(20);
    // The first frame after the serve may still move the camera. What counts is the drift over the
    // next 20 frames, which has to stay under 0.3.
    EXPECT_LT(Distance(start, Camera::Main()->Transform().Position()), 0.3f);
    match.World.TakeReports();
}

TEST_F(MatchCameras, ShowThePlayerAlsoWhenTheyAreChosenWhileTheMatchWaits)
{
    using enum CameraTypes;
    const Vector3 place{-5.0f, 0.0f, -14.7f};
    for (auto [type, width, height] :
         {std::tuple(MaxZoomActionCameraLandscape, 1920, 1080), std::tuple(ShortCourtCamera, 1920, 1080),
          std::tuple(CentreCourtCamera, 1920, 1080), std::tuple(ActionCamera, 1920, 1080),
          std::tuple(MaxZoomActionCamera, 540, 960), std::tuple(PortraitActionCamera, 540, 960)}) {
        Screen::SetSize(width, height);
        match.Start(MatchTypes::Friendly);
        Place(place, {2.0f, 0.0f, 12.5f});
        match.World.Frames(3);
        // With the time scale at zero, a glide that counts game time would never arrive. The
        // chosen camera therefore has to show the player without one.
        Time::SetTimeScale(0.0f);
        controller->SetCamera(type, CameraUsingType::None);
        match.World.Frames(3);
        // Feet and a point 1.7 above them, so the whole figure has to fit and not just its middle.
        for (Vector3 part : {place, place + Vector3{0.0f, 1.7f, 0.0f}}) {
            Vector3 seen = Camera::Main()->WorldToViewportPoint(part);
            EXPECT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1)
                << EnumName(type) << ": " << seen.x << "," << seen.y;
        }
        // The time scale is global. Left at zero, it would also stop the next camera's match.
        Time::SetTimeScale(1.0f);
        match.Referee.InterruptAndEndMatch(false, false);
        match.World.Frames(2);
    }
    match.World.TakeReports();
}

TEST_F(MatchCameras, MoveSmoothlyAndShortWaysEndSooner)
{
    SceneTransform& camera = Camera::Main()->Transform();
    camera.SetPosition({0.0f, 3.0f, 0.0f});
    controller->SetCameraParams({.Position = {0.6f, 3.0f, 0.0f}, .Duration = 1.2f});
    match.World.Advance(0.2);
    // A sixth of the 1.2 seconds has passed, and an even glide would be at 0.1 of the 0.6. Being
    // past 0.5 shows that the way is so short that the move takes less than its given duration.
    EXPECT_GT(camera.Position().x, 0.5f);
    EXPECT_LT(camera.Position().x, 0.6f);
    match.World.Advance(0.25);
    // After 0.45 seconds in all the camera has arrived, long before 1.2.
    EXPECT_NEAR(camera.Position().x, 0.6f, 1e-4f);
}

TEST_F(MatchCameras, StayWhereAShotHasLeftThem)
{
    // Stands in for the presentation and says that a close-up is running until the test clears the
    // flag.
    struct Filming final : IMatchPresentation
    {
        bool IsCameraCloseUpInProgress() const override { return isInProgress; }
        bool isInProgress = true;
    };
    auto filming = std::make_shared<Filming>();
    IMatchPresentation::SetCurrent(filming);
    SceneTransform& camera = Camera::Main()->Transform();
    // The move gets 30 seconds, so it would still be under way at the end of the test if the
    // close-up had not put an end to it.
    controller->SetCameraParams({.Position = {0.0f, 3.0f, 9.0f}, .Duration = 30.0f}); // as after the last point
    match.World.Frame();
    // Set by hand, as a shot would do it. The camera has to be found here half a second after the
    // close-up is over.
    camera.SetPosition({-3.6f, 1.5f, -2.6f});
    filming->isInProgress = false;
    match.World.Advance(0.5);
    EXPECT_LT(Distance(camera.Position(), {-3.6f, 1.5f, -2.6f}), 1e-4f);
}

TEST_F(MatchCameras, AMoveEndsTheScriptedFlight)
{
    SceneTransform& camera = Camera::Main()->Transform();
    controller->ScenarioModeOn();
    match.World.Advance(0.5);
    EXPECT_GT(camera.Position().Length(), 10.0f);
    // Zero seconds make it a jump to a point 3 from the origin. If the flight went on, the camera
    // would be taken away from there in the next half second.
    controller->SetCameraParams({.Position = {0.0f, 3.0f, 0.0f}, .Duration = 0.0f});
    match.World.Advance(0.5);
    EXPECT_NEAR(camera.Position().Length(), 3.0f, 1e-4f);
}

TEST_F(MatchCameras, TheTopSettingsCount)
{
    auto a = std::make_shared<CameraSettings>();
    auto b = std::make_shared<CameraSettings>();
    controller->SetCameraSettings(a);
    controller->SetCameraSettings(b);
    // The same settings lie twice in the pile, as a, b, a. Removing a has to take the upper one
    // and uncover b, and removing b then has to uncover the lower a.
    controller->SetCameraSettings(a);
    controller->RemoveCameraSettigs(a);
    EXPECT_EQ(controller->GetCurrentCameraSettings(), b);
    controller->RemoveCameraSettigs(b);
    EXPECT_EQ(controller->GetCurrentCameraSettings(), a);
}

TEST_F(MatchCameras, DrawNoWallThatStandsBetweenThemAndTheCourt)
{
    const CameraWalls& walls = *SceneObject::FindFirst<CameraWalls>();
    EXPECT_FLOAT_EQ(walls.CalcNearPlaneDistance({{0.0f, 5.0f, -10.0f}, Vector3::Forward()}), 0.5f);
    // From far behind the court the near plane moves out to 5, past what stands between. From z =
    // -10 it stays at 0.5.
    EXPECT_NEAR(walls.CalcNearPlaneDistance({{0.0f, 0.0f, -29.0f}, Vector3::Forward()}), 5.0f, 0.01f);
}

TEST(Cameras, ForgetWhereThePlayerWasSentOnceHeHasHit)
{
    TestWorld world;
    PracticeMatch::Enter("Summer");
    PracticeMatch::Play(11, {});
    // Kept as a reference, so the checks below see the controller's present value and not the one
    // from before the serve.
    const auto& sentTo = SceneObject::FindFirst<CameraController>()->MovementPosition();
    bool hasHit = false;
    // Hits from the rival's side do not count, and once set the flag stays set. The subscription
    // has to live as long as the loop that waits for it.
    Subscription hits =
        CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& hit) { hasHit |= IsBottom(hit.ShotFromSide); });
    // He serves by himself when nobody touches the screen.
    while (!hasHit) {
        if (Grid::JDG()->IsServing()) {
            // Sent again in each frame of the serve, so a destination is surely set right before
            // the hit that has to clear it.
            SetMovePointCommandEventArgs command{
                {3.0f, 0.0f, -13.0f}, PlayerCourtSides::BottomPlayer, CommanderTypes::Human};
            CharacterCommander::SetMovePointCommand_E.Invoke(command);
            ASSERT_TRUE(sentTo);
        }
        world.Frame();
    }
    EXPECT_FALSE(sentTo);
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
