#pragma once

namespace Orvanne::Kestrune {

// Numbers are stored.
enum class GameplayMode
{
    Simulation,
    Arcade
};

} // namespace Orvanne::Kestrune
