#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>

namespace Orvanne::Kestrune {

/// The way to another player who is here now. Until there is one, nobody is asked.
class IChallenges : public CurrentService<IChallenges>
{
public:
    virtual ~IChallenges() = default;
    virtual bool IsConnected() const { return false; }
    virtual void SendChallenge(const std::string& name, const std::string& playerId) {}
    /// The one who was asked sees no question any more.
    virtual void WithdrawChallenge() {}
    virtual void SendChallengeResponse(bool isAccepted) {}
};

} // namespace Orvanne::Kestrune
