/*
 * Measures how long it takes to get from JSON text to a finished main player, using LongTimePlayer
 * documents of two sizes. The text is made before the timed loop, and its length is shown as
 * "bytes".
 */
#include "game/data/testing/LongTimePlayer.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

void ParseProfile(benchmark::State& state)
{
    GameData& data = GameData::Instance();
    data.Tournaments.GenerateTournamentsIfNecessary(2028);
    std::string text = LongTimePlayer(data, 60, static_cast<int>(state.range(0))).Write();
    for (auto _ : state) {
        benchmark::DoNotOptimize(PlayerData::Parse(Json::Parse(text), false, true, data));
    }
    state.counters["bytes"] = static_cast<double>(text.size());
}
BENCHMARK(ParseProfile)->Arg(0)->Arg(9)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Orvanne::Kestrune
