/*
 * Weighs each channel with two filters, sums the squares for every tenth of a second, and joins
 * four neighbouring tenths into one moment. The constructor does this once and keeps only the
 * moments, in decibels. `Of` then averages any stretch of them in two passes, so that pauses don't
 * pull the result down.
 */
#include "engine/audio/Loudness.h"

#include "engine/audio/AudioClip.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Orvanne {

namespace {

constexpr double Tenth = AudioClip::SampleRate / 10.0;
constexpr size_t TenthsInMoment = 4;
constexpr float Silence = -70.0f;

/// A filter of second order; the measures are the standard's, for any sample rate.
class Filter
{
public:
    /// Heads make high tones louder.
    static Filter Head()
    {
        // The tangent bends the corner frequency to fit the sample rate, as the bilinear transform
        // needs it.
        double k = std::tan(std::numbers::pi * 1681.974450955533 / AudioClip::SampleRate);
        double q = 0.7071752369554196;
        // About 4 decibels, or 1.58 times the amplitude, for the highest tones; the lowest pass
        // unchanged.
        double high = std::pow(10.0, 3.999843853973347 / 20.0);
        double band = std::pow(high, 0.4996667741545416);
        return {high + band * k / q + k * k, 2.0 * (k * k - high), high - band * k / q + k * k, k, q};
    }
    /// Low ones are hardly heard.
    static Filter Ear()
    {
        double k = std::tan(std::numbers::pi * 38.13547087602444 / AudioClip::SampleRate);
        double q = 0.5003270373238773;
        double whole = 1.0 + k / q + k * k;
        // The constructor divides by the same `whole`, which leaves 1, -2 and 1. They add up to 0,
        // so a constant offset is filtered out.
        return {whole, -2.0 * whole, whole, k, q};
    }

    double Pass(double sample)
    {
        double passed = _b0 * sample + _first;
        // Needs `_second` from the sample before, so it must come before the next line.
        _first = _b1 * sample - _a1 * passed + _second;
        _second = _b2 * sample - _a2 * passed;
        return passed;
    }

private:
    Filter(double b0, double b1, double b2, double k, double q)
    {
        double whole = 1.0 + k / q + k * k;
        _b0 = b0 / whole;
        _b1 = b1 / whole;
        _b2 = b2 / whole;
        _a1 = 2.0 * (k * k - 1.0) / whole;
        _a2 = (1.0 - k / q + k * k) / whole;
    }

    double _b0, _b1, _b2, _a1, _a2;
    double _first = 0.0;
    double _second = 0.0;
};

float Decibels(double power)
{
    // The small addend keeps the logarithm finite: no power at all gives about -120.7.
    return static_cast<float>(-0.691 + 10.0 * std::log10(power + 1e-12));
}

double MeanPower(std::span<const float> moments, float threshold)
{
    double sum = 0.0;
    int count = 0;
    for (float moment : moments) {
        if (moment > threshold) {
            // Undoes `Decibels`, because powers can be averaged and decibels can't.
            sum += std::pow(10.0, (moment + 0.691) / 10.0);
            ++count;
        }
    }
    return count > 0 ? sum / count : 0.0;
}

} // namespace

Loudness::Loudness(std::span<const float> samples)
{
    // The additional one takes an unfinished last tenth and keeps the index below within bounds.
    std::vector<double> tenths(static_cast<size_t>(static_cast<double>(samples.size()) / 2.0 / Tenth) + 1);
    for (size_t channel = 0; channel < 2; ++channel) {
        // Filters remember earlier samples, so each channel needs its own pair.
        Filter head = Filter::Head();
        Filter ear = Filter::Ear();
        for (size_t i = channel; i < samples.size(); i += 2) {
            double heard = ear.Pass(head.Pass(samples[i]));
            tenths[static_cast<size_t>(static_cast<double>(i) / 2.0 / Tenth)] += heard * heard / Tenth;
        }
    }
    // Moments overlap by three tenths. With fewer than four tenths there are none, and the
    // loudness comes out as about -120.7.
    for (size_t i = 0; i + TenthsInMoment <= tenths.size(); ++i) {
        double power = 0.0;
        for (size_t part = 0; part < TenthsInMoment; ++part) {
            power += tenths[i + part] / TenthsInMoment;
        }
        _moments.push_back(Decibels(power));
    }
}

float Loudness::Of(std::span<const float> moments)
{
    constexpr float farBelow = 10.0f;
    float all = Decibels(MeanPower(moments, Silence));
    // For moments of -20 and -40 the first pass gives about -23. Now only what is above -33
    // counts, and the result is -20.
    return Decibels(MeanPower(moments, std::max(Silence, all - farBelow)));
}

float Loudness::Between(double from, double to) const
{
    // From 10 to 15 takes the moments 100 to 149. `begin` is held to `end`, so a stretch behind
    // the last moment is empty and not out of bounds.
    size_t end = std::min(static_cast<size_t>(10.0 * to), _moments.size());
    size_t begin = std::min(static_cast<size_t>(10.0 * from), end);
    return Of(std::span(_moments).subspan(begin, end - begin));
}

} // namespace Orvanne
