#include "game/scene/sound/SoundSketch.h"

#include "engine/math/Math.h"

#include <array>

namespace Orvanne::Kestrune {

namespace {

constexpr float Rate = SoundSketch::Rate;

/// What a fading thing is multiplied with from sample to sample.
float FadeOf(float halfLife)
{
    return std::exp2(-1.0f / (halfLife * Rate));
}

/// Rounds the corner of a saw's tooth, which would ring at frequencies that aren't there.
float Corner(float phase, float step)
{
    if (phase < step) {
        float x = phase / step;
        return x + x - x * x - 1.0f;
    }
    if (phase > 1.0f - step) {
        float x = (phase - 1.0f) / step;
        return x * x + x + x + 1.0f;
    }
    return 0.0f;
}

/// Leaves quiet samples as they are and bends loud ones, so that none goes over the top. Ears take that for power.
float Bound(float sample)
{
    constexpr float free = 0.5f;
    float over = std::fabs(sample) - free;
    return over <= 0.0f ? sample : std::copysign(free + (1.0f - free) * std::tanh(over / (1.0f - free)), sample);
}

} // namespace

void SoundBand::Tune(float frequency)
{
    _step = 2.0f * std::sin(Pi * std::min(frequency, Rate / 6.0f) / Rate);
}

void SoundSketch::Strike(float time, const Tone& tone)
{
    constexpr float attack = 0.0006f;
    constexpr float timeToStraighten = 0.004f;
    float phase = 0.0f;
    float strength = tone.strength;
    float bend = tone.bend - 1.0f;
    float fade = FadeOf(tone.halfLife);
    float straighten = FadeOf(timeToStraighten);
    size_t start = At(time);
    size_t end = At(time + 12.0f * tone.halfLife);
    for (size_t i = start; i < end; ++i) {
        float rise = std::min(static_cast<float>(i - start) / (attack * Rate), 1.0f);
        _samples[i] += rise * strength * std::sin(2.0f * Pi * phase);
        phase += tone.frequency * (1.0f + bend) / Rate;
        phase -= std::floor(phase);
        strength *= fade;
        bend *= straighten;
    }
}

void SoundSketch::Rush(float time, const Air& air)
{
    SoundBand band(air.frequency, air.sharpness);
    float fade = FadeOf(air.halfLife);
    float strength = air.strength * 2.0f;
    float toEnd = air.end > 0.0f ? std::pow(air.end / air.frequency, 1.0f / (4.0f * air.halfLife * Rate)) : 1.0f;
    float frequency = air.frequency;
    // Real air swallows what is high above.
    float soft = 1.0f - std::exp(-2.0f * Pi * std::clamp(2.5f * frequency, 2500.0f, 8000.0f) / Rate);
    float grain = 0.0f;
    float smooth = 0.0f;
    float smoother = 0.0f;
    size_t start = At(time);
    size_t end = At(time + air.attack + 11.0f * air.halfLife);
    size_t loudest = At(time + air.attack);
    for (size_t i = start; i < end; ++i) {
        if (air.end > 0.0f && (i - start) % 32 == 0) {
            band.Tune(frequency);
        }
        frequency *= toEnd;
        grain = air.density >= 1.0f || _random.Value() < air.density ? Noise() : grain * 0.6f;
        smooth += soft * (grain - smooth);
        smoother += soft * (smooth - smoother);
        float rise = i < loudest ? static_cast<float>(i - start) / (air.attack * Rate) : 1.0f;
        _samples[i] += rise * strength * band(smoother);
        if (i >= loudest) {
            strength *= fade;
        }
    }
}

void SoundSketch::Sing(float time, const Whistle& whistle)
{
    float phase = 0.0f;
    size_t start = At(time);
    size_t end = At(time + whistle.length);
    for (size_t i = start; i < end; ++i) {
        float share = static_cast<float>(i - start) / static_cast<float>(end - start);
        float swell = std::sin(Pi * std::sqrt(share));
        _samples[i] += whistle.strength * swell * swell * std::sin(2.0f * Pi * phase);
        phase += Lerp(whistle.from, whistle.to, share) / Rate;
        phase -= std::floor(phase);
    }
}

void SoundSketch::Speak(float time, const Voice& voice)
{
    SoundBand mouth(voice.mouth, 5.0f);
    SoundBand throat(voice.throat, 7.0f);
    float phase = _random.Value();
    size_t start = At(time);
    size_t end = At(time + voice.length);
    float step = 0.0f;
    float loudness = 0.0f;
    for (size_t i = start; i < end; ++i) {
        if ((i - start) % 32 == 0) {
            float share = static_cast<float>(i - start) / (voice.length * Rate);
            float pitch = share < 0.5f ? Lerp(1.0f, voice.middle, 2.0f * share)
                                       : Lerp(voice.middle, voice.end, 2.0f * share - 1.0f);
            step = voice.pitch * pitch * (1.0f + 0.012f * Noise()) / Rate;
            mouth.Tune(Lerp(voice.mouth, voice.mouthEnd, share));
            throat.Tune(Lerp(voice.throat, voice.throatEnd, share));
            float in = Clamp01(share * voice.length / voice.attack);
            float out = Clamp01((1.0f - share) * 2.5f);
            loudness = voice.strength * in * out * out * (3.0f - 2.0f * out);
        }
        phase += step;
        phase -= std::floor(phase);
        float chords = 2.0f * phase - 1.0f - Corner(phase, step);
        float source = Lerp(chords, Noise(), voice.breath);
        _samples[i] += loudness * (mouth(source) + throat(source));
    }
}

void SoundSketch::Add(const SoundSketch& other, float time, float strength)
{
    size_t start = At(time);
    size_t count = std::min(other._samples.size(), _samples.size() - start);
    for (size_t i = 0; i < count; ++i) {
        _samples[start + i] += strength * other._samples[i];
    }
}

void SoundSketch::Dull(float frequency)
{
    float share = 1.0f - std::exp(-2.0f * Pi * frequency / Rate);
    float first = 0.0f;
    float second = 0.0f;
    for (float& sample : _samples) {
        first += share * (sample - first);
        second += share * (first - second);
        sample = second;
    }
}

void SoundSketch::Echo(float share, float seconds, float brightness, float size)
{
    // Eight ways around the court, each of which feeds all others.
    constexpr std::array<size_t, 8> ways{887, 1151, 1361, 1597, 1873, 2161, 2503, 2887};
    std::array<std::vector<float>, 8> delays;
    std::array<float, 8> losses{};
    std::array<float, 8> dull{};
    for (size_t way = 0; way < ways.size(); ++way) {
        delays[way].resize(static_cast<size_t>(static_cast<float>(ways[way]) * size));
        losses[way] = std::pow(10.0f, -3.0f * static_cast<float>(delays[way].size()) / (seconds * Rate));
    }
    float brightShare = 1.0f - std::exp(-2.0f * Pi * brightness / Rate);
    constexpr float lowest = 260.0f; // bass goes out between the stands
    float boomShare = 1.0f - std::exp(-2.0f * Pi * lowest / Rate);
    float boom = 0.0f;
    std::array<size_t, 8> places{};
    for (float& sample : _samples) {
        float sum = 0.0f;
        std::array<float, 8> back;
        for (size_t way = 0; way < ways.size(); ++way) {
            dull[way] += brightShare * (delays[way][places[way]] - dull[way]);
            back[way] = dull[way] * losses[way];
            sum += back[way];
        }
        float heard = 0.0f;
        for (size_t way = 0; way < ways.size(); ++way) {
            heard += way % 2 == 0 ? back[way] : -back[way];
            delays[way][places[way]] = sample + back[way] - 0.25f * sum;
            places[way] = places[way] + 1 == delays[way].size() ? 0 : places[way] + 1;
        }
        boom += boomShare * (heard - boom);
        sample += share * (heard - boom);
    }
}

void SoundSketch::CloseLoop(float seconds)
{
    size_t overlap = At(seconds);
    size_t length = _samples.size() - overlap;
    for (size_t i = 0; i < overlap; ++i) {
        // Different noises keep their strength when their squares add up to one.
        float in = static_cast<float>(i) / static_cast<float>(overlap);
        _samples[i] = _samples[i] * std::sqrt(in) + _samples[length + i] * std::sqrt(1.0f - in);
    }
    _samples.resize(length);
}

float SoundSketch::GainFor(float loudness) const
{
    constexpr float ceiling = 1.8f;  // `Bound` bends it down
    constexpr float lowest = 250.0f; // ears, and phones even more, hardly hear what is below
    const auto window = static_cast<size_t>(0.05f * Rate);
    float share = 1.0f - std::exp(-2.0f * Pi * lowest / Rate);
    float low = 0.0f;
    float peak = 1e-6f;
    double sum = 0.0;
    double loudest = 1e-12;
    std::vector<float> squares(_samples.size());
    for (size_t i = 0; i < _samples.size(); ++i) {
        low += share * (_samples[i] - low);
        squares[i] = (_samples[i] - low) * (_samples[i] - low);
        sum += squares[i] - (i >= window ? squares[i - window] : 0.0f);
        loudest = std::max(loudest, sum);
        peak = std::max(peak, std::fabs(_samples[i]));
    }
    auto now = static_cast<float>(std::sqrt(loudest / static_cast<double>(window)));
    return std::min(std::pow(10.0f, loudness / 20.0f) / now, ceiling / peak);
}

std::shared_ptr<const AudioClip> SoundSketch::Finish(float loudness) const
{
    constexpr float silence = 0.0007f;
    constexpr float fadeTime = 0.02f;
    std::vector<float> sound = _samples;
    float gain = GainFor(loudness);
    for (float& sample : sound) {
        sample = Bound(sample * gain);
    }
    while (!sound.empty() && std::fabs(sound.back()) < silence) {
        sound.pop_back();
    }
    size_t fade = std::min(static_cast<size_t>(fadeTime * Rate), sound.size());
    for (size_t i = 0; i < fade; ++i) {
        sound[sound.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
    }
    return std::make_shared<AudioClip>(std::move(sound));
}

std::shared_ptr<const AudioClip> SoundSketch::FinishLoop(float loudness) const
{
    std::vector<float> sound = _samples;
    float gain = GainFor(loudness);
    for (float& sample : sound) {
        sample = Bound(sample * gain);
    }
    return std::make_shared<AudioClip>(std::move(sound));
}

} // namespace Orvanne::Kestrune
