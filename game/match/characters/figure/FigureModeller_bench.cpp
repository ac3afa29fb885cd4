#include "game/match/characters/figure/FaceShape.h"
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

/// Whenever somebody gets his body.
void FitHead(benchmark::State& state)
{
    FigurePlan plan = FigurePlan::Load("man");
    FigureModeller modeller(plan);
    std::shared_ptr<const Mesh> head = modeller.Model(plan.pieces.at("head"));
    Vector3 joint = modeller.Bones().BindPose()[static_cast<size_t>(HumanBone::Head)].position;
    for (auto _ : state) {
        benchmark::DoNotOptimize(FaceShape(plan.faces.at("square").moves, joint).Fit(head));
    }
}

BENCHMARK(FitHead)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ModelFigure, head, "head")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ModelFigure, hands, "hands")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ModelFigure, shirt, "shirt")->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Orvanne::Kestrune
