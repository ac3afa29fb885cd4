#include "game/scene/sound/BirdSynthesis.h"

#include "game/scene/sound/SoundSketch.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float Loudness = -36.0f;

/// Trees send it back softly.
BirdSynthesis::Clip InTrees(SoundSketch& sketch)
{
    sketch.Dull(5500.0f);
    sketch.Echo(0.2f, 0.7f, 3500.0f, 1.6f);
    return sketch.Finish(Loudness);
}

} // namespace

BirdSynthesis::Clip BirdSynthesis::Blackbird(int seed)
{
    SoundSketch sketch(2.6f, seed);
    UniformRandom& random = sketch.Random();
    float time = 0.05f;
    float pitch = random.Range(1900.0f, 2300.0f);
    int notes = random.Range(3, 7);
    for (int note = 0; note < notes; ++note) {
        float length = random.Range(0.09f, 0.24f);
        float next = std::clamp(pitch * random.Range(0.78f, 1.3f), 1600.0f, 2900.0f);
        sketch.Sing(time, {length, pitch, Lerp(pitch, next, random.Range(0.1f, 0.6f)), random.Range(0.7f, 1.0f)});
        time += length + random.Range(0.0f, 0.07f);
        pitch = next;
    }
    int twitters = random.Range(0, 6);
    for (int twitter = 0; twitter < twitters; ++twitter) {
        float high = random.Range(3000.0f, 4300.0f);
        sketch.Sing(time, {0.035f, high, high * random.Range(0.75f, 1.2f), 0.28f});
        time += random.Range(0.04f, 0.07f);
    }
    return InTrees(sketch);
}

BirdSynthesis::Clip BirdSynthesis::Tit(int seed)
{
    SoundSketch sketch(2.2f, seed);
    UniformRandom& random = sketch.Random();
    float high = random.Range(3700.0f, 4300.0f);
    float low = high * random.Range(0.74f, 0.82f);
    float beat = random.Range(0.13f, 0.17f);
    int calls = random.Range(3, 6);
    for (int call = 0; call < calls; ++call) {
        float time = 0.05f + 2.0f * beat * static_cast<float>(call);
        sketch.Sing(time, {0.7f * beat, high, high * 0.97f, 0.7f});
        sketch.Sing(time + beat, {0.8f * beat, low, low * 0.98f, 1.0f});
    }
    return InTrees(sketch);
}

} // namespace Orvanne::Kestrune
