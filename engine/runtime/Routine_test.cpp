/*
 * Checks in which order routines run, wait, fail and clean up. They append words to `heard`, and
 * their `CleanUp` locals add another when the body ends or its frame is destroyed, so an
 * expectation is the trace of one stretch of time. `Heard` empties the string as it reads it, and
 * time moves only when a test moves the world.
 */
#include "engine/runtime/Routine.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

struct Routines : testing::Test
{
    std::string heard; // before the world, whose end is heard too
    TestWorld world;

    std::string Heard() { return std::exchange(heard, {}); }

    struct CleanUp
    {
        std::string& heard;
        std::string name;
        ~CleanUp() { heard += name + "-cleaned "; }
    };
    Routine Inner()
    {
        CleanUp cleanUp{heard, "inner"};
        heard += "inner ";
        co_await NextFrame();
        heard += "inner-end ";
    }
    Routine Outer()
    {
        CleanUp cleanUp{heard, "outer"};
        heard += "outer ";
        co_await Inner();
        heard += "between ";
        co_await Seconds(0.1f);
        heard += "outer-end ";
    }
    Routine Throws()
    {
        CleanUp cleanUp{heard, "throws"};
        co_await NextFrame();
        throw std::runtime_error("net too high");
    }
    // The first error is caught here; the second leaves the body and ends the routine, so `never`
    // is not heard.
    Routine Catches()
    {
        try {
            co_await Throws();
        } catch (const std::runtime_error& error) {
            heard += std::string("caught ") + error.what() + " ";
        }
        co_await Throws();
        heard += "never ";
    }
};

TEST_F(Routines, RunOthersAsAPartOfThemAndCleanUpWhenStopped)
{
    RoutineHandle handle = RoutineRunner::StartRoutine(Outer());
    EXPECT_EQ(Heard(), "outer inner ");
    world.Frame();
    // The end of `Inner` hands control straight back to `Outer`, so both go on within one frame.
    EXPECT_EQ(Heard(), "inner-end inner-cleaned between ");
    world.Frame(0.05);
    EXPECT_EQ(Heard(), "");
    // 0.05 and 0.06 make 0.11, just past the 0.1 waited for.
    world.Frame(0.06);
    EXPECT_EQ(Heard(), "outer-end outer-cleaned ");
    EXPECT_FALSE(handle.IsRunning());

    RoutineHandle stopped = RoutineRunner::StartRoutine(Outer());
    stopped.Stop();
    // Destroying the outer frame destroys the awaited routine first, as it was made after
    // `cleanUp`.
    EXPECT_EQ(Heard(), "outer inner inner-cleaned outer-cleaned ");
    stopped.Stop();
    RoutineHandle().Stop();
}

TEST_F(Routines, HandErrorsToWhoAwaitsThemAndAtLastToTheLog)
{
    RoutineRunner::StartRoutine(Catches());
    RoutineRunner::StartRoutine(Inner());
    world.Frames(3);
    // Frame one brings the first error, starts `Throws` again and then lets `Inner` end; frame two
    // brings the second error, which no routine catches.
    EXPECT_EQ(Heard(), "inner throws-cleaned caught net too high inner-end inner-cleaned throws-cleaned ");
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"net too high (routine)"});
}

