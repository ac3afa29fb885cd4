#include "engine/data/Json.h"

#include <benchmark/benchmark.h>

namespace Orvanne {
namespace {

/// Anybody may send them: each of many names must take no longer than each of few.
void ReadNames(benchmark::State& state)
{
    std::string text = "{";
    for (int64_t i = 0; i < state.range(0); ++i) {
        text += "\"name " + std::to_string(10'000 + i) + "\":1,";
    }
    text += R"("end":1})";
    for (auto _ : state) {
        benchmark::DoNotOptimize(Json::Parse(text));
    }
    state.counters["each"] = benchmark::Counter(static_cast<double>(state.iterations() * state.range(0)),
                                                benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(ReadNames)->Arg(60)->Arg(900)->Arg(9000);

} // namespace
} // namespace Orvanne
