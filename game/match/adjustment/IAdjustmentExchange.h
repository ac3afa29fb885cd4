#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"
#include "game/match/adjustment/AdjustmentTypes.h"

namespace Orvanne::Kestrune {

/// A match between two devices: each tells the other how its own player meets the ball, and plays the opponent as it is
/// told. What comes from there goes to `CharacterAutoAdjustment::ReceiveRemoteAdjustment`.
class IAdjustmentExchange : public CurrentService<IAdjustmentExchange>
{
public:
    virtual ~IAdjustmentExchange() = default;

    /// `ballHitTime`: seconds from the opponent's hit.
    virtual void SendAdjustmentAction(Vector3 ballReturnPos, AdjustmentShotTypes shotType, bool isReachable,
                                      float ballHitTime)
    {
    }

    // The connection.

    /// Too slow to wait for the opponent's word: he starts to run before it comes.
    virtual bool IsLatestRttOverLimitForAdjustment() const { return false; }
    virtual bool IsLatestRttOverLimit() const { return false; }
    void ShowBadConnection() { BadConnection_E.Invoke(); }
    static inline StaticEvent<> BadConnection_E;
    virtual bool IsConnected() const { return false; }
    // Seconds: that the opponent's last word was on its way, and to the relay and back.
    virtual float LastMessageDelay() const { return 0.0f; }
    virtual float LatestRtt() const { return 0.0f; }
    /// Holds the match until the opponent's word has come, and writes the reason into the log.
    virtual void PauseUntilAdjustment(const char* reason) {}
    virtual bool IsPaused() const { return false; }
};

} // namespace Orvanne::Kestrune
