#pragma once

#include <span>
#include <vector>

namespace Orvanne {

/// How loud people hear something, in LUFS as broadcasters measure it (ITU-R BS.1770): low tones count less than high
/// ones, and for the whole only what isn't silence or far below the rest.
class Loudness
{
public:
    /// Left and right in turns.
    explicit Loudness(std::span<const float> samples);

    /// Of the 0.4 seconds that begin at each tenth of a second.
    const std::vector<float>& Moments() const { return _moments; }
    float Whole() const { return Of(_moments); }
    /// From the first to before the last second.
    float Between(double from, double to) const;

private:
    static float Of(std::span<const float> moments);

    std::vector<float> _moments;
};

} // namespace Orvanne
