#pragma once

#include "engine/runtime/Event.h"
#include "game/pvp/NetplayClient.h"
#include "game/ui/meta/IChallenges.h"

namespace Orvanne::Kestrune {

/// Leads two players from a question to their match, and tells them what becomes of it when somebody is lost.
class RelayChallenges final : public IChallenges
{
public:
    RelayChallenges();

    std::vector<std::string> PlayersHere() const override;
    void LookAround() override;
    void SendChallenge(const std::string& name, const std::string& playerId) override;
    void WithdrawChallenge() override;
    void SendChallengeResponse(bool isAccepted) override;

private:
    void OnPlayersOnline(const NetplayMessages::UsersOnlineList& list);
    static void OnChallenged(const NetplayMessages::Challenge& challenge);
    static void OnMatchOver(const NetplayClient::MatchOver& over);
    static void OnWatchingOver(const std::string& why);
    static void OnAgreed(const NetplayClient::Agreement& agreement);

    std::vector<std::string> _online;
    std::vector<Subscription> _events;
};

} // namespace Orvanne::Kestrune
