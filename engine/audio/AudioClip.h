#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace Orvanne {

struct AudioBuffer;

/// A sound of one channel, kept as loudspeakers take it.
class AudioClip
{
public:
    static constexpr int SampleRate = 44100;

    explicit AudioClip(std::vector<int16_t> samples) : _samples(std::move(samples)) {}
    /// From -1 to 1.
    explicit AudioClip(const std::vector<float>& samples);

    const std::vector<int16_t>& Samples() const { return _samples; }
    /// In seconds.
    float Length() const { return static_cast<float>(_samples.size()) / SampleRate; }

private:
    friend class AudioDevice;

    std::vector<int16_t> _samples;
    /// What the device keeps of it.
    mutable std::shared_ptr<AudioBuffer> _buffer;
};

} // namespace Orvanne
