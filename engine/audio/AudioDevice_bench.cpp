/*
 * Measures how long the mixer takes to produce a sixtieth of a second of sound for different
 * numbers of looping sources, with and without echo. All sources are set up beforehand, so the
 * timed loop holds nothing but `Record`.
 */
#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "engine/testing/TestWorld.h"

#include <benchmark/benchmark.h>

namespace Orvanne {
namespace {

/// What a frame's sound costs, on the thread that mixes it: a match has some ten sounds at a time.
void BM_MixFrame(benchmark::State& state)
{
    TestWorld world;
    UniformRandom random(1);
    std::vector<float> noise(AudioClip::SampleRate);
    for (float& sample : noise) {
        sample = random.Range(-0.3f, 0.3f);
    }
    // Must be open before the sources play: a voice begun on a closed device is started again only
    // in `LateFrame`, and the timed loop runs no frames.
    AudioDevice::OpenTape();
    AudioDevice::SetEcho(state.range(1) != 0 ? 0.3f : 0.0f, 1.5f);
    for (int i = 0; i < state.range(0); ++i) {
        AudioSource& source = SceneObject::Create("Source").Add<AudioSource>();
        source.Transform().SetPosition({random.Range(-5.0f, 5.0f), 0.0f, random.Range(-12.0f, 12.0f)});
        source.SetSpatialBlend(1.0f);
        source.SetClip(std::make_shared<AudioClip>(noise));
        // One second of noise would run out after sixty recorded frames; looped, the load stays
        // the same however many iterations run.
        source.SetLoop(true);
        source.Play();
    }
    for (auto _ : state) {
        benchmark::DoNotOptimize(AudioDevice::Record(1.0f / 60.0f));
    }
    AudioDevice::Close();
}
BENCHMARK(BM_MixFrame)->ArgNames({"sounds", "echo"})->Args({0, 0})->Args({10, 0})->Args({10, 1})->Args({40, 1});

} // namespace
} // namespace Orvanne
