#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Makes the sounds of a match out of noise and tones. Equal values and seeds give equal sounds.
class SoundSynthesis
{
public:
    using Clip = std::shared_ptr<const AudioClip>;

    struct Stroke
    {
        /// Hertz of the strings' ring, and of the frame's low knock.
        float ring = 620.0f;
        float knock = 190.0f;
        /// 0 is a soft touch, 1 a hard hit.
        float hardness = 0.6f;
        int seed = 1;
    };
    static Clip RacketHit(const Stroke& stroke);
    /// `softness`: 0 on hard courts, 1 on grass.
    static Clip Bounce(float softness, int seed);
    static Clip Net(int seed);
    /// Hands of so many people a second, swelling and fading.
    static Clip Applause(float clapsPerSecond, float seconds, int seed);
    /// A stadium says "oh".
    static Clip Disappointment(int seed);
    /// Murmur of a full stand; its end goes over into its beginning.
    static Clip Ambience(float seconds, int seed);
};

} // namespace Orvanne::Kestrune
