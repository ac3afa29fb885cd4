#pragma once

#include "engine/runtime/Event.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/PowerShotStates.h"

namespace Orvanne::Kestrune {

class Character;
struct SetHitPointEventArgs;

struct PowerShotStateEventArgs
{
    PowerShotStates State = PowerShotStates::Recharging;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// The charge for one harder shot: it fills during a rally, is armed by the player and spent by the next hit. A
/// perfectly timed swipe spends it too.
class PowerShotController
{
public:
    static inline StaticEvent<const PowerShotStateEventArgs&> PowerShotState_E;

    explicit PowerShotController(Character& character) : _character(character) {}

    PowerShotStates State() const { return _state; }
    /// 0 to 100.
    float RechargePercents() const { return _rechargeTime / POWER_SHOT_RECHARGE_TIME * 100.0f; }
    /// Arms a charged shot.
    void TryActivatePowerShot();
    /// For the button on the match screen: the local player's, with the next fixed step, where the match offers it.
    static void RequestPowerShot();
    /// Arms it whatever the charge.
    void ForceActivatePowerShot() { SetState(PowerShotStates::Activated); }
    /// Spends an armed shot on a hit and tells whether there was one. `normalRandom` chooses what it adds.
    bool TryUsePowerShot(float& power, float normalRandom);
    /// Every hit is a power shot.
    bool IsAllwaysActive = false;

    // The character's game behaviour tells what happens.

    void OnMatchStart() { _state = PowerShotStates::RechargingDelay; }
    /// A new serve, or a point has been scored.
    void OnPointEnd() { SetState(PowerShotStates::RechargingDelay); }
    void OnHitBall();
    void OnSetShotPoint(const SetHitPointEventArgs& args);
    void FixedStep();

private:
    static constexpr float POWER_SHOT_RECHARGE_TIME = 5.0f;
    void StartRecharge();
    void SetState(PowerShotStates state);

    Character& _character;
    PowerShotStates _state = PowerShotStates::RechargingDelay;
    float _rechargeTime = 0.0f;
};

} // namespace Orvanne::Kestrune
