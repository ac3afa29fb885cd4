#pragma once

#include "engine/runtime/Task.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class PlayerData;

/// The people whom a player knows, or looks for.
class FriendsController
{
public:
    using People = std::vector<std::shared_ptr<PlayerData>>;

    /// Those who are linked to the same social network. Nobody when the player isn't.
    static Task<People> GetFriends();
    /// Whom he has played lately: he may want to meet again.
    static Task<People> GetAcquaintances();
    /// Without those who have no profile.
    static Task<People> GetPlayers(std::vector<std::string> ids);
    /// Whose names begin so; the first ten.
    static Task<People> FindPlayersByName(std::string name);
};

} // namespace Orvanne::Kestrune
