#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Makes what people are heard with, one by one: each has his own hands and voice. Equal values and seeds give equal
/// sounds.
class CrowdSynthesis
{
public:
    using Clip = std::shared_ptr<const AudioClip>;

    /// They begin nearly together and stop one by one. Some of them cheer.
    static Clip Applause(int people, int cheers, float seconds, float loudness, int seed);
    /// "Oh": all breathe in.
    static Clip Gasp(int seed);
    /// "Ohh": what a pity.
    static Clip Sigh(int seed);
    /// "Out!": an umpire at his line.
    static Clip Call(int seed);
    /// An athlete breathes out as he hits.
    static Clip Effort(bool isWoman, int seed);
    /// Talk of a full stand, without end.
    static Clip Murmur(float seconds, int seed);
};

} // namespace Orvanne::Kestrune
