#include "engine/audio/Limiter.h"

#include <algorithm>
#include <cmath>

namespace Orvanne {

namespace {

/// Between two samples, loudspeakers swing a little higher than both.
constexpr float Top = 0.82f;
/// How much of what it has turned down comes back with each block: half of it within 40 milliseconds.
constexpr float Recovery = 0.025f;

} // namespace

void Limiter::Process(float* samples, size_t moments)
{
    for (float* moment = samples; moment != samples + 2 * moments; moment += 2) {
        const float* heard = &_blocks[0].samples[2 * _at];
        float* coming = &_blocks[2].samples[2 * _at];
        coming[0] = moment[0];
        coming[1] = moment[1];
        _blocks[2].peak = std::max({_blocks[2].peak, std::fabs(moment[0]), std::fabs(moment[1])});
        moment[0] = _gain * heard[0];
        moment[1] = _gain * heard[1];
        _gain += _step;
        if (++_at == Length) {
            Turn();
        }
    }
}

/// The gain goes in a straight line through each block. Where two meet it is as low as both of them need.
void Limiter::Turn()
{
    std::rotate(_blocks.begin(), _blocks.begin() + 1, _blocks.end());
    _blocks[2].peak = 0.0f;
    _at = 0;
    float loudest = std::max({_blocks[0].peak, _blocks[1].peak, Top});
    float end = std::min(Top / loudest, _gain + Recovery * (1.0f - _gain));
    _step = (end - _gain) / static_cast<float>(Length);
}

} // namespace Orvanne