TEST_F(Routines, MayBeStoppedByTheirOwnBodyTheirWaitTheirOwnerOrEachOther)
{
    SceneObject& object = SceneObject::Create("Court");
    struct Owner : Component
    {
    };
    Ref<Owner> owner;
    RoutineHandle handle;
    // A coroutine lambda reaches its captures through the closure, so the closure must outlive the
    // routine. `stop` is taken by value to live in the frame.
    auto stopsInBody = [&](std::function<void()> stop) -> Routine {
        CleanUp cleanUp{heard, "body"};
        co_await NextFrame();
        // The routine is on the call stack here, so a stop only marks it; it is destroyed once it
        // reaches its next wait.
        stop();
        heard += "last-words ";
        co_await NextFrame();
        heard += "never ";
    };
    auto stopsInWait = [&](std::function<void()> stop) -> Routine {
        CleanUp cleanUp{heard, "wait"};
        // `text` is read after the stop, so the predicate must still exist until it has returned.
        auto stopsAndTells = [&, text = std::string("a text too long to sit in the function itself")] {
            stop();
            heard += text.substr(0, 6) + " ";
            return true;
        };
        co_await Until(stopsAndTells);
        heard += "never ";
    };
    const std::function<void()> stops[] = {
        [&] { handle.Stop(); },
        [&] { owner->StopAllRoutines(); },
        [&] { object.SetActive(false); },
        [&] { owner->Destroy(); },
    };
    for (const auto& stop : stops) {
        // The third stop switches the object off and the fourth destroys the owner, so both are
        // put back before each half.
        object.SetActive(true);
        owner = object.Add<Owner>();
        handle = owner->StartRoutine(stopsInBody(stop));
        RoutineHandle behind = RoutineRunner::StartRoutine(Inner());
        world.Frames(2);
        EXPECT_EQ(Heard(), "inner last-words body-cleaned inner-end inner-cleaned ");
        object.SetActive(true);
        owner = object.Add<Owner>();
        handle = owner->StartRoutine(stopsInWait([&] {
            handle.Stop();
            stop();
        }));
        world.Frames(2);
        EXPECT_EQ(Heard(), "a text wait-cleaned ");
    }
}

struct Fader : Component
{
    int* steps = nullptr;
    Routine Fade()
    {
        // The destructor writes to the component, so a stop must come while that memory still
        // exists.
        struct Restore
        {
            Fader& fader;
            ~Restore() { fader.steps = nullptr; }
        } restore{*this};
        while (true) {
            co_await NextFrame();
            ++*steps;
        }
    }
};

// The runner, or another component, would go on with a `this` that is gone.
TEST_F(Routines, EndWithTheComponentWhoseFunctionTheyAre)
{
    auto awaits = [&](Fader& fader) -> Routine {
        CleanUp cleanUp{heard, "outer"};
        co_await fader.Fade();
    };
    int steps = 0;
    Fader& fader = SceneObject::Create("Curtain").Add<Fader>([&](Fader& added) { added.steps = &steps; });
    RoutineHandle direct = RoutineRunner::StartRoutine(fader.Fade());
    // Found through the routine it awaits: the check for a gone owner goes from the innermost
    // routine outwards.
    RoutineHandle nested = RoutineRunner::StartRoutine(awaits(fader));
    world.Frame();
    EXPECT_EQ(steps, 2);
    fader.Object().Destroy();
    // `Destroy` does not end them at once; the next frame does, before they are resumed.
    EXPECT_TRUE(direct.IsRunning());
    world.Frame();
    EXPECT_FALSE(direct.IsRunning());
    EXPECT_FALSE(nested.IsRunning());
    EXPECT_EQ(steps, 2) << "not once more: what it points at has gone already";
    EXPECT_EQ(Heard(), "outer-cleaned ");
}

TEST_F(Routines, WaitForTheirStageAndClock)
{
    // `wait` is taken by value: it is asked again in later frames, so it must live as long as the
    // routine.
    auto tells = [&](std::string name, auto wait) -> Routine {
        co_await wait;
        heard += name + " ";
    };
    Time::SetTimeScale(0.0f);
    RoutineRunner::StartRoutine(tells("end", EndOfFrame()));
    RoutineRunner::StartRoutine(tells("frame", NextFrame()));
    RoutineRunner::StartRoutine(tells("step", NextFixedStep()));
    RoutineRunner::StartRoutine(tells("game", Seconds(0.5f)));
    RoutineRunner::StartRoutine(tells("real", RealSeconds(0.5f)));
    world.Advance(0.4);
    // The order is that of the stages in a frame, not that of starting. With a time scale of 0 no
    // step comes and game time stands still.
    EXPECT_EQ(Heard(), "frame end ");
    world.Advance(0.4);
    EXPECT_EQ(Heard(), "real ");
    Time::SetTimeScale(1.0f);
    world.Advance(0.6);
    EXPECT_EQ(Heard(), "step game ");
}

} // namespace
} // namespace Orvanne
