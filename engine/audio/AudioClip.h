#pragma once

#include <memory>
#include <vector>

namespace Orvanne {

struct AudioBuffer;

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
    /// What the device keeps of it.
    mutable std::shared_ptr<AudioBuffer> _buffer;
};

} // namespace Orvanne
