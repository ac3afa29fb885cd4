#pragma once

#include "engine/runtime/Event.h"

namespace Orvanne::Kestrune {

class Judge;

/// What the match screen offers the player. Lessons switch some of it.
class MatchOffers
{
public:
    static inline StaticEvent<bool> ScoreEnabledChanged;
    static inline StaticEvent<bool> PowerShotAvailabilityChanged;
    static inline StaticEvent<bool> LeaveMatchAvailabilityChanged;
    static inline StaticEvent<bool> AgentModeEnabledChanged;

    explicit MatchOffers(const Judge& judge) : _judge(judge) {}

    bool IsScoreEnabled() const { return _isScoreEnabled; }
    void SetIsScoreEnabled(bool isEnabled);
    bool IsServeMessageEnabled = true;
    /// Can't be switched on in a replay: that throws.
    bool IsPowerShotEnabled() const { return _isPowerShotEnabled; }
    void SetIsPowerShotEnabled(bool isEnabled);
    /// His agent may play for him. In a replay that throws too.
    bool IsAgentModeEnabled() const { return _isAgentModeEnabled; }
    void SetIsAgentModeEnabled(bool isEnabled);
    bool IsLeaveMatchEnabled() const { return _isLeaveMatchEnabled; }
    void SetIsLeaveMatchEnabled(bool isEnabled);

    // By the match that is played, or was played last.

    bool IsPauseMatchEnabled() const;
    bool IsAssistantEnabled() const;
    bool IsBoostMenuEnabled() const;

    // The judge tells, before anybody listens.

    void OnMatchStart();
    void OnMatchEnd() { _isScoreEnabled = true; }

private:
    const Judge& _judge;
    bool _isScoreEnabled = true;
    bool _isPowerShotEnabled = true;
    bool _isLeaveMatchEnabled = true;
    bool _isAgentModeEnabled = true;
};

} // namespace Orvanne::Kestrune
