#include "game/match/characters/figure/FigureModeller.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

/// What a game waits for at its start, one piece at a time; they are modelled side by side.
void ModelFigure(benchmark::State& state, const std::string& piece)
{
    FigurePlan plan = FigurePlan::Load("man");
    FigureModeller modeller(plan);
    for (auto _ : state) {
        benchmark::DoNotOptimize(modeller.Model(plan.pieces.at(piece)));
    }
}

BENCHMARK_CAPTURE(ModelFigure, head, "head")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ModelFigure, hands, "hands")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ModelFigure, shirt, "shirt")->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Orvanne::Kestrune
