/*
 * Moves the charge through its states. The first hit after a point ends starts the recharge, fixed
 * steps fill it, a request arms it, and use sends it back to recharging. Changes made through
 * SetState are announced with the court side.
 */
#include "game/match/characters/PowerShotController.h"

#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharacterTuning.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

void PowerShotController::SetState(PowerShotStates state)
{
    // Stored before the event, so a listener that asks State() gets the new value.
    _state = state;
    PowerShotState_E.Invoke({state, _character.GameBehaviour().CharacterCourtSide()});
}

void PowerShotController::TryActivatePowerShot()
{
    // A request during the recharge is ignored, not remembered.
    if (_state == PowerShotStates::ReadyToUse) {
        SetState(PowerShotStates::Activated);
    }
}

void PowerShotController::RequestPowerShot()
{
    if (Grid::JDG()->Offers().IsPowerShotEnabled()) {
        // The offer is checked at the press, but the player is looked up when the step runs, as
        // there may be none by then.
        Grid::FixedStepRoutinesHandler()->ActivatePowerShotActionToExecute = [] {
            if (Character* player = Grid::JDG()->BottomPlayer()) {
                player->GameBehaviour().PowerShotController().TryActivatePowerShot();
            }
        };
    }
}

bool PowerShotController::TryUsePowerShot(float& power, float normalRandom)
{
    if (_state != PowerShotStates::Activated && !IsAllwaysActive) {
        return false;
    }
    StartRecharge();
    power += CharacterTuning::Instance().PowerUpRange.GetValueFromNormalazedValue(normalRandom);
    return true;
}

void PowerShotController::OnHitBall()
{
    // Later hits in the rally don't restart the charge.
    if (_state == PowerShotStates::RechargingDelay) {
        StartRecharge();
    }
}

void PowerShotController::OnSetShotPoint(const SetHitPointEventArgs& args)
{
    if (!args.IsExecuted && args.Position && args.ShotType != ShotTypes::Serve && args.ShotPoint->IsPerfectSwipe()) {
        StartRecharge();
    }
}

void PowerShotController::StartRecharge()
{
    _rechargeTime = 0.0f;
    SetState(PowerShotStates::Recharging);
}

void PowerShotController::FixedStep()
{
    if (_state == PowerShotStates::Recharging) {
        // Time counts double: 5 is reached after 2.5 seconds of steps.
        _rechargeTime += 2.0f * Time::FixedDeltaTime();
        if (_rechargeTime >= POWER_SHOT_RECHARGE_TIME) {
            SetState(PowerShotStates::ReadyToUse);
        }
    }
}

} // namespace Orvanne::Kestrune
