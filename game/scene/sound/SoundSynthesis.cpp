#include "game/scene/sound/SoundSynthesis.h"

#include "engine/math/Random.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float Rate = AudioClip::SampleRate;

std::vector<float> Silence(float seconds)
{
    return std::vector<float>(static_cast<size_t>(seconds * Rate));
}

/// Lets a band of frequencies through.
class Band
{
public:
    Band(float frequency, float sharpness)
        : _step(2.0f * std::sin(Pi * std::min(frequency, Rate / 6.0f) / Rate))
        , _damping(1.0f / sharpness)
    {
    }
    float operator()(float input)
    {
        _low += _step * _band;
        _band += _step * (input - _low - _damping * _band);
        return _band;
    }

private:
    float _step;
    float _damping;
    float _low = 0.0f;
    float _band = 0.0f;
};

float Noise(UniformRandom& random) { return random.Range(-1.0f, 1.0f); }

void AddTone(std::vector<float>& sound, float frequency, float strength, float halfLife)
{
    for (size_t i = 0; i < sound.size(); ++i) {
        float time = static_cast<float>(i) / Rate;
        sound[i] += strength * std::sin(2.0f * Pi * frequency * time) * std::exp2(-time / halfLife);
    }
}

void AddBurst(std::vector<float>& sound, size_t start, Band band, float strength, float halfLife, UniformRandom& random)
{
    auto length = static_cast<size_t>(halfLife * 9.0f * Rate);
    for (size_t i = 0; i < length && start + i < sound.size(); ++i) {
        sound[start + i] += strength * band(Noise(random)) * std::exp2(-static_cast<float>(i) / Rate / halfLife);
    }
}

SoundSynthesis::Clip Finish(std::vector<float> sound, float loudness)
{
    float peak = 1e-6f;
    for (float sample : sound) {
        peak = std::max(peak, std::fabs(sample));
    }
    for (float& sample : sound) {
        sample *= loudness / peak;
    }
    return std::make_shared<AudioClip>(std::move(sound));
}

} // namespace

SoundSynthesis::Clip SoundSynthesis::RacketHit(const Stroke& stroke)
{
    UniformRandom random(stroke.seed);
    std::vector<float> sound = Silence(0.22f);
    AddBurst(sound, 0, Band(1400.0f + 1600.0f * stroke.hardness, 1.2f), 0.9f * stroke.hardness + 0.25f, 0.004f, random);
    AddTone(sound, stroke.knock, 0.9f, 0.014f);
    AddTone(sound, stroke.knock * 1.9f, 0.4f, 0.009f);
    AddTone(sound, stroke.ring, 0.35f, 0.022f);
    AddTone(sound, stroke.ring * 2.76f, 0.12f * stroke.hardness, 0.012f);
    return Finish(std::move(sound), 0.55f + 0.4f * stroke.hardness);
}

SoundSynthesis::Clip SoundSynthesis::Bounce(float softness, int seed)
{
    UniformRandom random(seed);
    std::vector<float> sound = Silence(0.16f);
    AddTone(sound, 150.0f - 40.0f * softness + random.Range(-8.0f, 8.0f), 1.0f, 0.012f);
    AddTone(sound, 330.0f - 90.0f * softness, 0.4f, 0.007f);
    AddBurst(sound, 0, Band(900.0f - 500.0f * softness, 0.9f), 0.5f, 0.006f + 0.006f * softness, random);
    return Finish(std::move(sound), 0.6f);
}

SoundSynthesis::Clip SoundSynthesis::Net(int seed)
{
    UniformRandom random(seed);
    std::vector<float> sound = Silence(0.45f);
    AddBurst(sound, 0, Band(260.0f, 1.6f), 1.0f, 0.035f, random);
    AddBurst(sound, static_cast<size_t>(0.03f * Rate), Band(800.0f, 2.5f), 0.2f, 0.05f, random);
    return Finish(std::move(sound), 0.6f);
}

SoundSynthesis::Clip SoundSynthesis::Applause(float clapsPerSecond, float seconds, int seed)
{
    UniformRandom random(seed);
    std::vector<float> sound = Silence(seconds);
    auto claps = static_cast<int>(clapsPerSecond * seconds);
    for (int i = 0; i < claps; ++i) {
        float moment = random.Value();
        // Many begin at once, and the last ones stop one by one.
        float eagerness = Clamp01(moment / 0.08f) * Clamp01((1.0f - moment) / 0.45f);
        if (random.Value() > eagerness) {
            continue;
        }
        float distance = random.Range(0.15f, 1.0f);
        Band hands(random.Range(700.0f, 2300.0f), random.Range(3.0f, 6.0f));
        AddBurst(sound, static_cast<size_t>(moment * static_cast<float>(sound.size())), hands, 0.25f / distance,
                 random.Range(0.003f, 0.007f), random);
    }
    return Finish(std::move(sound), 0.8f);
}

SoundSynthesis::Clip SoundSynthesis::Disappointment(int seed)
{
    UniformRandom random(seed);
    constexpr float seconds = 1.7f;
    std::vector<float> sound = Silence(seconds);
    for (int person = 0; person < 40; ++person) {
        float pitch = random.Value() < 0.6f ? random.Range(105.0f, 160.0f) : random.Range(185.0f, 260.0f);
        float start = random.Range(0.0f, 0.22f);
        float length = random.Range(0.7f, 1.3f);
        float fall = random.Range(0.12f, 0.3f);
        Band mouth(random.Range(430.0f, 560.0f), 3.0f);
        Band throat(random.Range(820.0f, 980.0f), 4.0f);
        float phase = random.Value();
        for (auto i = static_cast<size_t>(start * Rate); i < sound.size(); ++i) {
            float time = std::max(0.0f, static_cast<float>(i) / Rate - start);
            if (time > length) {
                break;
            }
            phase += pitch * (1.0f - fall * time / length) / Rate;
            phase -= std::floor(phase);
            float breath = 0.08f * Noise(random);
            float voice = (2.0f * phase - 1.0f) * 0.5f + breath;
            float loudness = std::sin(Pi * std::pow(time / length, 0.6f));
            sound[i] += loudness * (mouth(voice) + 0.5f * throat(voice));
        }
    }
    return Finish(std::move(sound), 0.7f);
}

SoundSynthesis::Clip SoundSynthesis::Ambience(float seconds, int seed)
{
    UniformRandom random(seed);
    constexpr float overlap = 1.0f;
    std::vector<float> sound = Silence(seconds + overlap);
    for (int group = 0; group < 9; ++group) {
        Band voices(random.Range(200.0f, 700.0f), 7.0f);
        float beat = random.Range(0.25f, 0.9f);
        float shift = random.Range(0.0f, 10.0f);
        for (size_t i = 0; i < sound.size(); ++i) {
            float time = static_cast<float>(i) / Rate;
            float talk = 0.6f + 0.4f * std::sin(2.0f * Pi * (beat * time + shift)) * std::sin(2.0f * Pi * 0.37f * time + shift);
            sound[i] += talk * voices(Noise(random));
        }
    }
    auto length = static_cast<size_t>(seconds * Rate);
    for (size_t i = 0; length + i < sound.size(); ++i) {
        float in = static_cast<float>(i) / (overlap * Rate);
        sound[i] = sound[i] * in + sound[length + i] * (1.0f - in);
    }
    sound.resize(length);
    return Finish(std::move(sound), 0.35f);
}

} // namespace Orvanne::Kestrune
