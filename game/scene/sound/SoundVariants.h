#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/math/Random.h"

#include <deque>
#include <map>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Chooses among the variants of a sound, so that none is heard again soon.
class SoundVariants
{
public:
    std::shared_ptr<const AudioClip> Pick(const std::string& name);
    /// Its own: what is heard must never change a match.
    UniformRandom& Random() { return _random; }

private:
    UniformRandom _random;
    /// The last ones of each sound.
    std::map<std::string, std::deque<size_t>> _heard;
};

} // namespace Orvanne::Kestrune
