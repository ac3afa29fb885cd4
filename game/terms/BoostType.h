#pragma once

namespace Orvanne::Kestrune {

/// Numbers are stored in records and in the player's data.
enum class BoostType
{
    None,
    Forehand,
    Backhand,
    Serve,
    Volley,
    Precision,
    Outguard,
    Stamina,
    DropShot
};

} // namespace Orvanne::Kestrune
