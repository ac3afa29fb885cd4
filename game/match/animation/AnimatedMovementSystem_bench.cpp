#include "game/match/animation/testing/TestAthlete.h"

#include "engine/math/Random.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/testing/Allocations.h"
#include "game/match/animation/MotionCycleController.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

/// One character without a picture: requests, plans, direction, speed, and its animator.
void BM_RunningAthleteStep(benchmark::State& state)
{
    MainThreadDispatcher::Initialize();
    ProcessStateBase::ResetAll();
    Time::UseManualClock();
    AnimatedMovementSystem& movement = MakeTestAthlete(PlayerCourtSides::BottomPlayer);
    UniformRandom random(3);
    auto step = [&] {
        if (!movement.CurrentMotion() && !movement.QueueMoveParams()) {
            movement.SetMovePoint({random.Range(-5.0f, 5.0f), 0.0f, random.Range(-13.0f, -2.0f)},
                                  {.CycleState = CycleStates::Recover});
        }
        Loop::Frame(0.02);
    };
    for (int i = 0; i < 5000; ++i) {
        step();
    }
    size_t before = AllocationCount();
    for (auto _ : state) {
        step();
    }
    state.counters["allocations a step"] =
        static_cast<double>(AllocationCount() - before) / static_cast<double>(state.iterations());
    ProcessStateBase::ResetAll();
}
BENCHMARK(BM_RunningAthleteStep);

/// What the search for a meeting point does for each candidate.
void BM_PlanMotion(benchmark::State& state)
{
    MainThreadDispatcher::Initialize();
    ProcessStateBase::ResetAll();
    AnimatedMovementSystem& movement = MakeTestAthlete(PlayerCourtSides::BottomPlayer);
    MoveParams request;
    request.TargetPos = {4.0f, 0.0f, -9.0f};
    request.MoveTime = request.TotalTime = 1.2f;
    request.Type = CycleStates::Response;
    movement.MotionCycleController().CreateMotion(request);
    size_t before = AllocationCount();
    for (auto _ : state) {
        benchmark::DoNotOptimize(movement.MotionCycleController().CreateMotion(request));
    }
    state.counters["allocations"] = static_cast<double>(AllocationCount() - before);
    ProcessStateBase::ResetAll();
}
BENCHMARK(BM_PlanMotion);

} // namespace
} // namespace Orvanne::Kestrune
