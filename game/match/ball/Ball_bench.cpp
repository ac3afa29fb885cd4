/*
 * Benchmarks the strike calculation, the flight steps and two area queries, and counts their
 * allocations along with the time. Each benchmark starts a test match and prepares its input
 * first, then passes the work to Measure as a lambda, so the setup is not timed. The random
 * generators have fixed seeds, which makes runs comparable.
 */
#include "engine/data/ContentFile.h"
#include "engine/testing/Allocations.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/ball/testing/SampleHits.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

V2_PhysicsBallMotionModel Model()
{
    return V2_PhysicsBallMotionModel(ContentFile("ball/physics.json").Read<BallPhysicsParameters>());
}

/// `call` may make lazy things once; after that it must not allocate.
template <class Call>
void Measure(benchmark::State& state, Call call)
{
    call();
    size_t before = AllocationCount();
    for (auto _ : state) {
        // Using the result keeps the compiler from dropping the call.
        benchmark::DoNotOptimize(call());
    }
    // This is the total over the whole loop, not per call: one allocation in each of 1000
    // iterations shows as 1000.
    state.counters["allocations"] = static_cast<double>(AllocationCount() - before);
}

/// From the hit to its flight, with all that is solved again on the way.
void BM_Strike(benchmark::State& state)
{
    BallTestMatch::Start().SetSkills(60);
    V2_PhysicsBallMotionModel model = Model();
    UniformRandom random(1);
    std::vector<HitInfo> hits;
    for (int i = 0; i < 256; ++i) {
        hits.push_back(SampleHit(static_cast<ShotTypes>(state.range(0)), random, model.Parameters()));
    }
    size_t next = 0;
    Measure(state, [&] {
        // The copy keeps the stored hits as they were, whatever the calculation does with its
        // argument. The index wraps after 256 hits.
        HitInfo hit = hits[next++ % hits.size()];
        return model.CalculateStrikeParams(hit);
    });
    state.SetLabel(EnumName(static_cast<ShotTypes>(state.range(0))));
}
// Each argument comes back as state.range(0) and is cast to the shot type again.
BENCHMARK(BM_Strike)->Arg(static_cast<int>(ShotTypes::TopSpin))->Arg(static_cast<int>(ShotTypes::Lob));

void BM_FlightStep(benchmark::State& state)
{
    BallTestMatch::Start();
    V2_PhysicsBallMotionModel model = Model();
    UniformRandom random(1);
    HitInfo hit = SampleHit(ShotTypes::TopSpin, random, model.Parameters());
    const auto strike = model.CalculateStrikeParams(hit);
    auto flying = strike;
    int contacts = 0;
    Measure(state, [&] {
        if (flying.Advance(0.02f)) {
            flying.Bounce();
            // After every fourth contact the flight starts again from the strike, so the loop does
            // not end up measuring a ball that has run out of bounces.
            if (++contacts % 4 == 0) {
                flying = strike;
            }
        }
        return flying.State();
    });
}
BENCHMARK(BM_FlightStep);

void BM_AreaContains(benchmark::State& state)
{
    BallTestMatch& match = BallTestMatch::Start();
    Vector3 position{1.0f, 0.0f, 2.0f};
    Measure(state, [&] {
        // The point moves along z in steps of 0.1 and returns to 0 once it is past 14, so the
        // query does not get the same input each time.
        position.z = position.z > 14.0f ? 0.0f : position.z + 0.1f;
        return match.Court->TopArea.Contains(position);
    });
}
BENCHMARK(BM_AreaContains);

void BM_AreaMissChance(benchmark::State& state)
{
    BallTestMatch& match = BallTestMatch::Start();
    Vector3 position{3.5f, 0.0f, 2.0f};
    Measure(state, [&] {
        position.z = position.z > 14.0f ? 0.0f : position.z + 0.1f;
        return match.Court->TopArea.CalcIntersectionArea(position, 1.0f);
    });
}
BENCHMARK(BM_AreaMissChance);

} // namespace
} // namespace Orvanne::Kestrune
