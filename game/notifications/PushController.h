#pragma once

namespace Orvanne::Kestrune {

/// The server has news of tournaments for this device, from the level on from which the player can enter them. While
/// the game runs, it asks for them every minute.
class PushController
{
public:
    /// Once; it follows the player's profile and his level.
    static void Initialize();
};

} // namespace Orvanne::Kestrune
