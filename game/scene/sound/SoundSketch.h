#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/math/Random.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Lets a band of frequencies through, as a mouth or a hollow hand does.
class SoundBand
{
public:
    SoundBand(float frequency, float sharpness) : _damping(1.0f / sharpness) { Tune(frequency); }

    void Tune(float frequency);
    float operator()(float input)
    {
        _low += _step * _band;
        _band += _step * (input - _low - _damping * _band);
        return _band * _damping;
    }

private:
    float _step = 0.0f;
    float _damping;
    float _low = 0.0f;
    float _band = 0.0f;
};

/// A sound in the making: struck things, rushing air and voices laid over each other. Times are in seconds, frequencies
/// in hertz, strengths are amplitudes. Whatever fades has lost half of its strength after each `halfLife`.
class SoundSketch
{
public:
    static constexpr float Rate = AudioClip::SampleRate;

    SoundSketch(float seconds, int seed) : _samples(static_cast<size_t>(seconds * Rate)), _random(seed) {}

    UniformRandom& Random() { return _random; }
    float Length() const { return static_cast<float>(_samples.size()) / Rate; }
    const std::vector<float>& Samples() const { return _samples; }
    /// Up to so many hundredths more or less.
    float Vary(float value, float hundredths)
    {
        return value * (1.0f + 0.01f * _random.Range(-hundredths, hundredths));
    }

    struct Tone
    {
        float frequency = 440.0f;
        float strength = 1.0f;
        float halfLife = 0.01f;
        /// Things that bend begin so many times higher, and are back after a few milliseconds.
        float bend = 1.0f;
    };
    void Strike(float time, const Tone& tone);

    struct Air
    {
        float frequency = 1000.0f;
        float sharpness = 1.0f;
        float strength = 1.0f;
        float halfLife = 0.01f;
        float attack = 0.0005f;
        /// Where the frequency has gone after four half-lives.
        float end = 0.0f;
        /// 1 is smooth; below it only that share of the grains is left, and it crackles.
        float density = 1.0f;
    };
    void Rush(float time, const Air& air);

    struct Whistle
    {
        float length = 0.1f;
        /// It glides from one to the other.
        float from = 2000.0f;
        float to = 2000.0f;
        float strength = 1.0f;
    };
    void Sing(float time, const Whistle& whistle);

    struct Voice
    {
        float length = 0.3f;
        float pitch = 150.0f;
        /// Times the pitch, in the middle and at the end.
        float middle = 1.0f;
        float end = 0.9f;
        /// What the mouth and the throat let through, at the beginning and at the end.
        float mouth = 500.0f;
        float mouthEnd = 500.0f;
        float throat = 1100.0f;
        float throatEnd = 1100.0f;
        /// 0 is a clear voice, 1 only breath.
        float breath = 0.1f;
        float strength = 1.0f;
        float attack = 0.04f;
    };
    void Speak(float time, const Voice& voice);

    void Add(const SoundSketch& other, float time, float strength);
    /// Far things have lost what is above this frequency.
    void Dull(float frequency);
    /// What walls send back: as strong as `share`, and gone after so many seconds. They stand some ten metres away,
    /// times `size`.
    void Echo(float share, float seconds, float brightness = 3000.0f, float size = 1.0f);
    /// The end goes over into the beginning, so it is shorter afterwards by that time.
    void CloseLoop(float seconds);

    /// As loud as that in its loudest twentieth of a second, in decibels of full scale as ears weigh them. Silence at
    /// the end is cut off.
    std::shared_ptr<const AudioClip> Finish(float loudness) const;
    std::shared_ptr<const AudioClip> FinishLoop(float loudness) const;

private:
    float Noise() { return _random.Range(-1.0f, 1.0f); }
    size_t At(float time) const { return std::min(static_cast<size_t>(std::max(time, 0.0f) * Rate), _samples.size()); }
    /// What to multiply with to reach that loudness without going over the top.
    float GainFor(float loudness) const;

    std::vector<float> _samples;
    UniformRandom _random;
};

} // namespace Orvanne::Kestrune
