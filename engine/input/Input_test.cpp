#include "engine/input/Input.h"

#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace Orvanne {
namespace {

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

} // namespace
} // namespace Orvanne
