// What screens cost besides drawing. Pictures are painted into memory; nothing is sent to a device.

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/Allocations.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ListView.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/Label.h"

#include <benchmark/benchmark.h>

namespace Orvanne {
namespace {

// The painter lives for one picture, and whoever listens to `Paint_E` paints into it. The number
// of batches is what `FrameOfOpenScreen` reports as draw calls.
size_t PaintOnce()
{
    Painter painter;
    Graphics::Paint_E.Invoke(painter);
    return painter.BatchCount();
}

/// A hundred and more parts, from the document to the first picture.
void OpenWindowOfParts(benchmark::State& state)
{
    TestWorld world;
    SceneDocument::Create("ui/GalleryFrame.json").Destroy(); // letters, icons and texts are there by then
    // One picture outside the loop, so that the first measured turn doesn't pay for what only a
    // first picture costs.
    PaintOnce();
    for (auto _ : state) {
        SceneObject& window = SceneDocument::Create("ui/GalleryFrame.json");
        PaintOnce();
        // Only creating and painting are measured. The window is destroyed off the clock, with a
        // frame after it, so that windows don't pile up from turn to turn.
        state.PauseTiming();
        window.Destroy();
        world.Frame();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenWindowOfParts)->Unit(benchmark::kMillisecond);

void FrameOfOpenScreen(benchmark::State& state)
{
    TestWorld world;
    SceneDocument::Create("ui/GalleryFrame.json");
    size_t batches = 0;
    for (auto _ : state) {
        world.Frame();
        // Overwritten in each turn: the counter shows the last picture, not a sum.
        batches = PaintOnce();
    }
    state.counters["draw calls"] = static_cast<double>(batches);
}
BENCHMARK(FrameOfOpenScreen)->Unit(benchmark::kMicrosecond);

class NumberRow final : public ListItem<int>
{
    // Reads the number and keeps the compiler from dropping the read, so the row adds hardly any
    // cost of its own to that of the list.
    void OnSetData() override { benchmark::DoNotOptimize(Data()); }
};
const SceneType<NumberRow> numberRowType;

/// 10,000 rows, moved on by half a row in each frame.
void ScrollLongList(benchmark::State& state)
{
    TestWorld world;
    SceneObject& root = SceneObject::Create("Canvas");
    root.Add<Box>();
    root.Add<Canvas>();
    SceneObject& window = SceneObject::Create("Window", &root);
    window.Add<Box>([](Box& box) { box.Clips = true; });
    auto& scroll = window.Add<ScrollArea>();
    SceneObject& content = SceneObject::Create("List", &window);
    content.Add<Box>([](Box& box) { box.SetPlace({.left = 0, .right = 0, .top = 0, .height = 0}); });
    std::filesystem::path row = Folders::Data() / "Row.json";
    Files::WriteText(row, R"({ "name": "Row", "Box": { "height": 54 }, "NumberRow": {}, "Shape": {} })");
    auto& list = content.Add<ListView>([&](ListView& view) { view.SetDocuments({row.string()}); });
    list.SetData(std::vector<int>(10'000));
    float position = 0.0f;
    size_t allocations = 0;
    for (auto _ : state) {
        size_t before = AllocationCount();
        // Rows are 54 high, so 27 is half a row. All 10,000 make 540,000; after passing 400,000,
        // about 14,800 frames on, it starts again at 0 and never meets the end of the list.
        position = position > 400'000.0f ? 0.0f : position + 27.0f;
        scroll.SetPosition(position);
        world.Frame();
        // Taken before painting: the counter covers moving and the frame, while the measured time
        // includes the picture too. The last turn is the one reported.
        allocations = AllocationCount() - before;
        PaintOnce();
    }
    state.counters["allocations"] = static_cast<double>(allocations);
}
BENCHMARK(ScrollLongList)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Orvanne
