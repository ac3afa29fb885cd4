#pragma once

#include "game/match/characters/BoostType.h"

#include <string>

namespace Orvanne::Kestrune {

/// A card that strengthens one kind of play for a few serves.
class BoostInfo
{
public:
    std::string Id;
    Kestrune::BoostType BoostType = Kestrune::BoostType::None;
};

} // namespace Orvanne::Kestrune
