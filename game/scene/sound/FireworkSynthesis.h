#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Makes the sounds of fireworks as one hears them from below. Equal seeds give equal sounds.
class FireworkSynthesis
{
public:
    using Clip = std::shared_ptr<const AudioClip>;

    /// A shell hisses and whistles on its way up.
    static Clip Rise(int seed);
    /// It bursts, and what flies from it crackles.
    static Clip Burst(int seed);
};

} // namespace Orvanne::Kestrune
