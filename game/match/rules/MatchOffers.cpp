/*
 * Decides what the match screen offers. The stored switches, all but the score, are set anew when
 * a match starts, and their setters report real changes only. Pause, assistant and boost menu are
 * worked out at each call from the current or previous match, and are off when there is none.
 */
#include "game/match/rules/MatchOffers.h"

#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

void Change(bool& flag, bool value, const StaticEvent<bool>& changed)
{
    if (flag != value) {
        flag = value;
        changed.Invoke(value);
    }
}

} // namespace

void MatchOffers::OnMatchStart()
{
    // The fields are written directly, past the setters, so listeners aren't told of these
    // changes.
    const MatchInfo* match = _judge.CurrentOrPreviousMatch().get();
    _isPowerShotEnabled = match && !match->IsReplay() && IMatchSession::Current().IsPowerShotUnlocked();
    _isAgentModeEnabled = match && !match->IsReplay();
    _isLeaveMatchEnabled = true;
    IsServeMessageEnabled = true;
}

void MatchOffers::SetIsScoreEnabled(bool isEnabled)
{
    Change(_isScoreEnabled, isEnabled, ScoreEnabledChanged);
}

void MatchOffers::SetIsLeaveMatchEnabled(bool isEnabled)
{
    Change(_isLeaveMatchEnabled, isEnabled, LeaveMatchAvailabilityChanged);
}

void MatchOffers::SetIsPowerShotEnabled(bool isEnabled)
{
    // Only switching on is refused; switching off works in a replay too.
    if (isEnabled && _judge.IsReplaying()) {
        throw std::logic_error("Power shot mode can not be enabled in replay");
    }
    Change(_isPowerShotEnabled, isEnabled, PowerShotAvailabilityChanged);
}

void MatchOffers::SetIsAgentModeEnabled(bool isEnabled)
{
    if (isEnabled && _judge.IsReplaying()) {
        throw std::logic_error("Agent mode can not be enabled in replay");
    }
    Change(_isAgentModeEnabled, isEnabled, AgentModeEnabledChanged);
}

bool MatchOffers::IsPauseMatchEnabled() const
{
    const MatchInfo* match = _judge.CurrentOrPreviousMatch().get();
    return match && match->IsPausable() && !match->IsNetworked;
}

bool MatchOffers::IsAssistantEnabled() const
{
    const MatchInfo* match = _judge.CurrentOrPreviousMatch().get();
    return match && match->Type == MatchTypes::Training;
}

bool MatchOffers::IsBoostMenuEnabled() const
{
    const MatchInfo* match = _judge.CurrentOrPreviousMatch().get();
    if (!match || match->IsReplay()) {
        return false;
    }
    // Of the lessons, only these two have the menu, and even there the tutorial must be complete
    // and the player at level 2 or higher, as in other matches.
    bool isBoostLesson =
        match->TutorialType == TutorialType::BoostForehandPower || match->TutorialType == TutorialType::BoostDropShot;
    const IMatchSession& session = IMatchSession::Current();
    return (!match->IsLesson() || isBoostLesson) && session.IsTutorialComplete() && session.PlayerLevel() > 1;
}

} // namespace Orvanne::Kestrune
