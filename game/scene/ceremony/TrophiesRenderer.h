#pragma once

#include "engine/graphics/Texture.h"

#include <memory>

namespace Orvanne::Kestrune {

class TournamentInfo;

/// Pictures of trophies for windows, on nothing and with the player's name on them. Only while the graphics device is
/// open.
class TrophiesRenderer
{
public:
    struct Wanted
    {
        const TournamentInfo& Tournament;
        /// 1 is the cup, 2 the plate.
        int Place = 1;
        int Level = 1;
        /// 0: this one.
        int Year = 0;
        /// Pixels across.
        int Size = 512;
    };

    /// Width to height of a trophy in such a picture: it stands in the middle of a square.
    static constexpr float TrophyCardAspect = 0.7764706f;

    /// Painted once.
    static std::shared_ptr<const Texture> GetPicture(const Wanted& wanted);

    /// Turns in the picture, until another one is started or this is stopped.
    static std::shared_ptr<const Texture> StartRenderTrophy(const Wanted& wanted);
    static void StopRenderTrophy();
};

} // namespace Orvanne::Kestrune
