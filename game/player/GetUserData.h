#pragma once

#include "engine/runtime/Task.h"
#include "game/backend/RequestTask.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class PlayerData;

/// The rated match that is being played, so that a game that ends in the midst of it can tell the server at the next
/// start.
struct MatchState
{
    std::string FixtureId;
    bool IsLosing = false;
    /// The server knows of it, and he has paid.
    bool IsStarted = false;

    static MatchState Load();
    /// On the disk when it returns.
    void Save() const;
};

/// Loads the player's own profile. `left`: the match in which the game was ended; a running one must not be named.
/// Fails with a `BackendException`, or with what was wrong with the profile, which is reported.
Task<std::shared_ptr<PlayerData>> GetUserData(MatchState left, RequestStrategy strategy = RequestStrategy::Strict);

} // namespace Orvanne::Kestrune
