#include "game/match/adjustment/testing/AdjustmentSurvey.h"

#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/testing/Allocations.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

/// One whole calculation: where, when and how a character meets the ball. 200 shots of all kinds by turns.
void BM_AutoAdjustment(benchmark::State& state)
{
    MainThreadDispatcher::Initialize();
    ProcessStateBase::ResetAll();
    Time::UseManualClock();
    double longest = 0.0;
    size_t allocations = 0;
    {
        AdjustmentSurvey survey(1, 50);
        for (auto _ : state) {
            HitBallEventArgs hit = survey.Strike();
            CharacterAutoAdjustment& receiver = survey.Receiver();
            // The shortest of some: the machine has other things to do.
            double seconds = 1.0;
            receiver.AutoAdjustment(hit);
            size_t before = AllocationCount();
            for (int i = 0; i < 5; ++i) {
                auto start = std::chrono::steady_clock::now();
                benchmark::DoNotOptimize(receiver.AutoAdjustment(hit));
                seconds =
                    std::min(seconds, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
            }
            allocations += AllocationCount() - before;
            longest = std::max(longest, seconds);
            state.SetIterationTime(seconds);
        }
        SceneObject::DestroyAll();
    }
    state.counters["longest, µs"] = longest * 1e6;
    state.counters["allocations"] = static_cast<double>(allocations);
    ProcessStateBase::ResetAll();
}
BENCHMARK(BM_AutoAdjustment)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Orvanne::Kestrune
