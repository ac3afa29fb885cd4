#include "engine/audio/AudioClip.h"

namespace Orvanne {

AudioClip::AudioClip(const std::vector<float>& samples) : _samples(samples.size())
{
    std::transform(samples.begin(), samples.end(), _samples.begin(), [](float sample) {
        return static_cast<int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767.0f));
    });
}

} // namespace Orvanne
