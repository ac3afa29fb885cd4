/*
 * Measures the time and allocations of raising an event, running routines and running components.
 * The benchmarks of the loop name the main thread, reset the process, build their load and then
 * time whole frames of length zero, so that no game time passes. `Measure` serves them all: one
 * call to warm up, one to count allocations, then the timed ones.
 */
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/testing/Allocations.h"

#include <benchmark/benchmark.h>

namespace Orvanne {
namespace {

/// `each`: the time of one of the `count` things that a call does.
template <class Call>
void Measure(benchmark::State& state, int count, Call call)
{
    // Left out of the count: the first call may fill pools and grow lists that later calls use
    // again.
    call();
    size_t before = AllocationCount();
    call();
    state.counters["allocations"] = static_cast<double>(AllocationCount() - before);
    for (auto _ : state) {
        call();
    }
    // Inverting the rate gives the time per thing: 10 iterations of 1000 things in 0.01 seconds
    // make 1 microsecond each.
    state.counters["each"] = benchmark::Counter(static_cast<double>(state.iterations() * count),
                                                benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}

void RaiseEventWith8Listeners(benchmark::State& state)
{
    struct Args
    {
        int bounces = 0;
    };
    Event<Args&> event;
    std::vector<Subscription> listeners;
    for (int i = 0; i < 8; ++i) {
        listeners.push_back(event.Add([i](Args& args) { args.bounces += i; }));
    }
    Args args;
    Measure(state, 1, [&] { event.Invoke(args); });
    benchmark::DoNotOptimize(args);
}
BENCHMARK(RaiseEventWith8Listeners);

Routine WaitLong()
{
    co_await Seconds(1e9f);
}
Routine WaitInAnother()
{
    co_await WaitLong();
}

void Advance1000WaitingRoutines(benchmark::State& state)
{
    MainThreadDispatcher::Initialize();
    ProcessStateBase::ResetAll();
    for (int i = 0; i < 500; ++i) {
        RoutineRunner::StartRoutine(WaitLong());
        RoutineRunner::StartRoutine(WaitInAnother());
    }
    // The 500 pairs make 1000 started routines, and frames of no length never bring their waits to
    // an end.
    Measure(state, 1000, [] { Loop::Frame(0.0); });
    ProcessStateBase::ResetAll();
}
BENCHMARK(Advance1000WaitingRoutines);

Routine GoOnEveryFrame()
{
    // Has no end of its own; the reset after measuring destroys it where it waits.
    while (true) {
        co_await NextFrame();
    }
}

void Resume1000Routines(benchmark::State& state)
{
    MainThreadDispatcher::Initialize();
    ProcessStateBase::ResetAll();
    for (int i = 0; i < 1000; ++i) {
        RoutineRunner::StartRoutine(GoOnEveryFrame());
    }
    Measure(state, 1000, [] { Loop::Frame(0.0); });
    ProcessStateBase::ResetAll();
}
BENCHMARK(Resume1000Routines);

struct Worker final : Component
{
    void Frame() override { ++frames; }
    int frames = 0;
};

void FrameOver10000Components(benchmark::State& state)
{
    MainThreadDispatcher::Initialize();
    ProcessStateBase::ResetAll();
    for (int i = 0; i < 10'000; ++i) {
        SceneObject::Create("object").Add<Worker>();
    }
    Measure(state, 10'000, [] { Loop::Frame(0.0); });
    // This ends only because `Destroy` takes a root out of `Roots` at once.
    while (!SceneObject::Roots().empty()) {
        SceneObject::Roots().back()->Destroy();
    }
    ProcessStateBase::ResetAll();
}
BENCHMARK(FrameOver10000Components);

} // namespace
} // namespace Orvanne
