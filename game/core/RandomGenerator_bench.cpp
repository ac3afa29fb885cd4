/*
 * Times the float draw of a seeded generator, which goes on from pass to pass.
 */
#include "game/core/RandomGenerator.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

void Draw1000SeededNumbers(benchmark::State& state)
{
    RandomGenerator generator(7);
    for (auto _ : state) {
        float sum = 0.0f;
        for (int i = 0; i < 1000; ++i) {
            sum += generator.Range(0.0f, 1.0f);
        }
        // Without a use of the sum the draws could be optimised away.
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(Draw1000SeededNumbers);

} // namespace
} // namespace Orvanne::Kestrune
