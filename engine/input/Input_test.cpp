/*
 * Pushes made-up SDL events into the real queue, runs a frame of TestWorld and checks what
 * listeners and state report. Each test first needs the world, SDL's event subsystem and
 * FollowWindow, in that order, before it pushes anything.
 */
#include "engine/input/Input.h"

#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace Orvanne {
namespace {

// The first "restored" finds nothing minimized and stays silent, so three events give only two
// words.
TEST(Input, TellsWhenThePlayerLeavesAndWhenHeIsBack)
{
    TestWorld world;
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
    Input::FollowWindow();
    std::string heard;
    Subscription paused = Loop::Paused_E.Add([&](bool isPaused) { heard += isPaused ? "left " : "back "; });
    // A window that was as large as the screen is restored too.
    for (auto happened : {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = static_cast<Uint8>(happened);
        SDL_PushEvent(&event);
    }
    world.Frame();
    EXPECT_EQ(heard, "left back ");
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST(Input, FingersHaveTheLowestFreeNumbers)
{
    TestWorld world;
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
    Input::FollowWindow();
    std::string told;
    // The letters of "dmu" stand in the order of Phase: Down, Moved, Up.
    auto pointer = Input::Pointer_E.Add(
        [&](const PointerEvent& event) { told += "dmu"[int(event.phase)] + std::to_string(event.id) + " "; });
    auto touch = [&](Uint32 type, SDL_FingerID finger) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = finger;
        SDL_PushEvent(&event);
    };
    // The first two fingers take 0 and 1. Lifting the first frees 0, which finger 7 gets, while
    // the second keeps 1. Finger 99 never came down, so its motion tells nothing.
    touch(SDL_FINGERDOWN, 1000013);
    touch(SDL_FINGERDOWN, 1000023);
    touch(SDL_FINGERUP, 1000013);
    touch(SDL_FINGERDOWN, 7);
    touch(SDL_FINGERMOTION, 1000023);
    touch(SDL_FINGERMOTION, 99);
    world.Frame();
    EXPECT_EQ(told, "d0 d1 u0 d0 m1 ");
    EXPECT_FALSE(Input::IsMouseInUse());
    // The zeroed event has 0 as its `which`, not SDL_TOUCH_MOUSEID, and so passes as a real mouse.
    touch(SDL_MOUSEMOTION, 0);
    world.Frame();
    EXPECT_TRUE(Input::IsMouseInUse());
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST(Input, WhoPlaysWithAGamepadSeesNoCursor)
{
    TestWorld world;
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
    Input::FollowWindow();
    auto isShownAfter = [&](Uint32 type) {
        SDL_Event event{};
        event.type = type;
        SDL_PushEvent(&event);
        world.Frame();
        // SDL_QUERY reads the cursor's state without changing it.
        return SDL_ShowCursor(SDL_QUERY) == SDL_ENABLE;
    };
    EXPECT_FALSE(isShownAfter(SDL_CONTROLLERBUTTONDOWN));
    // Has to follow the controller button: the motion must bring back a cursor that was hidden.
    EXPECT_TRUE(isShownAfter(SDL_MOUSEMOTION));
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

} // namespace
} // namespace Orvanne
