#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"

#include <algorithm>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// The way to other players who are here now. Until there is one, nobody is asked.
class IChallenges : public CurrentService<IChallenges>
{
public:
    virtual ~IChallenges() = default;
    /// Ids of those who can be asked, as last heard of. `LookAround` asks anew.
    virtual std::vector<std::string> PlayersHere() const { return {}; }
    virtual void LookAround() {}
    /// Somebody has come or gone.
    static inline StaticEvent<> PlayersHereChanged_E;
    bool IsHere(const std::string& playerId) const;

    virtual void SendChallenge(const std::string& name, const std::string& playerId) {}
    /// The one who was asked sees no question any more.
    virtual void WithdrawChallenge() {}
    virtual void SendChallengeResponse(bool isAccepted) {}
};

inline bool IChallenges::IsHere(const std::string& playerId) const
{
    std::vector<std::string> players = PlayersHere();
    return std::find(players.begin(), players.end(), playerId) != players.end();
}

} // namespace Orvanne::Kestrune
