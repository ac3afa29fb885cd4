#pragma once

#include "engine/audio/AudioClip.h"
#include "game/terms/SurfaceType.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Makes the sounds of ball, rackets and shoes. Equal values and seeds give equal sounds.
class SoundSynthesis
{
public:
    using Clip = std::shared_ptr<const AudioClip>;

    struct Stroke
    {
        /// 0 is a soft touch, 1 as hard as can be.
        float hardness = 0.6f;
        /// Strings that brush the ball hiss: 0 hits it flat, 1 is a slice.
        float brush = 0.15f;
        /// How far from the middle of the strings: 0 rings, 1 clacks on the frame.
        float offCentre = 0.0f;
        /// How high the ball pops, how much the blow thumps in arm and frame, and how sharply air cracks: 1 is usual.
        float pitch = 1.0f;
        float thump = 1.0f;
        float crack = 1.0f;
        /// Decibels.
        float loudness = -14.0f;
        int seed = 1;
    };
    static Clip RacketHit(const Stroke& stroke);
    /// A racket that meets nothing.
    static Clip Swing(int seed);
    static Clip Bounce(SurfaceType surface, int seed);
    /// Into the net; `isCord`: against the cable on top of it.
    static Clip Net(bool isCord, int seed);
    /// A hand lets go of the ball.
    static Clip Toss(int seed);
    static Clip Catch(int seed);

    // Shoes.

    static Clip Step(SurfaceType surface, int seed);
    /// Somebody stops or turns: shoes squeak on a hard court and slide on clay.
    static Clip Brake(SurfaceType surface, int seed);
};

} // namespace Orvanne::Kestrune
