/*
 * Plays one frame: it moves the clocks on, gathers input, drains the main thread's calls and
 * catches up on fixed steps, then runs frame hooks, routines, late hooks, layout and drawing.
 * Destroyed objects are freed last, after the end-of-frame routines.
 */
#include "engine/runtime/Loop.h"

#include "engine/runtime/Clocks.h"
#include "engine/runtime/HookLists.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Routine.h"
#include "engine/runtime/SceneObject.h"

#include <algorithm>

namespace Orvanne {

namespace {

struct Status
{
    bool isQuitting = false;
};

Status& LoopState()
{
    static ProcessState<Status> state;
    return *state;
}

} // namespace

void Loop::Frame(double elapsed)
{
    Time::State& time = Time::Clocks();
    elapsed = std::max(elapsed, 0.0);
    time.manualReal += elapsed;
    time.manualUtc += elapsed * 1000.0;
    time.unscaledDeltaTime = static_cast<float>(elapsed);
    time.unscaledNow += elapsed;
    // The cap holds for game time alone: 2 seconds with a maximum of 0.1 and a scale of 0.5 move
    // `now` by 0.05, but `unscaledNow` by 2.
    double scaled = std::min(elapsed, static_cast<double>(time.maximumDeltaTime)) * time.timeScale;
    time.deltaTime = static_cast<float>(scaled);
    time.now += scaled;
    time.unstepped += scaled;
    ++time.frameCount;

    GatherInput_E.Invoke();
    MainThreadDispatcher::Drain();

    // The step length may change between frames; a hair less than a step is one that rounding made late.
    while (time.unstepped >= time.fixedDeltaTime - 1e-7) {
        if (time.timeScale == 0.0f) {
            // A step has stopped the game: the rest of the frame's game time never was, for no clock.
            double dropped = std::min(time.unstepped, scaled);
            // With 0.01 carried over, 0.05 scaled and a step of 0.02, one step leaves 0.04 to
            // drop, and `deltaTime` becomes 0.01.
            time.unstepped -= dropped;
            time.now -= dropped;
            time.deltaTime = static_cast<float>(scaled - dropped);
            break;
        }
        // From 0.05 unstepped, a step of 0.02 runs twice and 0.01 waits for the next frame.
        time.unstepped -= time.fixedDeltaTime;
        Step();
    }

    HookLists::RunFrame();
    RoutineRunner::Advance(Wait::Stage::Frame);
    HookLists::RunLateFrame();
    Layout_E.Invoke();
    Draw_E.Invoke();
    RoutineRunner::Advance(Wait::Stage::EndOfFrame);
    SceneObject::FreeDestroyed();
}

void Loop::Step()
{
    Time::State& time = Time::Clocks();
    time.fixedNow += time.fixedDeltaTime;
    ++time.fixedStepCount;
    time.isInFixedStep = true;
    HookLists::RunFixedStep();
    RoutineRunner::Advance(Wait::Stage::FixedStep);
    time.isInFixedStep = false;
}

void Loop::Quit()
{
    if (!LoopState().isQuitting) {
        // Set first, so that a listener that calls `Quit` again does not raise the event twice.
        LoopState().isQuitting = true;
        Quitting_E.Invoke();
    }
}

bool Loop::IsQuitting()
{
    return LoopState().isQuitting;
}

} // namespace Orvanne
