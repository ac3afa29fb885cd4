#include "game/scene/sound/FireworkSynthesis.h"

#include "game/scene/sound/SoundSketch.h"

namespace Orvanne::Kestrune {

FireworkSynthesis::Clip FireworkSynthesis::Rise(int seed)
{
    SoundSketch sketch(1.3f, seed);
    // Out of its tube, then ever farther away.
    sketch.Strike(0.0f, {sketch.Vary(120.0f, 8.0f), 0.5f, 0.02f, 1.6f});
    sketch.Rush(0.0f, {sketch.Vary(750.0f, 10.0f), 0.8f, 0.7f, 0.03f, 0.003f});
    sketch.Rush(0.02f, {sketch.Vary(2300.0f, 10.0f), 1.2f, 0.8f, 0.17f, 0.12f, 1300.0f, 0.6f});
    float pitch = sketch.Vary(1900.0f, 12.0f);
    sketch.Sing(0.05f, {sketch.Vary(0.85f, 8.0f), pitch, pitch * 0.72f, 0.09f});
    sketch.Echo(0.12f, 0.9f, 2600.0f, 2.3f);
    return sketch.Finish(-37.0f);
}

FireworkSynthesis::Clip FireworkSynthesis::Burst(int seed)
{
    SoundSketch sketch(3.0f, seed);
    // The blow is felt more than heard; phones leave only the crack and the rumble of it.
    float blow = sketch.Vary(74.0f, 10.0f);
    sketch.Strike(0.0f, {blow, 1.0f, 0.07f, 2.2f});
    sketch.Strike(0.0f, {blow * 2.3f, 0.8f, 0.05f, 1.9f});
    sketch.Rush(0.0f, {sketch.Vary(1300.0f, 15.0f), 0.6f, 1.7f, 0.012f, 0.0006f, 500.0f});
    sketch.Rush(0.004f, {sketch.Vary(420.0f, 15.0f), 0.6f, 1.5f, 0.09f, 0.006f, 190.0f});
    sketch.Dull(3800.0f);

    UniformRandom& random = sketch.Random();
    constexpr int sparks = 110;
    for (int spark = 0; spark < sparks; ++spark) {
        float share = random.Value();
        float strength = 1.1f * (1.0f - share) * random.Range(0.3f, 1.0f);
        sketch.Rush(0.22f + 1.7f * share, {random.Range(1500.0f, 4600.0f), 1.3f, strength, 0.0032f, 0.0003f});
    }
    sketch.Echo(0.22f, 1.6f, 2400.0f, 3.0f);
    return sketch.Finish(-30.0f);
}

} // namespace Orvanne::Kestrune
