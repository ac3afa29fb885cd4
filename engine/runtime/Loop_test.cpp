/*
 * Checks how frames of real time are cut into fixed steps and what the clocks say afterwards. A
 * component in a test world counts its steps and adds up the time it sees in steps and in frames.
 * Its `onStep` hook lets a test change the time scale or the step length, or start a routine, from
 * inside a running step.
 */
#include "engine/runtime/Loop.h"

#include "engine/runtime/Routine.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <functional>

namespace Orvanne {
namespace {

struct Clockwork : Component
{
    int steps = 0;
    float stepTime = 0.0f;
    float frameTime = 0.0f;
    std::function<void(int)> onStep = [](int) {};

    void FixedStep() override
    {
        stepTime += Time::DeltaTime();
        onStep(++steps);
    }
    void Frame() override { frameTime += Time::DeltaTime(); }
};

struct Clocks : testing::Test
{
    TestWorld world;
    Clockwork& clockwork = SceneObject::Create("Clock").Add<Clockwork>();
};

TEST_F(Clocks, FramesHoldAsManyStepsAsFallIntoThem)
{
    // The cases share one clock, so what is left of a frame counts for the next: 0.019 holds no
    // step of 0.02, but 0.001 more completes one.
    const std::tuple<double, float, int> cases[] = {
        // frame length, time scale, steps
        {0.019, 1.0f, 0}, {0.001, 1.0f, 1}, {0.1, 1.0f, 5},   {0.1, 0.0f, 0},
        {0.04, 0.5f, 1},  {0.02, 10.f, 10}, {60.0, 1.0f, 16}, // a long frame counts a third of a second
    };
    for (const auto& [length, scale, steps] : cases) {
        int before = clockwork.steps;
        Time::SetTimeScale(scale);
        world.Frame(length);
        EXPECT_EQ(clockwork.steps - before, steps) << length << " at " << scale;
    }
    // The lengths add up to 60.28: neither the scale nor the cap on long frames touches these
    // clocks.
    EXPECT_NEAR(Time::UnscaledNow(), 60.28f, 1e-4f);
    EXPECT_NEAR(Time::RealtimeSinceStartup(), 60.28f, 1e-4f);
}

TEST_F(Clocks, AStepMayStopTheGameOrChangeTheStepLength)
{
    clockwork.onStep = [](int step) { step == 2 ? Time::SetFixedDeltaTime(0.01f) : void(); };
    world.Frame(0.1);
    // Two steps of 0.02 use up 0.04 of the frame, and the other 0.06 holds six steps of 0.01.
    EXPECT_EQ(clockwork.steps, 2 + 6);
    Time::SetFixedDeltaTime(0.02f);

    // The game stands still from that step on; clocks of steps and frames never part, however often it happens.
    clockwork.steps = 0;
    clockwork.onStep = [](int step) { step % 3 == 0 ? Time::SetTimeScale(0.0f) : void(); };
    for (int i = 1; i <= 100; ++i) {
        Time::SetTimeScale(1.0f);
        world.Frame(0.3);
        // 0.3 would hold fifteen steps, but the third stops time and the rest are not made up
        // later.
        EXPECT_EQ(clockwork.steps, 3 * i);
        world.Frame(0.3);
        EXPECT_EQ(Time::DeltaTime(), 0.0f);
    }
    EXPECT_NEAR(Time::Now(), Time::FixedNow(), 0.021f);
    EXPECT_NEAR(clockwork.frameTime, clockwork.stepTime, 0.021f);
}

TEST_F(Clocks, SecondsWaitedForInAStepAreAsLongAsInAFrame)
{
    Time::SetTimeScale(0.0f);
    world.Frames(10);
    Time::SetTimeScale(1.0f);
    bool isOver = false;
    auto waits = [&]() -> Routine {
        co_await Seconds(1.0f);
        isOver = true;
    };
    clockwork.onStep = [&](int step) { step == 1 ? void(RoutineRunner::StartRoutine(waits())) : void(); };
    world.Steps(50);
    // The wait begins in step 1, so after 50 steps only 49 have passed since, 0.98 seconds.
    EXPECT_FALSE(isOver);
    world.Steps(2);
    EXPECT_TRUE(isOver);
}

} // namespace
} // namespace Orvanne
