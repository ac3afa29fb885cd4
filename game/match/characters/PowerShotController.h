#pragma once

#include "engine/runtime/Event.h"
#include "game/match/rules/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

class Character;

enum class PowerShotStates { Recharging, ReadyToUse, Activated, RechargingDelay };

struct PowerShotStateEventArgs
{
    PowerShotStates State = PowerShotStates::Recharging;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// The charge for one harder shot: fills during a rally, is armed by the player and spent by the next hit.
class PowerShotController
{
public:
    static inline StaticEvent<const PowerShotStateEventArgs&> PowerShotState_E;

    void Init(Character& character) { _character = &character; }

    PowerShotStates State() const { return _state; }
    /// 0 to 100.
    float RechargePercents() const;
    /// Arms a charged shot.
    void TryActivatePowerShot();
    /// Arms it whatever the charge.
    void ForceActivatePowerShot();
    /// Spends an armed shot on this hit.
    bool TryUsePowerShot(float& power, float normalRandom);
    void StartRecharge();

private:
    Character* _character = nullptr;
    PowerShotStates _state = PowerShotStates::RechargingDelay;
};

} // namespace Orvanne::Kestrune
