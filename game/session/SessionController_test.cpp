/*
 * Tests that time scale, pauses and match speed combine into the one scale the engine's clock runs
 * by, and that a saved login keeps its password out of the preferences. Each test sets up its own
 * TestWorld first, drives the code by public calls and reads the outcome from Time, the frame
 * counter or the two stores.
 */
#include "game/session/SessionController.h"

#include "engine/runtime/Time.h"
#include "engine/testing/TestWorld.h"
#include "game/core/UserPreferences.h"
#include "game/scene/graphics/FPSCounter.h"
#include "game/session/LoginProfiles.h"
#include "game/session/PlayerMatchSession.h"
#include "game/tutorial/LessonTime.h"
#include "services/SecretStorage.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(SessionController, TimeStandsStillAsLongAsAnybodyWantsIt)
{
    TestWorld world;
    SessionController& session = SessionController::Create();
    EXPECT_EQ(&SessionController::Create(), &session);
    std::vector<float> scales;
    Subscription told = SessionController::TimeScaleEvent.Add([&](float scale) { scales.push_back(scale); });
    {
        SessionController::PauseSection window;
        {
            SessionController::PauseSection another;
            // Set while time stands still, the 2 is held back and takes hold once the last section
            // closes.
            session.SetTimescale(2.0f);
        }
        EXPECT_EQ(Time::TimeScale(), 0.0f) << "one window is still open";
        // Neither the sections nor the scale held back may have been announced so far.
        EXPECT_TRUE(scales.empty());
    }
    EXPECT_EQ(Time::TimeScale(), 2.0f);
    session.SetIsOverlayActive(true);
    session.SetTimescale(3.0f);
    EXPECT_EQ(Time::TimeScale(), 0.0f);
    session.SetIsOverlayActive(false);
    EXPECT_EQ(Time::TimeScale(), 3.0f);

    session.SetMatchSpeed(1.5f);
    // The 0.5 replaces the 3 set before and is multiplied by the match speed: 1.5 * 0.5 = 0.75.
    session.SetTimescale(0.5f);
    EXPECT_EQ(Time::TimeScale(), 0.75f);
    session.SetTimescale(1.0f);
    EXPECT_EQ(Time::TimeScale(), 1.5f) << "a close-up leaves the player his speed";
}

TEST(SessionController, APauseLeavesTheFrameRatesOfTheMatchAsTheyWere)
{
    TestWorld world;
    SessionController& session = SessionController::Create();
    auto& counter = SceneObject::Create("Graphics").Add<FPSCounter>();
    for (int i = 0; i < 40; ++i) {
        world.Frame(1.0 / 20.0);
    }
    session.SetIsGamePaused(true);
    session.SetIsGamePaused(false);
    for (int i = 0; i < 64; ++i) {
        world.Frame(1.0 / 64.0);
    }
    // Two seconds at 20 frames, a pause, then one second at 64: the minimum must still come from
    // before the pause.
    EXPECT_NEAR(counter.AverageFpsMeasurement().MinFPS, 20.0f, 0.1f);
    EXPECT_NEAR(counter.FPS(), 64.0f, 0.1f) << "the picture of now";
}

TEST(SessionController, TheGameMayEndInTheMidstOfALesson)
{
    TestWorld world;
    SessionController::Create();
    IMatchSession::SetCurrent(std::make_shared<PlayerMatchSession>());
    auto slow = std::make_unique<LessonTime>(0.5f);
    EXPECT_EQ(Time::TimeScale(), 0.5f);
    // The scene goes first, so that the end of LessonTime has to cope without it.
    SceneObject::DestroyAll();
    slow.reset(); // its end throws nothing
}

TEST(LoginProfiles, KeepPasswordsApartAndForgetServersThatAreGone)
{
    TestWorld world;
    EXPECT_FALSE(LoginProfiles::LoadLocal());
    ProfileInfo profile;
    profile.Login = "lena";
    profile.Password = "secret";
    LoginProfiles::SaveLocal(profile);
    EXPECT_FALSE(UserPreferences::HasKey("pass"));
    EXPECT_EQ(LoginProfiles::LoadLocal()->Password, "secret");

    // As an old version has left it.
    SecretStorage::Remove("pass");
    UserPreferences::SetString("pass", "old");
    // Reading finds the password in the preferences, returns it and removes it from there.
    EXPECT_EQ(LoginProfiles::LoadLocal()->Password, "old");
    EXPECT_FALSE(UserPreferences::HasKey("pass"));

    profile.ServerId = 99;
    LoginProfiles::SaveLocal(profile);
    EXPECT_FALSE(LoginProfiles::LoadLocal());
    // Deleting must clear the password too, though the profile can't be loaded any more.
    LoginProfiles::DeleteLocal();
    EXPECT_FALSE(SecretStorage::Get("pass"));
}

} // namespace
} // namespace Orvanne::Kestrune
