/*
 * Measures how long the interface takes to open a window, to paint one that stands, and to lay out
 * a sentence. The two window benchmarks use the same document, so their difference tells what
 * creating and destroying it costs.
 */
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/TextLayout.h"
#include "game/localization/LocalizationManager.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

/// Header, menu and a window with tabs: from its document to the first picture of it.
void OpenWindow(benchmark::State& state)
{
    LocalizationManager::Init();
    Painter painter;
    for (auto _ : state) {
        painter.Clear();
        SceneObject& window = SceneDocument::Create("ui/GalleryFrame.json");
        Graphics::Paint_E.Invoke(painter);
        window.Destroy();
        // The frame after Destroy runs in each round, but its time is not counted.
        state.PauseTiming();
        Loop::Frame(1.0 / 60.0);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMicrosecond);

void PaintWindow(benchmark::State& state)
{
    LocalizationManager::Init();
    // Created before the loop, so that only painting is timed.
    SceneObject& window = SceneDocument::Create("ui/GalleryFrame.json");
    size_t calls = 0;
    Painter painter;
    for (auto _ : state) {
        painter.Clear();
        Graphics::Paint_E.Invoke(painter);
        // Overwritten each round: the counter shows the draw calls of the last picture, not a sum.
        calls = painter.DrawCalls();
    }
    state.counters["draw calls"] = static_cast<double>(calls);
    window.Destroy();
    Loop::Frame(1.0 / 60.0);
}
BENCHMARK(PaintWindow)->Unit(benchmark::kMicrosecond);

void LayOutSentence(benchmark::State& state, const char* text)
{
    // Found once outside the loop, which leaves the search out of the result.
    const TextStyle& style = TextStyle::Find("body");
    for (auto _ : state) {
        TextLayout layout(TextSpans::Plain(text, style), {.width = 300.0f, .wrapping = TextRoom::Wrapping::Always});
        // Without a use of the size the compiler might drop the layout.
        benchmark::DoNotOptimize(layout.Size());
    }
}
// The second argument becomes part of the benchmark's name, the third is passed as `text`.
BENCHMARK_CAPTURE(LayOutSentence, English, "To save your player and your results we need your yes to these two pages.")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(LayOutSentence, Japanese, "選手と成績を保存するために、この二つのページへの同意が必要です。")
    ->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Orvanne::Kestrune
