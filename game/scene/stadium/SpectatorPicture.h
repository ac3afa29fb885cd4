#pragma once

#include "engine/graphics/Texture.h"

namespace Orvanne::Kestrune {

/// Different people, each in all poses and from several sides, in one texture.
class SpectatorPicture
{
public:
    static constexpr int People = 20;
    static constexpr int Poses = 3;
    /// From the front, from half aside and from the side.
    static constexpr int Views = 3;
    /// Of one picture, in metres; the feet are a little above its lower edge.
    static constexpr float Width = 0.84f;
    static constexpr float Height = 1.60f;
    static constexpr float FeetHeight = 0.08f;

    /// Paints them all; only while the graphics device is open.
    static std::shared_ptr<const Texture> Paint();
};

} // namespace Orvanne::Kestrune
