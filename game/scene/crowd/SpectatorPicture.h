#pragma once

#include "engine/graphics/Texture.h"
#include "engine/runtime/Routine.h"
#include "game/scene/crowd/SpectatorPeople.h"

namespace Orvanne::Kestrune {

/// Different people, each in all poses and from several sides, in one texture. `spectators.glsl` chooses among them.
class SpectatorPicture
{
public:
    static constexpr int People = SpectatorPeople::Count;
    static constexpr int Poses = SpectatorPeople::Poses;
    /// From the front, from half aside and from the side.
    static constexpr int Views = 3;
    static constexpr int Columns = 32;
    static constexpr int Rows = (People * Poses * Views + Columns - 1) / Columns;

    /// Of one picture, in metres; the feet are a little above its lower edge.
    static constexpr float Width = 0.84f;
    static constexpr float Height = 1.60f;
    static constexpr float FeetHeight = 0.08f;
    /// Who stands is painted smaller by this, upwards only, and has to be shown as much higher.
    static constexpr float StandingStretch = 1.42f;

    /// Painted once; only while the graphics device is open.
    static std::shared_ptr<const Texture> Get();
    /// Paints it over some frames: all at once would let the loading screen stand still.
    static Routine Prepare();
};

} // namespace Orvanne::Kestrune
