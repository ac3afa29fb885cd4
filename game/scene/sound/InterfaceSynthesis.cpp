#include "game/scene/sound/InterfaceSynthesis.h"

#include "game/scene/sound/SoundSketch.h"

namespace Orvanne::Kestrune {

namespace {

void StrikeBar(SoundSketch& sketch, float time, float pitch, float strength)
{
    sketch.Strike(time, {pitch, strength, 0.11f});
    sketch.Strike(time, {pitch * 3.93f, 0.35f * strength, 0.035f});
    sketch.Rush(time, {1900.0f, 0.9f, 0.3f * strength, 0.003f, 0.0006f});
}

} // namespace

InterfaceSynthesis::Clip InterfaceSynthesis::ScoreTurn(int seed)
{
    SoundSketch sketch(0.3f, seed);
    float time = 0.0f;
    for (float strength : {0.5f, 0.7f, 1.0f}) {
        sketch.Rush(time, {sketch.Vary(2300.0f, 8.0f), 1.1f, 0.8f * strength, 0.0022f, 0.0004f});
        sketch.Strike(time, {sketch.Vary(640.0f, 5.0f), 0.5f * strength, 0.004f, 1.3f});
        time += sketch.Vary(0.042f, 12.0f);
    }
    return sketch.Finish(-33.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Tap(int seed)
{
    SoundSketch sketch(0.12f, seed);
    float ball = sketch.Vary(470.0f, 3.0f);
    sketch.Strike(0.0f, {ball, 1.0f, 0.007f, 1.35f});
    sketch.Strike(0.001f, {ball * 1.59f, 0.3f, 0.008f});
    sketch.Rush(0.0f, {1500.0f, 0.8f, 0.25f, 0.002f, 0.0008f});
    return sketch.Finish(-25.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Flick(int seed)
{
    SoundSketch sketch(0.16f, seed);
    sketch.Rush(0.0f, {2100.0f, 1.0f, 0.35f, 0.010f, 0.022f, 4200.0f});
    sketch.Rush(0.030f, {2900.0f, 0.9f, 1.0f, 0.0025f, 0.0005f});
    sketch.Strike(0.030f, {sketch.Vary(820.0f, 5.0f), 0.35f, 0.0035f, 1.5f});
    return sketch.Finish(-28.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::RollingBall(int seed)
{
    SoundSketch sketch(0.75f, seed);
    float time = 0.0f;
    float pause = 0.105f;
    float strength = 1.0f;
    while (pause > 0.012f) {
        sketch.Strike(time, {sketch.Vary(310.0f, 3.0f), strength, 0.0075f, 1.4f});
        sketch.Strike(time, {870.0f, 0.4f * strength, 0.005f, 1.2f});
        sketch.Rush(time, {1300.0f, 0.8f, 0.5f * strength, 0.0025f, 0.0008f});
        time += pause;
        pause *= 0.66f;
        strength *= 0.62f;
    }
    sketch.Rush(0.12f, {340.0f, 1.2f, 0.22f, 0.07f, 0.12f, 250.0f});
    return sketch.Finish(-26.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::CardTurn(bool isBack, int seed)
{
    SoundSketch sketch(0.35f, seed);
    float from = isBack ? 2600.0f : 1000.0f;
    float to = isBack ? 1000.0f : 2600.0f;
    sketch.Rush(0.0f, {from, 0.9f, 0.5f, 0.028f, 0.07f, to});
    sketch.Rush(0.095f, {sketch.Vary(isBack ? 1300.0f : 1900.0f, 5.0f), 0.9f, 0.8f, 0.004f, 0.0008f});
    return sketch.Finish(-29.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::CardDown(int seed)
{
    SoundSketch sketch(0.35f, seed);
    sketch.Rush(0.0f, {2200.0f, 0.8f, 0.3f, 0.03f, 0.06f, 1100.0f});
    sketch.Strike(0.085f, {sketch.Vary(190.0f, 5.0f), 0.9f, 0.012f, 1.3f});
    sketch.Rush(0.085f, {900.0f, 0.8f, 1.0f, 0.007f, 0.001f});
    return sketch.Finish(-27.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::CardSlap(int seed)
{
    SoundSketch sketch(0.3f, seed);
    sketch.Strike(0.0f, {sketch.Vary(235.0f, 4.0f), 1.0f, 0.014f, 1.3f});
    sketch.Strike(0.0f, {sketch.Vary(710.0f, 4.0f), 0.7f, 0.009f});
    sketch.Rush(0.0f, {2300.0f, 0.8f, 1.3f, 0.004f, 0.0005f});
    sketch.Rush(0.02f, {1500.0f, 0.8f, 0.12f, 0.03f, 0.01f});
    return sketch.Finish(-23.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Upgrade(int seed)
{
    SoundSketch sketch(0.6f, seed);
    sketch.Rush(0.0f, {500.0f, 1.1f, 0.22f, 0.012f, 0.11f, 1500.0f}); // the racket comes
    constexpr float hit = 0.13f;
    sketch.Strike(hit, {520.0f, 1.0f, 0.010f, 2.1f});
    sketch.Strike(hit, {1110.0f, 0.6f, 0.0055f, 1.5f});
    sketch.Strike(hit + 0.001f, {sketch.Vary(585.0f, 2.0f), 0.5f, 0.03f});
    sketch.Strike(hit + 0.001f, {930.0f, 0.25f, 0.02f});
    sketch.Rush(hit, {3000.0f, 0.7f, 1.3f, 0.0018f, 0.0003f});
    sketch.Echo(0.05f, 0.35f);
    return sketch.Finish(-20.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::NewSkill(int seed)
{
    SoundSketch sketch(0.5f, seed);
    sketch.Strike(0.0f, {360.0f, 0.6f, 0.007f, 1.5f});
    sketch.Rush(0.0f, {1500.0f, 0.8f, 0.3f, 0.002f});
    constexpr float hit = 0.15f;
    sketch.Strike(hit, {500.0f, 1.0f, 0.0085f, 1.8f});
    sketch.Strike(hit + 0.001f, {sketch.Vary(575.0f, 2.0f), 0.5f, 0.024f});
    sketch.Strike(hit + 0.001f, {914.0f, 0.25f, 0.016f});
    sketch.Rush(hit, {2300.0f, 0.7f, 0.7f, 0.0018f, 0.0003f});
    return sketch.Finish(-22.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Coins(int seed)
{
    SoundSketch sketch(0.3f, seed);
    float coin = sketch.Vary(1750.0f, 3.0f);
    for (auto [time, step] : {std::pair{0.0f, 1.0f}, {0.075f, 1.26f}}) {
        // Small plates, held: they click and hardly ring.
        for (auto [part, strength] : {std::pair{1.0f, 0.8f}, {2.32f, 0.4f}, {3.9f, 0.2f}}) {
            sketch.Strike(time, {coin * step * part, strength, 0.009f / part});
        }
        sketch.Rush(time, {4200.0f, 0.8f, 0.5f, 0.0015f, 0.0003f});
    }
    return sketch.Finish(-28.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Coin(int seed)
{
    SoundSketch sketch(0.2f, seed);
    float coin = sketch.Vary(2050.0f, 9.0f);
    for (auto [part, strength] : {std::pair{1.0f, 0.8f}, {2.32f, 0.35f}}) {
        sketch.Strike(0.0f, {coin * part, strength, 0.011f / part});
    }
    sketch.Rush(0.0f, {3800.0f, 0.8f, 0.4f, 0.0015f, 0.0003f});
    return sketch.Finish(-31.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Reward(int seed)
{
    SoundSketch sketch(1.3f, seed);
    float time = 0.0f;
    for (float pitch : {523.25f, 659.26f, 783.99f, 1046.5f}) {
        StrikeBar(sketch, time, pitch, pitch > 1000.0f ? 1.0f : 0.7f);
        time += sketch.Vary(0.085f, 6.0f);
    }
    sketch.Echo(0.08f, 0.7f, 4000.0f);
    return sketch.Finish(-26.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Success(int seed)
{
    SoundSketch sketch(0.8f, seed);
    StrikeBar(sketch, 0.0f, 587.33f, 0.7f);
    StrikeBar(sketch, sketch.Vary(0.1f, 5.0f), 880.0f, 1.0f);
    sketch.Echo(0.06f, 0.5f, 4000.0f);
    return sketch.Finish(-25.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Tick(int seed)
{
    SoundSketch sketch(0.15f, seed);
    sketch.Strike(0.0f, {880.0f, 1.0f, 0.012f, 1.1f});
    sketch.Strike(0.0f, {2350.0f, 0.35f, 0.006f});
    sketch.Rush(0.0f, {2400.0f, 0.9f, 0.3f, 0.002f, 0.0005f});
    return sketch.Finish(-26.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Clothes(int seed)
{
    SoundSketch sketch(0.55f, seed);
    sketch.Rush(0.0f, {700.0f, 0.7f, 0.7f, 0.028f, 0.05f, 1500.0f, 0.7f});
    sketch.Rush(0.14f, {900.0f, 0.7f, 1.0f, 0.022f, 0.012f, 520.0f, 0.8f});
    sketch.Rush(0.17f, {2600.0f, 0.7f, 0.2f, 0.04f, 0.02f, 1600.0f, 0.4f});
    return sketch.Finish(-27.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Strings(int seed)
{
    SoundSketch sketch(0.5f, seed);
    float time = 0.0f;
    for (int string = 0; string < 9; ++string) {
        // The middle ones are the longest.
        float length = 1.0f - 0.035f * static_cast<float>((string - 4) * (string - 4)) / 1.6f;
        float pitch = sketch.Vary(520.0f / length, 1.0f);
        sketch.Strike(time, {pitch, 0.6f, 0.022f});
        sketch.Strike(time, {pitch * 2.02f, 0.25f, 0.012f});
        sketch.Rush(time, {3300.0f, 0.9f, 0.16f, 0.002f, 0.0005f});
        time += sketch.Vary(0.021f, 15.0f);
    }
    return sketch.Finish(-24.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::BallCan(int seed)
{
    SoundSketch sketch(0.95f, seed);
    sketch.Rush(0.0f, {3300.0f, 1.4f, 0.5f, 0.003f, 0.0004f}); // the ring is lifted
    constexpr float open = 0.09f;
    sketch.Strike(open, {sketch.Vary(640.0f, 3.0f), 0.8f, 0.008f, 0.7f});
    sketch.Rush(open, {2500.0f, 0.7f, 0.9f, 0.006f, 0.0005f});
    sketch.Rush(open + 0.004f, {5200.0f, 0.7f, 0.75f, 0.085f, 0.012f, 3600.0f});
    return sketch.Finish(-24.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Purchase(int seed)
{
    SoundSketch sketch(0.45f, seed);
    sketch.Rush(0.0f, {900.0f, 1.2f, 0.2f, 0.02f, 0.04f, 600.0f});
    // The tube sounds lower the deeper the ball is.
    for (auto [time, pitch, strength] :
         {std::tuple{0.07f, 430.0f, 1.0f}, {0.155f, 395.0f, 0.45f}, {0.205f, 380.0f, 0.2f}}) {
        sketch.Strike(time, {sketch.Vary(pitch, 1.0f), strength, 0.017f, 1.25f});
        sketch.Strike(time, {pitch * 2.95f, 0.3f * strength, 0.009f});
        sketch.Rush(time, {1500.0f, 0.8f, 0.4f * strength, 0.002f});
    }
    return sketch.Finish(-23.0f);
}

InterfaceSynthesis::Clip InterfaceSynthesis::Refusal(int seed)
{
    SoundSketch sketch(0.35f, seed);
    sketch.Rush(0.0f, {750.0f, 0.8f, 1.3f, 0.016f, 0.002f, 420.0f});
    sketch.Strike(0.0f, {sketch.Vary(205.0f, 3.0f), 0.6f, 0.016f, 1.5f});
    sketch.Strike(0.0f, {sketch.Vary(640.0f, 3.0f), 0.45f, 0.012f, 1.3f});
    for (int part = 3; part <= 8; ++part) {
        auto n = static_cast<float>(part);
        sketch.Strike(0.003f, {88.0f * n, 0.3f / std::sqrt(n), 0.045f / std::sqrt(n)});
    }
    return sketch.Finish(-25.0f);
}

} // namespace Orvanne::Kestrune
