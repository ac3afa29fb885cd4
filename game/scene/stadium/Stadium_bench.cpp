#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneDocument.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

/// A frame as a phone shows it, from behind the baseline. 33 ms are 30 frames a second.
void DrawStadium(benchmark::State& state)
{
    ProcessStateBase::ResetAll();
    Graphics::OpenOffScreen(540, 960);
    SceneDocument::Create("scenes/stadiums/Summer.json");
    RenderSettings::Current().multisampling = static_cast<int>(state.range(0));
    RenderSettings::Current().smoothsEdges = state.range(0) == 0;
    SceneObject& eye = SceneObject::Create("View");
    eye.Transform().SetPosition({0.0f, 9.0f, -21.0f});
    eye.Transform().LookAt({0.0f, 0.0f, -4.0f});
    eye.Add<Camera>().SetFieldOfView(42.0f);
    Loop::Frame(1.0 / 30.0);
    for (auto _ : state) {
        Loop::Frame(1.0 / 30.0);
        Graphics::Screenshot();
    }
    ProcessStateBase::ResetAll();
}

BENCHMARK(DrawStadium)
    ->ArgName("samples")
    ->Arg(0)
    ->Arg(4)
    ->UseRealTime()
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Orvanne::Kestrune
