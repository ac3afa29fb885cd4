#pragma once

#include "engine/graphics/Texture.h"

#include <memory>

namespace Orvanne::Kestrune {

class TournamentInfo;

/// Pictures of trophies for windows, with the player's name on them.
class TrophiesRenderer
{
public:
    /// Width to height of a trophy in such a picture: it stands in the middle of a square.
    static constexpr float TrophyCardAspect = 0.7764706f;

    /// On nothing; painted once. `place`: 1 is the cup, 2 the plate. Only while the graphics device is open.
    static std::shared_ptr<const Texture> GetPicture(const TournamentInfo& tournament, int place, int level, int size = 512);
};

} // namespace Orvanne::Kestrune
