#pragma once

#include <memory>

namespace Orvanne::Kestrune {

class LocationInfo;
class PlayerData;

/// Where the player has made himself at home. The device keeps it for him; the server has no use for it.
class HomeCourt
{
public:
    /// His club stands there from now on, until his league moves.
    static void Choose(PlayerData& player, std::shared_ptr<const LocationInfo> location);
    /// Clan mates live where their leagues play: his choice is gone.
    static void LeaveForClan(PlayerData& player);
    /// For a profile that was just loaded.
    static void Restore(PlayerData& player);
};

} // namespace Orvanne::Kestrune
