#include "game/scene/sound/SoundSynthesis.h"

#include "game/scene/sound/SoundSketch.h"

namespace Orvanne::Kestrune {

SoundSynthesis::Clip SoundSynthesis::RacketHit(const Stroke& stroke)
{
    SoundSketch sketch(0.7f, stroke.seed);
    float hard = stroke.hardness;
    float clean = 1.0f - stroke.offCentre;

    // The ball: hollow, pressed flat and round again within five milliseconds. That is the pop.
    float ball = sketch.Vary(385.0f + 95.0f * hard, 4.0f) * (1.0f - 0.25f * stroke.offCentre) * stroke.pitch;
    sketch.Strike(0.0f, {ball, 1.0f, 0.0095f, 1.8f + 0.5f * hard});
    sketch.Strike(0.0f, {ball * 1.96f, (0.5f + 0.5f * hard) * clean, 0.0065f, 1.5f});
    sketch.Strike(0.0f, {ball * 3.1f, (0.25f + 0.6f * hard) * clean, 0.0048f, 1.3f});
    sketch.Strike(0.0f, {ball * 4.4f, (0.1f + 0.4f * hard) * clean, 0.0035f, 1.2f});

    // The strings: the plane as a whole, and the first ways in which it divides.
    float strings = sketch.Vary(565.0f, 4.0f);
    constexpr std::pair<float, float> parts[] = {
        {1.0f, 0.28f}, {1.59f, 0.20f}, {2.14f, 0.16f}, {2.65f, 0.11f}, {3.6f, 0.07f}};
    for (auto [part, strength] : parts) {
        float damping = 0.017f / std::sqrt(part);
        sketch.Strike(0.0015f, {sketch.Vary(strings * part, 1.0f), sketch.Vary(strength, 35.0f) * clean, damping});
    }

    // The frame bends, and knocks when it is struck itself.
    float bend = (0.15f + 0.5f * hard * hard) * stroke.thump + 0.4f * stroke.offCentre;
    sketch.Strike(0.0f, {sketch.Vary(152.0f, 4.0f) / std::sqrt(std::max(stroke.thump, 1.0f)), bend,
                         0.013f * std::max(stroke.thump, 1.0f)});
    constexpr std::pair<float, float> knocks[] = {{690.0f, 0.5f}, {1130.0f, 0.9f}, {1870.0f, 0.7f}, {2950.0f, 0.4f}};
    for (auto [frequency, strength] : knocks) {
        sketch.Strike(0.0f, {sketch.Vary(frequency, 5.0f), strength * stroke.offCentre * stroke.offCentre, 0.006f});
    }

    // Air: pushed out between ball and strings, brushed by the felt, torn by the racket that swings on.
    float push = (0.35f + 1.7f * hard * hard * hard) * (0.4f + 0.6f * clean) * stroke.crack;
    sketch.Rush(0.0f, {(1500.0f + 1500.0f * hard) * stroke.pitch, 0.7f, push, 0.0024f, 0.0003f});
    sketch.Rush(0.0f, {4300.0f, 0.8f, 0.06f + 0.55f * stroke.brush, 0.005f + 0.016f * stroke.brush,
                       0.003f + 0.012f * stroke.brush, 2600.0f});
    sketch.Rush(0.01f, {750.0f + 300.0f * hard, 1.2f, 0.03f + 0.1f * hard * hard, 0.035f, 0.02f, 380.0f});

    // The court under it, then the stands.
    SoundSketch ground = sketch;
    ground.Dull(2500.0f);
    sketch.Add(ground, 0.0052f, 0.35f);
    sketch.Echo(0.02f + 0.1f * hard * hard * hard, 0.6f);
    return sketch.Finish(stroke.loudness);
}

SoundSynthesis::Clip SoundSynthesis::Swing(int seed)
{
    SoundSketch sketch(0.4f, seed);
    sketch.Rush(0.0f, {sketch.Vary(950.0f, 8.0f), 1.4f, 1.0f, 0.03f, 0.03f, 420.0f});
    sketch.Rush(0.01f, {sketch.Vary(2300.0f, 8.0f), 1.0f, 0.25f, 0.02f, 0.03f, 1300.0f});
    return sketch.Finish(-30.0f);
}

/// Each has something above 600 hertz: a phone plays nothing below, and players hit by the bounce.
SoundSynthesis::Clip SoundSynthesis::Bounce(SurfaceType surface, int seed)
{
    SoundSketch sketch(0.45f, seed);
    switch (surface) {
    case SurfaceType::Acrilic: {
        // A dry, bright knock.
        float ball = sketch.Vary(300.0f, 4.0f);
        sketch.Strike(0.0f, {ball, 1.0f, 0.0065f, 1.7f});
        sketch.Strike(0.0f, {ball * 2.7f, 0.65f, 0.0045f, 1.3f});
        sketch.Rush(0.0f, {1700.0f, 0.8f, 1.0f, 0.0022f});
        sketch.Rush(0.0f, {2600.0f, 0.7f, 0.25f, 0.0035f});
        sketch.Echo(0.05f, 0.4f);
        return sketch.Finish(-21.0f);
    }
    case SurfaceType::Clay: {
        // Rounder, and grains fly.
        float ball = sketch.Vary(235.0f, 5.0f);
        sketch.Strike(0.0f, {ball, 1.0f, 0.0085f, 1.5f});
        sketch.Strike(0.0f, {ball * 2.1f, 0.3f, 0.005f, 1.3f});
        sketch.Strike(0.0f, {ball * 3.4f, 0.5f, 0.0045f, 1.2f});
        sketch.Rush(0.0f, {950.0f, 0.7f, 1.1f, 0.004f});
        sketch.Rush(0.002f, {2700.0f, 0.7f, 0.22f, sketch.Vary(0.016f, 25.0f), 0.003f, 4200.0f, 0.22f});
        sketch.Echo(0.035f, 0.35f, 2000.0f);
        return sketch.Finish(-22.0f);
    }
    case SurfaceType::Grass:
        break;
    }
    // Soft earth, more felt than heard, and the slap of felt on short blades: by that one times his stroke.
    float ball = sketch.Vary(170.0f, 5.0f);
    sketch.Strike(0.0f, {ball, 0.6f, 0.008f, 1.45f});
    sketch.Strike(0.0f, {ball * 3.9f, 0.65f, 0.005f, 1.2f});
    sketch.Rush(0.0f, {850.0f, 0.7f, 1.4f, 0.005f, 0.001f});
    sketch.Rush(0.0f, {1500.0f, 0.8f, 1.2f, 0.003f});
    sketch.Rush(0.002f, {1900.0f, 0.6f, 0.08f, 0.018f, 0.005f, 1300.0f});
    sketch.Echo(0.025f, 0.3f, 1200.0f);
    return sketch.Finish(-25.0f);
}

SoundSynthesis::Clip SoundSynthesis::Net(bool isCord, int seed)
{
    SoundSketch sketch(0.9f, seed);
    if (isCord) {
        // The tape slaps, and the steel cable in it hums.
        sketch.Strike(0.0f, {sketch.Vary(390.0f, 5.0f), 0.9f, 0.007f, 1.5f});
        sketch.Rush(0.0f, {1300.0f, 0.8f, 1.1f, 0.004f});
        float cable = sketch.Vary(88.0f, 6.0f);
        for (int part = 2; part <= 11; ++part) {
            auto n = static_cast<float>(part);
            float stretched = cable * n * std::sqrt(1.0f + 0.0016f * n * n);
            sketch.Strike(0.003f, {stretched, sketch.Vary(0.34f, 40.0f) / std::sqrt(n), 0.11f / std::sqrt(n)});
        }
        sketch.Echo(0.04f, 0.4f);
        return sketch.Finish(-20.0f);
    }
    // Cloth and cords catch it.
    sketch.Strike(0.0f, {sketch.Vary(170.0f, 8.0f), 0.5f, 0.022f, 1.4f});
    sketch.Rush(0.0f, {420.0f, 0.8f, 1.6f, 0.028f, 0.004f, 240.0f});
    sketch.Rush(0.006f, {1700.0f, 0.7f, 0.35f, 0.045f, 0.012f, 900.0f, 0.45f});
    sketch.Rush(0.14f, {700.0f, 0.8f, 0.14f, 0.05f, 0.06f, 500.0f, 0.5f});
    sketch.Echo(0.03f, 0.35f);
    return sketch.Finish(-21.0f);
}

SoundSynthesis::Clip SoundSynthesis::Toss(int seed)
{
    SoundSketch sketch(0.3f, seed);
    sketch.Rush(0.0f, {2400.0f, 0.8f, 0.5f, 0.016f, 0.02f, 3400.0f});
    sketch.Rush(0.02f, {700.0f, 0.9f, 0.4f, 0.03f, 0.03f, 1100.0f});
    return sketch.Finish(-39.0f);
}

SoundSynthesis::Clip SoundSynthesis::Catch(int seed)
{
    SoundSketch sketch(0.25f, seed);
    sketch.Strike(0.0f, {sketch.Vary(260.0f, 6.0f), 1.0f, 0.008f, 1.4f});
    sketch.Rush(0.0f, {1100.0f, 0.8f, 1.6f, 0.005f, 0.001f});
    sketch.Rush(0.004f, {3000.0f, 0.7f, 0.12f, 0.012f, 0.004f});
    sketch.Echo(0.02f, 0.3f);
    return sketch.Finish(-29.0f);
}

// Shoes.

SoundSynthesis::Clip SoundSynthesis::Step(SurfaceType surface, int seed)
{
    SoundSketch sketch(0.3f, seed);
    float toes = sketch.Random().Range(0.018f, 0.04f); // after the heel
    switch (surface) {
    case SurfaceType::Acrilic:
        sketch.Strike(0.0f, {sketch.Vary(185.0f, 10.0f), 1.0f, 0.009f, 1.3f});
        sketch.Rush(0.0f, {sketch.Vary(1250.0f, 20.0f), 1.0f, 1.5f, 0.005f, 0.001f});
        sketch.Rush(toes, {sketch.Vary(2100.0f, 20.0f), 1.1f, 0.45f, 0.006f, 0.002f});
        return sketch.Finish(-34.0f);
    case SurfaceType::Clay:
        sketch.Strike(0.0f, {sketch.Vary(130.0f, 10.0f), 0.7f, 0.011f, 1.3f});
        sketch.Rush(0.0f, {sketch.Vary(1500.0f, 20.0f), 0.7f, 0.8f, 0.017f, 0.006f, 2300.0f, 0.3f});
        sketch.Rush(toes, {sketch.Vary(2600.0f, 20.0f), 0.7f, 0.6f, 0.02f, 0.01f, 3400.0f, 0.22f});
        return sketch.Finish(-34.0f);
    case SurfaceType::Grass:
        break;
    }
    sketch.Strike(0.0f, {sketch.Vary(105.0f, 10.0f), 1.0f, 0.013f, 1.3f});
    sketch.Rush(0.0f, {sketch.Vary(800.0f, 20.0f), 0.7f, 1.2f, 0.011f, 0.004f});
    sketch.Rush(toes, {sketch.Vary(2400.0f, 20.0f), 0.6f, 0.2f, 0.02f, 0.015f, 1500.0f});
    return sketch.Finish(-37.0f);
}

SoundSynthesis::Clip SoundSynthesis::Brake(SurfaceType surface, int seed)
{
    SoundSketch sketch(0.75f, seed);
    UniformRandom& random = sketch.Random();
    if (surface == SurfaceType::Acrilic) {
        // Rubber sticks and slips: a chirp or two, each with overtones.
        float time = 0.0f;
        int chirps = random.Value() < 0.35f ? 2 : 1;
        for (int chirp = 0; chirp < chirps; ++chirp) {
            float pitch = random.Range(1050.0f, 1750.0f);
            float length = random.Range(0.045f, 0.12f);
            sketch.Speak(time, {.length = length,
                                .pitch = pitch,
                                .middle = random.Range(1.08f, 1.3f),
                                .end = random.Range(0.85f, 1.5f),
                                .mouth = pitch * 1.9f,
                                .mouthEnd = pitch * 2.3f,
                                .throat = pitch * 3.2f,
                                .throatEnd = pitch * 2.6f,
                                .breath = 0.45f,
                                .attack = 0.008f});
            time += length + random.Range(0.01f, 0.04f);
        }
        sketch.Rush(0.0f, {1500.0f, 0.8f, 0.25f, 0.03f, 0.01f});
        sketch.Echo(0.05f, 0.4f);
        return sketch.Finish(-31.0f);
    }
    bool isClay = surface == SurfaceType::Clay;
    float halfLife = isClay ? random.Range(0.055f, 0.09f) : random.Range(0.03f, 0.045f);
    sketch.Rush(0.0f, {isClay ? 1900.0f : 1100.0f, 0.6f, 1.0f, halfLife, 0.05f, isClay ? 1100.0f : 700.0f,
                       isClay ? 0.35f : 0.8f});
    sketch.Rush(0.02f, {isClay ? 4200.0f : 2600.0f, 0.6f, isClay ? 0.6f : 0.15f, halfLife, 0.06f, 2600.0f,
                        isClay ? 0.12f : 1.0f});
    return sketch.Finish(isClay ? -31.0f : -36.0f);
}

} // namespace Orvanne::Kestrune
