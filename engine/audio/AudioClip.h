#pragma once

#include <memory>
#include <vector>

namespace Orvanne {

/// A sound: one channel of samples from -1 to 1.
class AudioClip
{
public:
    static constexpr int SampleRate = 44100;

    explicit AudioClip(std::vector<float> samples) : _samples(std::move(samples)) {}

    const std::vector<float>& Samples() const { return _samples; }
    /// In seconds.
    float Length() const { return static_cast<float>(_samples.size()) / SampleRate; }

private:
    friend class AudioDevice;

    std::vector<float> _samples;
    mutable unsigned _buffer = 0;
    mutable int _deviceNumber = 0;
};

} // namespace Orvanne
