#pragma once

namespace Orvanne::Kestrune {

/// The server may send this device news of tournaments, from the level on from which the player can enter them.
class PushController
{
public:
    /// Once; it follows the player's profile and his level.
    static void Initialize();
};

} // namespace Orvanne::Kestrune
