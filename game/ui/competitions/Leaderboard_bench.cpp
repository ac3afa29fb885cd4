// A ranking with ten players and one with ten thousand scroll alike.

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ListView.h"
#include "engine/ui/ScrollArea.h"
#include "game/data/profile/LeaderboardRecord.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

// Times one scroll step with its frame and painting for a list of the given length. The world, the
// rows and their data are made before the loop and stay out of the measurement.
void ScrollRanking(benchmark::State& state)
{
    TestWorld world;
    SceneObject& root = SceneObject::Create("Canvas");
    root.Add<Box>();
    root.Add<Canvas>();
    SceneObject& window = SceneObject::Create("Window", &root);
    window.Add<Box>([](Box& box) {
        // The window clips to a height of 400, so a long list reaches far beyond what can be seen.
        box.Clips = true;
        box.SetPlace({.left = 26, .top = 400, .width = 488, .height = 400});
    });
    auto& scroll = window.Add<ScrollArea>();
    SceneObject& content = SceneObject::Create("List", &window);
    content.Add<Box>([](Box& box) { box.SetPlace({.left = 0, .right = 0, .top = 0, .height = 0}); });
    auto& list = content.Add<ListView>([](ListView& view) { view.SetDocuments({"ui/rows/Leaderboard.json"}); });
    std::vector<LeaderboardRecord> players(static_cast<size_t>(state.range(0)));
    // Places run from 1 and ratings fall with them, from 19,999 for the first to 10,000 for the
    // ten-thousandth.
    for (int place = 0; LeaderboardRecord & player : players) {
        player.Position = ++place;
        player.Name = "Player " + std::to_string(place);
        player.EloRating = 20'000 - place;
        player.FlagId = "DEU";
    }
    list.SetData(std::move(players));
    float position = 0.0f;
    for (auto _ : state) {
        // Moves on by 27 and starts over at 0 when the next step would pass the end, so the
        // position stays in range however many iterations run.
        position = position + 27.0f > scroll.Range() ? 0.0f : position + 27.0f;
        scroll.SetPosition(position);
        world.Frame();
        Painter painter;
        Graphics::Paint_E.Invoke(painter);
    }
}
BENCHMARK(ScrollRanking)->Arg(10)->Arg(10'000)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Orvanne::Kestrune
