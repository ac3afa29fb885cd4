#pragma once

#include "engine/runtime/Event.h"
#include "game/match/characters/CharacterComponent.h"

#include <memory>

namespace Orvanne::Kestrune {

class BoostInstance;
struct HitBallEventArgs;
struct MatchStartEventArgs;
struct ServeEndEventData;

/// The boost that a character plays with: switched on and off, and whether it has made a difference. Who chose it
/// counts the cards.
class BoostManager final : public CharacterComponent
{
public:
    /// It has made a difference; true for one that works all the time instead of by the shot.
    Event<bool> BoostActivated;
    /// None when it has ended.
    Event<const std::shared_ptr<BoostInstance>&> BoostSelected;

    const std::shared_ptr<BoostInstance>& Boost() const;
    /// Plays with it from now on; the one before ends. None is allowed.
    void SelectBoost(std::shared_ptr<BoostInstance> boost);

    bool WasUsedInThisServe() const { return _wasUsageBoostInThisServe; }
    /// Of the local player, when a serve has ended: it costs him a card.
    bool IsCardDue(const ServeEndEventData& serve) const;
    /// Its card is paid.
    void ForgetUse() { _wasUsageBoostInThisServe = false; }
    /// Serves of this match in which one has made a difference.
    int HelpedServes() const { return _helpedServes; }

    /// Told after each choice of a target: the out guard has moved it back into the court, or not.
    void SetOutGuardConsume(bool isMoved);

    void Enabled() override;

private:
    void Apply(bool isOn);
    void Activate(bool isContinuous);
    void OnMatchStart();
    void OnNewServe() { _isOutGuardNow = false; }
    void OnServeEnd() { _helpedServes += std::exchange(_hasHelped, false); }
    void OnHitBall(HitBallEventArgs& args);

    bool _wasUsageBoostInThisServe = false;
    bool _isOutGuardNow = false;
    bool _hasHelped = false;
    int _helpedServes = 0;
};

} // namespace Orvanne::Kestrune
