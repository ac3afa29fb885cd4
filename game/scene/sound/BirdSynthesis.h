#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Makes the songs of birds, a phrase at a time. Equal seeds give equal ones.
class BirdSynthesis
{
public:
    using Clip = std::shared_ptr<const AudioClip>;

    /// Flutes a few slow notes, and ends in a twitter.
    static Clip Blackbird(int seed);
    /// Two notes, again and again.
    static Clip Tit(int seed);
};

} // namespace Orvanne::Kestrune
