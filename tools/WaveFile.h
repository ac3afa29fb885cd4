#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/data/Bytes.h"

#include <cstring>
#include <span>
#include <stdexcept>
#include <string_view>
#include <vector>

namespace Orvanne::Tools {

/// A sound as every player and editor reads it. Samples are kept as they are: what is louder than 1 stays visible.
inline Bytes WaveFile(std::span<const float> samples, uint16_t channels)
{
    Bytes file;
    auto number = [&file](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) {
            file.push_back(static_cast<uint8_t>(value >> (8 * i)));
        }
    };
    auto word = [&file](std::string_view text) { file.insert(file.end(), text.begin(), text.end()); };
    constexpr uint32_t sampleSize = sizeof(float);
    auto size = static_cast<uint32_t>(samples.size_bytes());
    word("RIFF");
    number(36 + size, 4);
    word("WAVEfmt ");
    number(16, 4);
    number(3, 2); // numbers with a point
    number(channels, 2);
    number(AudioClip::SampleRate, 4);
    number(AudioClip::SampleRate * channels * sampleSize, 4);
    number(channels * sampleSize, 2);
    number(8 * sampleSize, 2);
    word("data");
    number(size, 4);
    file.resize(file.size() + size);
    std::memcpy(file.data() + file.size() - size, samples.data(), size);
    return file;
}

/// Of a file that was made so.
inline std::vector<float> SamplesOf(const Bytes& waveFile)
{
    constexpr size_t header = 44;
    if (waveFile.size() <= header) {
        throw std::invalid_argument("There is nothing to hear in it");
    }
    std::vector<float> samples((waveFile.size() - header) / sizeof(float));
    std::memcpy(samples.data(), waveFile.data() + header, samples.size() * sizeof(float));
    return samples;
}

} // namespace Orvanne::Tools
