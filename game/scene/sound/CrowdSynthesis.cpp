#include "game/scene/sound/CrowdSynthesis.h"

#include "game/scene/sound/SoundSketch.h"

namespace Orvanne::Kestrune {

namespace {

/// How far its walls stand.
constexpr float Stadium = 2.3f;

/// Of a man or a woman, in hertz.
float PitchOf(UniformRandom& random)
{
    return random.Value() < 0.55f ? random.Range(95.0f, 150.0f) : random.Range(175.0f, 250.0f);
}

/// Near ones are heard one by one, most are far.
float NearnessOf(UniformRandom& random)
{
    float nearness = random.Value();
    return 0.12f + 0.88f * nearness * nearness * nearness;
}

void AddClapping(SoundSketch& sketch, float seconds)
{
    UniformRandom& random = sketch.Random();
    // Palm on palm sounds dark, fingers on palm bright.
    float hands = 520.0f * std::pow(4.6f, random.Value());
    float sharpness = random.Range(1.2f, 3.0f);
    float nearness = std::min(NearnessOf(random), 0.4f); // else one pair of hands sets the beat
    float between = 1.0f / random.Range(2.9f, 4.8f);
    float start = 0.05f + 0.6f * random.Value() * random.Value();
    float stop = seconds * (0.5f + 0.42f * std::sqrt(random.Value()));
    for (float time = start; time < stop; time += between * random.Range(0.92f, 1.08f)) {
        float tired = 1.0f - 0.55f * Clamp01((time - start) / (stop - start));
        // The stands are faded in: the first claps must be heard all the same.
        float eager = 1.0f + 1.4f * Clamp01(1.0f - time / 1.5f);
        float strength = nearness * tired * eager * random.Range(0.75f, 1.0f);
        sketch.Rush(time, {sketch.Vary(hands, 6.0f), sharpness, strength, 0.0042f, 0.0004f});
    }
}

void AddCheer(SoundSketch& sketch, float seconds)
{
    UniformRandom& random = sketch.Random();
    bool isYeah = random.Value() < 0.5f;
    float time = 0.1f + (seconds * 0.45f) * random.Value() * random.Value();
    SoundSketch::Voice voice{.length = random.Range(0.5f, 1.3f),
                             .pitch = PitchOf(random) * random.Range(1.5f, 1.9f),
                             .middle = random.Range(1.1f, 1.35f),
                             .end = random.Range(0.8f, 1.0f)};
    voice.mouth = isYeah ? 480.0f : 380.0f;
    voice.mouthEnd = isYeah ? 720.0f : 420.0f;
    voice.throat = isYeah ? 1900.0f : 820.0f;
    voice.throatEnd = isYeah ? 1350.0f : 950.0f;
    voice.breath = 0.2f;
    voice.strength = 0.35f * NearnessOf(random);
    sketch.Speak(time, voice);
}

} // namespace

CrowdSynthesis::Clip CrowdSynthesis::Applause(int people, int cheers, float seconds, float loudness, int seed)
{
    SoundSketch sketch(seconds, seed);
    for (int cheer = 0; cheer < cheers; ++cheer) {
        AddCheer(sketch, seconds);
    }
    sketch.Dull(2600.0f);
    for (int person = 0; person < people; ++person) {
        AddClapping(sketch, seconds);
    }
    sketch.Echo(0.16f, 0.9f, 2600.0f, Stadium);
    return sketch.Finish(loudness);
}

CrowdSynthesis::Clip CrowdSynthesis::Gasp(int seed)
{
    SoundSketch sketch(0.9f, seed);
    UniformRandom& random = sketch.Random();
    for (int person = 0; person < 45; ++person) {
        float voiced = random.Value() < 0.6f ? 0.45f : 0.9f;
        sketch.Speak(random.Range(0.0f, 0.12f), {.length = random.Range(0.22f, 0.42f),
                                                 .pitch = PitchOf(random) * 1.25f,
                                                 .middle = 1.15f,
                                                 .end = 1.05f,
                                                 .mouth = random.Range(560.0f, 680.0f),
                                                 .mouthEnd = random.Range(450.0f, 520.0f),
                                                 .throat = random.Range(1050.0f, 1250.0f),
                                                 .throatEnd = random.Range(850.0f, 950.0f),
                                                 .breath = voiced,
                                                 .strength = NearnessOf(random),
                                                 .attack = 0.07f});
        sketch.Rush(random.Range(0.0f, 0.1f),
                    {random.Range(2600.0f, 5200.0f), 0.8f, 0.2f * NearnessOf(random), 0.07f, 0.06f}); // drawn in
    }
    sketch.Dull(4800.0f);
    sketch.Echo(0.16f, 0.8f, 2200.0f, Stadium);
    return sketch.Finish(-21.0f);
}

CrowdSynthesis::Clip CrowdSynthesis::Sigh(int seed)
{
    SoundSketch sketch(2.3f, seed);
    UniformRandom& random = sketch.Random();
    for (int person = 0; person < 60; ++person) {
        sketch.Speak(random.Range(0.0f, 0.28f), {.length = random.Range(0.7f, 1.4f),
                                                 .pitch = PitchOf(random) * 1.2f,
                                                 .middle = random.Range(0.98f, 1.08f),
                                                 .end = random.Range(0.62f, 0.75f),
                                                 .mouth = random.Range(480.0f, 560.0f),
                                                 .mouthEnd = random.Range(370.0f, 430.0f),
                                                 .throat = random.Range(860.0f, 960.0f),
                                                 .throatEnd = random.Range(740.0f, 820.0f),
                                                 .breath = random.Range(0.12f, 0.4f),
                                                 .strength = NearnessOf(random),
                                                 .attack = 0.12f});
        sketch.Rush(random.Range(0.1f, 0.5f),
                    {random.Range(1800.0f, 4200.0f), 0.7f, 0.14f * NearnessOf(random), 0.22f, 0.15f}); // let out
    }
    sketch.Dull(4200.0f);
    sketch.Echo(0.16f, 0.9f, 2000.0f, Stadium);
    return sketch.Finish(-26.0f);
}

CrowdSynthesis::Clip CrowdSynthesis::Call(int seed)
{
    SoundSketch sketch(0.9f, seed);
    UniformRandom& random = sketch.Random();
    float length = random.Range(0.30f, 0.38f);
    // From "a" to "u", and a short "t".
    sketch.Speak(0.0f, {.length = length,
                        .pitch = PitchOf(random) * 1.4f,
                        .middle = 1.12f,
                        .end = 0.82f,
                        .mouth = 770.0f,
                        .mouthEnd = 390.0f,
                        .throat = 1260.0f,
                        .throatEnd = 820.0f,
                        .breath = 0.08f,
                        .strength = 1.0f,
                        .attack = 0.02f});
    sketch.Rush(length + 0.035f, {4200.0f, 0.9f, 0.75f, 0.014f, 0.002f});
    sketch.Dull(7000.0f);
    sketch.Echo(0.2f, 0.9f, 2600.0f, Stadium);
    return sketch.Finish(-27.5f);
}

CrowdSynthesis::Clip CrowdSynthesis::Effort(bool isWoman, int seed)
{
    SoundSketch sketch(0.6f, seed);
    UniformRandom& random = sketch.Random();
    float mouth = isWoman ? 1.17f : 1.0f;
    // More breath than voice: from "hah" to "huh".
    sketch.Speak(0.0f, {.length = random.Range(0.14f, 0.25f),
                        .pitch = (isWoman ? 245.0f : 135.0f) * random.Range(0.94f, 1.1f),
                        .middle = 1.1f,
                        .end = 0.72f,
                        .mouth = random.Range(600.0f, 720.0f) * mouth,
                        .mouthEnd = 470.0f * mouth,
                        .throat = random.Range(1100.0f, 1250.0f) * mouth,
                        .throatEnd = 980.0f * mouth,
                        .breath = random.Range(0.5f, 0.8f),
                        .attack = 0.018f});
    sketch.Rush(0.0f, {1900.0f * mouth, 0.8f, 0.3f, 0.05f, 0.015f, 1200.0f});
    sketch.Dull(5200.0f);
    sketch.Echo(0.04f, 0.5f);
    return sketch.Finish(-30.0f);
}

CrowdSynthesis::Clip CrowdSynthesis::Murmur(float seconds, int seed)
{
    constexpr float overlap = 1.5f;
    constexpr int talkers = 34;
    // What mouth and throat let through for a, e, i, o, u.
    constexpr std::pair<float, float> vowels[] = {
        {700.0f, 1200.0f}, {450.0f, 1900.0f}, {300.0f, 2200.0f}, {470.0f, 850.0f}, {340.0f, 750.0f}};
    SoundSketch sketch(seconds + overlap, seed);
    UniformRandom& random = sketch.Random();
    for (int talker = 0; talker < talkers; ++talker) {
        float pitch = PitchOf(random);
        float nearness = NearnessOf(random);
        for (float time = random.Range(-2.0f, 1.0f); time < sketch.Length();) {
            float end = time + random.Range(0.7f, 2.6f);
            for (float start = time; time < end;) {
                auto [mouth, throat] = vowels[random.Range(0, 5)];
                auto [mouthEnd, throatEnd] = vowels[random.Range(0, 5)];
                float length = random.Range(0.1f, 0.27f);
                // A sentence falls towards its end.
                float tune = pitch * (1.12f - 0.2f * (time - start) / (end - start)) * random.Range(0.94f, 1.08f);
                if (time >= 0.0f) {
                    sketch.Speak(time, {.length = length,
                                        .pitch = tune,
                                        .middle = random.Range(0.92f, 1.12f),
                                        .end = random.Range(0.85f, 1.05f),
                                        .mouth = mouth,
                                        .mouthEnd = Lerp(mouth, mouthEnd, 0.5f),
                                        .throat = throat,
                                        .throatEnd = Lerp(throat, throatEnd, 0.5f),
                                        .breath = 0.3f,
                                        .strength = nearness * random.Range(0.5f, 1.0f),
                                        .attack = 0.03f});
                    if (random.Value() < 0.4f) {
                        sketch.Rush(time + length * 0.9f,
                                    {random.Range(2400.0f, 5600.0f), 1.2f, 0.3f * nearness, 0.015f, 0.02f}); // s, t, k
                    }
                }
                time += length * random.Range(0.8f, 1.2f);
            }
            time += random.Range(0.3f, 2.4f);
        }
    }
    sketch.Dull(4200.0f);
    sketch.Echo(0.3f, 0.8f, 2400.0f, Stadium);
    sketch.CloseLoop(overlap);
    return sketch.FinishLoop(-28.5f);
}

} // namespace Orvanne::Kestrune
